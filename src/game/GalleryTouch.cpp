// Controls on the last page of the gallery: a link, a text field, and a card that can be moved between slots.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Keeps the card that was dropped last.
class CardSlot : public DropReceiver {
protected:
    void OnDraggableDropped(Draggable& card) override {
        DropReceiver::OnDraggableDropped(card);
        card.Object().SetParent(&Object());
        card.Object().Place().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        card.Object().Place().SetAnchoredPosition({});
    }
};

class GalleryTouch : public Component {
public:
    Ref<ClickableText> rules;
    Ref<InputField> name;
    Ref<Label> answer;
    PARTS(rules, name, answer)

    void Created() {
        answers_ += rules->onClick.Connect([this](Vec3, const std::string& id) { Answer("link", id); });
        answers_ += name->onSubmit.Connect([this](const std::string& text) { Answer("hello", text); });
    }

private:
    void Answer(std::string_view text, const std::string& what) {
        answer->SetPlainText(Format(Localisation::GetLocaleText("gallery", text), what));
    }
    Subscriptions answers_;
};

ELEMENT(CardSlot).Like("DropReceiver");
ELEMENT(GalleryTouch);

}  // namespace
}  // namespace Korrund
