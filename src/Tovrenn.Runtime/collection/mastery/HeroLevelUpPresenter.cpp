// Requests a hero's next mastery level from the servers, and celebrates it.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsReward.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "base/Format.h"

namespace Korrund {

// Waits for the rewards. Then a tap or the back key skips the animation, and the next one sends onNext.
class PopupHeroLevelUp : public AnimatorView {
public:
    Ref<Label> newLevel;
    Ref<HeroPortraitWidget> heroPortrait;
    Ref<LocalizeText> heroName;
    Rows<HeroLevelsReward> rewards;
    PARTS(newLevel, heroPortrait, heroName, rewards)

    std::optional<std::vector<RewardStepData>> RewardItems;
    Signal<> onNext;  // after this the view accepts no more input

    void SetHero(const HeroData& hero, const std::string& nameId) {
        heroPortrait->SetHeroData(hero);
        // The level is counted from zero, so 6 is shown as 7.
        newLevel->SetText(Format("{0:N0}", hero.level + 1));
        heroName->SetId("item", nameId);
    }

protected:
    // The waiting state takes the place of the opening animation, so the view is visible while the
    // servers' answer is pending.
    StatePtr GetOpeningState() override { return std::make_unique<WaitState>(); }
    StatePtr GetOpenedState() override { return std::make_unique<LevelUpState>(); }

private:
    class WaitState : public AnimatorViewState {
    public:
        WaitState() : AnimatorViewState("Base Layer.Waiting") {}
        void Begin() override {
            AnimatorViewState::Begin();
            Context().Show();
            Context().Object().SetActive(true);
            // No tap or back key should get through before there is something to celebrate.
            View<PopupHeroLevelUp>().SetInteractable(false);
        }
        void Reason() override {
            // Tests whether the list is set, not whether it has items, so a level without rewards
            // also moves on.
            if (View<PopupHeroLevelUp>().RewardItems) Machine().Next();
        }
    };

    class LevelUpState : public OpenedState {
    public:
        LevelUpState() : OpenedState("Base Layer.LevelUp") {}
        void Begin() override {
            // The rows are filled before the base class begins the state.
            View<PopupHeroLevelUp>().LoadRewards();
            OpenedState::Begin();
        }
        // While the animation runs (normalizedTime below 1), this jumps to its end. Once it has
        // ended, input is switched off before onNext, so that the signal isn't sent twice.
        void Back() override {
            Animator& animator = *Machine().GetAnimator();
            if (animator.State().normalizedTime < 1) return animator.Play(AnimatorStateHash(), 0, 1);
            View<PopupHeroLevelUp>().SetInteractable(false);
            View<PopupHeroLevelUp>().onNext();
        }
    };

    // Takes the list out of RewardItems and leaves it empty. It must be set on entry, which
    // WaitState ensures by waiting for it.
    void LoadRewards() {
        std::vector<RewardStepData> shown = *std::exchange(RewardItems, {});
        // Skins get no row here.
        std::erase_if(shown, [](const RewardStepData& reward) { return reward.rewardType == ERewardType::skin; });
        rewards.Show(shown, [](HeroLevelsReward& widget, const RewardStepData& reward) { widget.SetReward(reward); });
    }
};
VIEW(PopupHeroLevelUp);

// Setting RewardItems at once lets the fake view pass the waiting state without a server.
FAKE_PRESENTER(PopupHeroLevelUp, [](PopupHeroLevelUp& view) {
    view.SetHero({.sprite = Pictures::Find("hero/johnbow"), .level = 6, .showLevel = true}, "johnbow_name");
    view.RewardItems = {{0, 0, ERewardType::attribute, 3, "MainDamage"}, {0, 0, ERewardType::gold, 360, "gold"}};
})

class HeroLevelUpPresenter : public BlurPresenter<PopupHeroLevelUp> {
public:
    // The known cards are recorded at construction, before the upgrade is requested. ShowChests
    // passes them on, and by then the player may own more.
    HeroLevelUpPresenter(const ScreenContext& context, EntityId cardId, bool purchase)
        : BlurPresenter(context), cardId_(cardId), purchase_(purchase), known_(KnownCards::Before(context)) {}

protected:
    void OnViewOpened() override {
        // Clears rewards of an earlier use, which would otherwise end the wait before the answer
        // arrives.
        view->RewardItems.reset();
        untilClosed += view->onNext.Connect([this] { ShowChests(); });
        // Success fills the view, failure closes it. The answer may come late, so it is ignored if
        // the popup is no longer presented or has no view.
        Session().cardManager()->UpgradeHeroLevel(
            cardId_, purchase_, WhileAlive([this](bool succeeded, const std::optional<RewardResult>& rewards) {
                if (IsPresenting() && view) succeeded ? OnHeroLeveledUp(rewards) : Stop();
            }));
    }

private:
    void OnHeroLeveledUp(const std::optional<RewardResult>& rewards) {
        ICardManager& cards = *Session().cardManager();
        const std::optional<HeroMasteryData> mastery = cards.GetMasteryForCard(cardId_);
        // Uses the hero's active skin for the portrait.
        HeroData hero = HeroData::Of(cardId_, cards.GetActiveSkin(cardId_));
        hero.showLevel = mastery.has_value();
        // Without a mastery record the level is 0 and the portrait hides it.
        hero.level = mastery ? mastery->lvl : 0;
        view->SetHero(hero, GetRewardAssetId(cardId_) + "_name");
        // This ends the waiting state, so the hero has to be set before it.
        view->RewardItems = GetLevelUpRewards(rewards, mastery);
        // Chests are kept until the player has finished with this view; onNext then leads to
        // ShowChests.
        if (rewards) chests_.chests = rewards->chests;
    }

    void ShowChests() {
        // Without chests the popup closes at once. Otherwise it stays beneath the reward sequence
        // and closes when that calls back.
        if (chests_.chests.empty()) return Stop();
        ShowRewardSequence(reveal_, Context(), chests_, known_, false, [this] { Stop(); });
    }

    const EntityId cardId_;
    const bool purchase_;
    const KnownCards known_;
    RewardResult chests_;  // chests among the level's rewards; the view has shown all others
    PopupSlot reveal_{*this};
};

// Only HeroLevelIs::Bought makes the request a purchase.
void ShowHeroLevelUp(PopupSlot& slot, const ScreenContext& context, EntityId cardId, HeroLevelIs how,
                     std::function<void()> closed) {
    slot.Show(std::make_shared<HeroLevelUpPresenter>(context, cardId, how == HeroLevelIs::Bought), std::move(closed));
}

}  // namespace Korrund
