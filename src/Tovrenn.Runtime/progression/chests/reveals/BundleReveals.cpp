// Reveals a bundle in three stages: loose items, chests, heroes.

#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ChestReveals.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ItemViews.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

bool IsFortuneChest(EntityId id) {
    return StaticDataManager::GetEntityComponent<GFortuneChest>(id) != nullptr;
}

// Derived classes call Begin and then Reveal, at once or when the servers have answered. The view
// waits for the items in between. `known` is shared with the chest popups, so a card counted in
// one stage is no longer new in the next.
class BundlePresenter : public BlurPresenter<PopupRewardSequence> {
protected:
    BundlePresenter(const ScreenContext& context, KnownCards cards)
        : BlurPresenter(context), known(std::make_shared<KnownCards>(std::move(cards))) {
        // Requests the view of the chest stage together with this popup, before it is known
        // whether the bundle has chests.
        AddDependantOperation(Views().RequestView(ViewClass::Of<PopupChestOpen>(), {}));
    }

    void Begin(std::string containerAssetId) {
        // Runs when the loose items are done. The view hides but the presenter stays, because it
        // still has to run the other stages.
        view->Begin(std::move(containerAssetId), WhileAlive([this] {
                        view->Hide();
                        ShowNext();
                    }));
    }

    // Splits the result into the stages: gold, a hero card and a common card become two loose
    // items and one entry in `heroes_`. `chests_` is filled before the view gets its items, since
    // ShowNext reads it once they are done.
    void Reveal(const RewardResult& result, const std::optional<UIRewardItem>& last = {}) {
        chests_ = result.chests;
        std::vector<UIRewardItem> items;
        for (const UIRewardItem& item :
             UIRewardItem::FromMetaRewards(result.items, known->cards ? &*known->cards : nullptr))
            IsHeroCard(item.id) ? heroes_.push_back(GetRewardAssetId(item.id)) : items.push_back(item);
        // Has to follow FromMetaRewards, which compares with the collection as it was before.
        // Counted earlier, new cards would look owned.
        if (known->cards)
            for (const RewardItem& item : result.items) CountIn(*known, item);
        if (last) items.push_back(*last);
        view->SetRewardItems(std::move(items));
    }

    virtual void ShowChest(const RewardChest& chest, std::function<void()> closed) {
        ShowChestOfBundle(stage, Context(), chest, known, std::move(closed));
    }

    const SharedCards known;
    PopupSlot stage{*this};

private:
    // Each popup calls this again when it closes. The index moves on before the popup is shown, so
    // two chests and one hero take three calls, and the fourth stops the presenter.
    void ShowNext() {
        const auto next = [this] { ShowNext(); };
        if (chestsShown_ < chests_.size()) return ShowChest(chests_[chestsShown_++], next);
        if (heroesShown_ < heroes_.size()) return ShowNewHero(stage, Context(), heroes_[heroesShown_++], false, next);
        Stop();
    }

    std::vector<RewardChest> chests_;
    std::vector<std::string> heroes_;  // asset ids
    std::size_t chestsShown_ = 0, heroesShown_ = 0;
};

class RewardSequencePresenter : public BundlePresenter {
public:
    RewardSequencePresenter(const ScreenContext& context, RewardResult result, KnownCards cards, bool showContainer)
        : BundlePresenter(context, std::move(cards)), result_(std::move(result)), showContainer_(showContainer) {}

private:
    void OnViewOpened() override {
        const bool isContainer = StaticDataManager::GetEntityComponent<GItemStorage>(result_.id) != nullptr;
        Begin(showContainer_ && isContainer ? GetRewardAssetId(result_.id) : "");
        Reveal(result_);
    }

    const RewardResult result_;
    const bool showContainer_;
};

class GrantPresenter : public BundlePresenter {
public:
    GrantPresenter(const ScreenContext& context, RewardRequest request, GrantOptions options)
        : BundlePresenter(context, KnownCards::Before(context)),
          request_(std::move(request)),
          options_(std::move(options)) {}

private:
    void OnViewOpened() override {
        // Starts the view before the answer is there. It waits until Reveal provides the items.
        Begin("");
        request_(WhileAlive([this](const std::optional<RewardResult>& result) {
            // Without a result the popup just stops, and onSucceed isn't called.
            if (IsPresenting()) result ? OnGranted(*result) : Stop();
        }));
    }

    void OnGranted(RewardResult result) {
        if (options_.onSucceed) options_.onSucceed();
        // The loose items of a fortune chest are shown as part of its contents. The reverse
        // iterators turn their order around: loose A, B and a chest with C give B, A, C. The loose
        // list is cleared, or they would be revealed twice.
        if (IsFortuneChest(result.id) && !result.chests.empty()) {
            std::vector<RewardItem>& inside = result.chests.front().items;
            inside.insert(inside.begin(), result.items.rbegin(), result.items.rend());
            result.items.clear();
        }
        Reveal(result, UIRewardItem::FromFeatureID(result.id));
    }

    // A fortune chest jumps in from the place given in the options, or from the centre of the
    // screen. Other chests take the usual way.
    void ShowChest(const RewardChest& chest, std::function<void()> closed) override {
        if (!IsFortuneChest(chest.id)) return BundlePresenter::ShowChest(chest, std::move(closed));
        ShowFortuneChestOfBundle(stage, Context(), chest, options_.source.value_or(ScreenCentre()), known,
                                 std::move(closed));
    }

    const RewardRequest request_;
    const GrantOptions options_;
};

}  // namespace

void ShowGrant(PopupSlot& slot, const ScreenContext& context, RewardRequest request, GrantOptions options,
               std::function<void()> closed) {
    slot.Show(std::make_shared<GrantPresenter>(context, std::move(request), std::move(options)), std::move(closed));
}

void ShowRewardSequence(PopupSlot& slot, const ScreenContext& context, RewardResult result, KnownCards known,
                        bool showContainer, std::function<void()> closed) {
    slot.Show(std::make_shared<RewardSequencePresenter>(context, std::move(result), std::move(known), showContainer),
              std::move(closed));
}

}  // namespace Korrund
