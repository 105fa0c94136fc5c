#pragma once

#include <memory>

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupChestOpen.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// All chests of a bundle add their cards to the same collection, so that each new card is announced once.
using SharedCards = std::shared_ptr<KnownCards>;
void CountIn(KnownCards& known, const RewardItem& item);  // `known` has cards

// Plays the chest's music while this object exists, and lowers the lobby's music.
class ChestMusic {
public:
    explicit ChestMusic(Ref<MusicManager> manager);
    ~ChestMusic();
    ChestMusic(const ChestMusic&) = delete;
    ChestMusic& operator=(const ChestMusic&) = delete;

private:
    const Ref<MusicManager> manager_;
    Owned<LoadingOperation> loading_;
    std::optional<std::string> activeTrack_;
};

// Opens one chest from any source, and announces new cards.
class ChestOpenPresenter : public BlurPresenter<PopupChestOpen> {
public:
    // The request provides the contents. Without known cards nothing is shown.
    ChestOpenPresenter(const ScreenContext& context, std::string chestAssetId, RewardRequest request);
    // For a chest that was already granted. Its cards are added to `known` when they turn.
    ChestOpenPresenter(const ScreenContext& context, RewardChest chest, SharedCards known);

private:
    ChestOpenPresenter(const ScreenContext& context, std::string chestAssetId, SharedCards known);
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override { music_.reset(); }
    void OnReward(const std::optional<RewardResult>& result);
    void Deal(const std::vector<RewardItem>& items);
    void OnFlipCard(EntityId cardId);

    const std::string chestAssetId_;
    const SharedCards known_;
    RewardRequest request_;
    std::optional<RewardChest> granted_;
    std::optional<ChestMusic> music_;
    PopupSlot newCard_{*this};
};

void ShowChestOfBundle(PopupSlot& slot, const ScreenContext& context, RewardChest chest, SharedCards known,
                       std::function<void()> closed);
void ShowFortuneChestOfBundle(PopupSlot& slot, const ScreenContext& context, RewardChest chest, Vec2 source,
                              SharedCards known, std::function<void()> closed);

}  // namespace Korrund
