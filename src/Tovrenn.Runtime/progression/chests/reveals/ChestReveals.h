#pragma once

#include <memory>

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupChestOpen.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The chests of one bundle count their cards into the same collection, so that each new card is announced once.
using SharedCards = std::shared_ptr<KnownCards>;

// The chest's tune over the softened music of the lobby, for as long as this lives.
class ChestMusic {
public:
    explicit ChestMusic(Corvane::Ref<Corvane::MusicManager> manager);
    ~ChestMusic();
    ChestMusic(const ChestMusic&) = delete;
    ChestMusic& operator=(const ChestMusic&) = delete;

private:
    const Corvane::Ref<Corvane::MusicManager> manager_;
    Corvane::Owned<Corvane::LoadingOperation> loading_;
    std::optional<std::string> activeTrack_;
};

// Opens one chest, wherever it comes from, and announces the cards that are new.
class ChestOpenPresenter : public BlurPresenter<PopupChestOpen> {
public:
    // Its contents are what the request brings; without known cards nothing is shown.
    ChestOpenPresenter(const ScreenContext& context, std::string chestAssetId, RewardRequest request);
    // One that was granted. Its cards are counted into `known` as they turn.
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
    Corvane::PopupSlot newCard_{*this};
};

void ShowChestOfBundle(Corvane::PopupSlot& slot, const ScreenContext& context, RewardChest chest, SharedCards known,
                       std::function<void()> closed);
void ShowFortuneChestOfBundle(Corvane::PopupSlot& slot, const ScreenContext& context, RewardChest chest,
                              Corvane::Vec2 source, SharedCards known, std::function<void()> closed);

}  // namespace Korrund
