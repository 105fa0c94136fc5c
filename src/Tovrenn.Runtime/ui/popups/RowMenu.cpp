#include "Tovrenn.Runtime/ui/popups/RowMenu.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Screen.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

RowMenuEntry RowMenuEntry::Of(std::string word, std::string sign, const std::string& textId) {
    return {std::move(word), std::move(sign), Localisation::GetLocaleText("gui", textId)};
}

class RowMenuButton : public Component {
public:
    Ref<Button> button;
    Ref<Image> sign;
    Ref<Label> caption;
    PARTS(button, sign, caption)

    void Show(const RowMenuEntry& entry) {
        button->Object().SetName(entry.word);
        sign->SetSprite(Pictures::Find("sign/" + entry.sign));
        sign->SetColor(Theme::FindColor(entry.destroys ? "#ffb3a2" : "#ffe0a0"));
        caption->SetColor(Theme::FindColor(entry.destroys ? "#ffb3a2" : "on-dark"));
        caption->SetText(entry.text);
    }
};
PART(RowMenuButton);

class PopupRowMenu : public PopupTooltip {
public:
    Rows<RowMenuButton> entries, folded;
    Ref<Button> unfoldBtn;
    Ref<SceneObject> foldedGroup;
    PARTS_FROM(PopupTooltip, entries, folded, unfoldBtn, foldedGroup)
    Signal<const std::string&> onChosen;

    void SetMenu(const RowMenu& menu) {
        const auto fill = [this](RowMenuButton& row, const RowMenuEntry& entry, Subscriptions& whileShown) {
            row.Show(entry);
            whileShown += row.button->onClick.Connect([this, word = entry.word] { onChosen(word); });
        };
        entries.Show(menu.entries, fill);
        folded.Show(menu.folded, fill);
        unfoldBtn->Object().SetActive(!menu.folded.empty());
        SetOrientation(menu.orientation);
        SetPosition(menu.position);
        Unfold(false);
    }

protected:
    void OnCreated() override {
        PopupTooltip::OnCreated();
        unfolding_ = unfoldBtn->onClick.Connect([this] { Unfold(!isUnfolded_); });
    }

private:
    void Unfold(bool unfold) {
        foldedGroup->SetActive(isUnfolded_ = unfold);
        UpdatePosition();
    }

    bool isUnfolded_ = false;
    Subscription unfolding_;
};
VIEW(PopupRowMenu);

FAKE_PRESENTER(PopupRowMenu, [](PopupRowMenu& view) {
    const Vec2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    view.SetMenu({{RowMenuEntry::Profile(), RowMenuEntry::Spectate()}, {RowMenuEntry::Profile()}, screen * 0.5f});
})

class RowMenuPresenter : public ScreenPresenter<PopupRowMenu> {
public:
    RowMenuPresenter(const ScreenContext& context, RowMenu menu) : ScreenPresenter(context), menu_(std::move(menu)) {}
    std::string Result;

private:
    void OnViewOpened() override {
        view->SetMenu(menu_);
        untilClosed += view->onChosen.Connect([this](const std::string& word) {
            Result = word;
            Stop();
        });
    }

    const RowMenu menu_;
};

void ShowRowMenu(PopupSlot& slot, const ScreenContext& context, RowMenu menu,
                 std::function<void(const std::string&)> answered) {
    slot.Show(std::make_shared<RowMenuPresenter>(context, std::move(menu)),
              [answered = std::move(answered)](RowMenuPresenter& asked) { answered(asked.Result); });
}

}  // namespace Korrund
