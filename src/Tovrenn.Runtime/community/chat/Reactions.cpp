/*
 * Groups reactions for display, draws a single reaction's picture and lets the player pick one in
 * a popup. Pictures and popup share one asset map. ShowReactions puts a presenter into the slot;
 * once its view is open, it offers the map's items, and a tap stores the id and stops it. The
 * callback then receives that id, or an empty string if nothing was picked.
 */
#include "Tovrenn.Runtime/community/chat/Reactions.h"

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {
namespace {

constexpr const char* ReactionsMap = "reactions";

}  // namespace

// Entries keep the order in which ids first appear: a, b, a gives a and then b, with a counted
// twice.
std::vector<ReactionCount> CountReactions(const std::vector<Reaction>& reactions) {
    std::vector<ReactionCount> counts;
    for (const Reaction& reaction : reactions) {
        auto same = std::ranges::find(counts, reaction.id, &ReactionCount::id);
        // Insertion can move the vector's elements, so the iterator is taken from its result.
        if (same == counts.end()) same = counts.insert(same, {reaction.id});
        same->count++;
        // One reaction of the player's own is enough to mark the whole group.
        same->isPlayer |= reaction.isPlayer;
    }
    return counts;
}

void ShowReactionPicture(Image& image, const std::string& emoteId) {
    // The map may arrive after the image is gone, so the callback holds a Ref to test and its own
    // copy of the id.
    const auto show = [image = Ref<Image>(&image), emoteId](std::shared_ptr<const AssetMap> map) {
        if (!image) return;
        const AssetMap::ItemConfig* item = map ? map->GetItemConfig(emoteId) : nullptr;
        // Without a map or a matching item, the image is cleared and disabled, so a reused one
        // does not keep its previous picture.
        image->SetSprite(item ? item->Picture() : nullptr);
        image->SetEnabled(item != nullptr);
    };
    ContentInstancier::GetAssetMap<AssetMap>(ReactionsMap, show)->Run();
}

class ReactionItem : public Component {
public:
    Ref<Image> image;
    Ref<Button> button;
    PARTS(image, button)
};
PART(ReactionItem);

class PopupReactions : public PopupTooltip {
public:
    Rows<ReactionItem> reactionList;
    PARTS_FROM(PopupTooltip, reactionList)
    Signal<const std::string&> onSelectEmote;

    void Offer(const std::vector<AssetMap::ItemConfig>& emotes, Vec2 position) {
        reactionList.Show(emotes,
                          [this](ReactionItem& item, const AssetMap::ItemConfig& emote, Subscriptions& whileShown) {
                              item.image->SetSprite(emote.Picture());
                              // The id is copied, because the tap comes long after this reference
                              // to the item has ended.
                              whileShown += item.button->onClick.Connect([this, id = emote.id] { onSelectEmote(id); });
                          });
        SetOrientation(TooltipOrientation::right);
        SetPosition(position);
        UpdatePosition();
    }
};
VIEW(PopupReactions);

FAKE_PRESENTER(PopupReactions, [](PopupReactions& view) {
    view.Offer({{"smile", "emote/smile"}, {"cheer", "emote/cheer"}, {"shock", "emote/shock"}},
               {static_cast<float>(Screen::Width()) * 0.7f, static_cast<float>(Screen::Height()) / 2});
})

class ReactionsPresenter : public ScreenPresenter<PopupReactions> {
public:
    ReactionsPresenter(const ScreenContext& context, Vec2 screenPos) : ScreenPresenter(context), screenPos_(screenPos) {
        AddDependantOperation(
            ContentInstancier::GetAssetMap<AssetMap>(ReactionsMap, [this](auto map) { reactionsMap_ = map; }));
    }

    std::string SelectedEmote;

private:
    void OnViewOpened() override {
        // Without a map there is nothing to offer. SelectedEmote is still empty, so the callback
        // sees no choice.
        if (!reactionsMap_) return Stop();
        view->Offer(reactionsMap_->items, screenPos_);
        untilClosed += view->onSelectEmote.Connect([this](const std::string& id) {
            // Stored before Stop, because the closing callback reads it.
            SelectedEmote = id;
            Stop();
        });
    }

    const Vec2 screenPos_;
    std::shared_ptr<const AssetMap> reactionsMap_;
};

void ShowReactions(PopupSlot& slot, const ScreenContext& context, Vec2 position,
                   std::function<void(const std::string&)> closed) {
    slot.Show(std::make_shared<ReactionsPresenter>(context, position),
              [closed = std::move(closed)](ReactionsPresenter& asked) { closed(asked.SelectedEmote); });
}

}  // namespace Korrund
