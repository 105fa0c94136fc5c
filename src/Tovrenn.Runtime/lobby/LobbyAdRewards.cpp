#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"

// Shows rewards of videos that arrived when their screen was already closed.

namespace Korrund {

void LobbyPresenter::CheckUnhandledAdRewards() {
    std::vector<AdRewardedResponse> rewards = GetUnhandledAdReward();
    if (eventsPresenter_->AnnouncesTickets())
        std::erase_if(rewards, [](const auto& one) { return one.placement_id == AdPlacements::EventTicket; });
    if (!rewards.empty()) PresentNextAdReward(std::move(rewards), walk_.Wait());
}

void LobbyPresenter::PresentNextAdReward(std::vector<AdRewardedResponse> rewards, const std::function<void()>& done) {
    if (rewards.empty()) return done();
    const AdRewardData data = rewards.front().data;
    rewards.erase(rewards.begin());
    const std::function<void()> next = [this, rewards, done] { PresentNextAdReward(rewards, done); };

    if (data.IsItem()) {
        return ShowGift(duePopup_, Context(), data.reward_item, data.reward_amount, [this, data, next] {
            if (data.reward_content.empty()) return next();
            const RewardResult& reward = data.reward_content.front();
            ShowRewardSequence(duePopup_, Context(), reward, KnownCards::After(Context(), reward), true, next);
        });
    }
    const auto& slots = Session().prefsManager()->RewardsData().rewards;  // the chests shown before the video
    if (!data.IsSlot() || data.reward_slot < 0 || data.reward_slot >= std::ssize(slots)) return next();
    const MetaReward chest = slots[static_cast<std::size_t>(data.reward_slot)];
    if (chest.assetId.empty() || chest.isLocked) return next();
    ShowTimeSkip(duePopup_, Context(), data.reward_slot, chest, true, next);
}

}  // namespace Korrund
