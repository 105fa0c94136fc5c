// A small list of the player's emotes, from which he picks one for the clan's chat.

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Layout/Layout.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/emotes/EmoteCollection.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Shows the list in a frame that fits its height up to a limit, so that a short list leaves no
// empty space.
class PopupEmoteSelection : public AnimatorView {
public:
    Ref<EmoteCollection> collectionWidget;
    Ref<SceneObject> content;
    PARTS(collectionWidget, content)

    void SetCollection(std::vector<EmoteTileData> emotes) {
        constexpr float highest = 600;
        collectionWidget->SetCollection(std::move(emotes));
        // The new tiles must be laid out before the height is read. A list 450 high gives a frame
        // of 450, and one 900 high gives 600.
        Layout::Rebuild(collectionWidget->Object());
        const float height = std::min(collectionWidget->Object().Place().GetRect().height, highest);
        content->Place().SetSize({content->Place().GetRect().width, height});
    }
};
VIEW(PopupEmoteSelection);

FAKE_PRESENTER(PopupEmoteSelection, [](PopupEmoteSelection& view) {
    view.SetCollection({{1, "smile", true}, {2, "cheer", true}, {3, "taunt", true}, {4, "volt_hello", true}});
})

class EmoteSelectionPresenter : public ScreenPresenter<PopupEmoteSelection> {
public:
    explicit EmoteSelectionPresenter(const ScreenContext& context) : ScreenPresenter(context) {}

    // Stays empty until an emote is tapped, so a reader must expect an empty string.
    std::string chosen;  // an asset id

protected:
    void OnViewOpened() override {
        view->SetCollection(KnownEmotes(*Session().playerManager(), false));
        // The id comes from a tile of this list, so GetWidget finds it. The asset id is copied
        // before Stop, while the tile still holds its data.
        untilClosed += view->collectionWidget->onEmoteSelected.Connect([this](EntityId id) {
            chosen = view->collectionWidget->GetWidget(id)->Data()->emoteId;
            Stop();
        });
    }
};

// The result is read from the presenter itself; `closed` gets the asset id, or an empty string if
// nothing was picked.
void ShowEmoteSelection(PopupSlot& slot, const ScreenContext& context, std::function<void(const std::string&)> closed) {
    slot.Show(std::make_shared<EmoteSelectionPresenter>(context),
              [closed = std::move(closed)](EmoteSelectionPresenter& asked) { closed(asked.chosen); });
}

}  // namespace Korrund
