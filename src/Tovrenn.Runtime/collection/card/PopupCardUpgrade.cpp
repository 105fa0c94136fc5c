/*
 * Plays the upgrade of a card as a chain of states: opening, waiting for the response, the upgrade
 * animation, counting down the copies, adding the statistics, and waiting to be closed.
 * CardUpdated leads from waiting to the animation, whose messages Collect() and AddStats() start
 * the next two states. The states read the card and statistics stored by SetCard(), which must be
 * called first. They share the animator's speed, so a hurry begun in one state lasts into the
 * following ones until it is reset to 1.
 */
#include "Tovrenn.Runtime/collection/card/PopupCardUpgrade.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Input/Input.h"
#include "base/Format.h"
#include "base/Rounding.h"

namespace Korrund {
namespace {

constexpr float hurriedSpeed = 10;
constexpr float collectSeconds = 1.3f, secondsBetweenStats = 0.5f;
constexpr float patienceSeconds = 5;  // seconds after which the player may close the popup without a response

// The fraction of the copies that is left after `time` seconds. It falls slowly at first.
float CopiesLeft(float time) {
    // Halfway, 1 - 0.5 * 0.5 = 0.75 of the copies are left. From 1 on the result is 0, so a late
    // frame can't make it negative.
    return time < 1 ? 1 - time * time : 0;
}

}  // namespace

// In these states a press anywhere acts like the back key.
template <class Base>
class PopupCardUpgrade::Tappable : public Base {
public:
    using Base::Base;
    // In a frame with a press, Back() replaces the base's own check.
    void Reason() override { Input::WasPressed() && Popup().Interactable() ? this->Back() : Base::Reason(); }

protected:
    PopupCardUpgrade& Popup() const { return this->template View<PopupCardUpgrade>(); }
    // A reference to the animator's own speed. Writing to it hurries the animation and also the
    // timers that multiply by it.
    float& Speed() const { return this->Machine().GetAnimator()->speed; }
};

class PopupCardUpgrade::WaitClose : public Tappable<AnimatorViewState> {
    void Begin() override {
        // Ends a hurry left over from the earlier states.
        Speed() = 1;
        Popup().closeHint->SetActive(true);
    }
    void Back() override { Popup().Close(); }
};

// Takes one statistic from the list every half second and adds a row for it if the upgrade changes
// it.
class PopupCardUpgrade::AddStatsState : public Tappable<AnimatorViewState> {
    void Begin() override { timer_ = step_ = 0, index_ = 0, skips_ = false; }
    void Back() override {
        // Further presses have no effect until WaitClose has taken over.
        if (std::exchange(skips_, true)) return;
        // Moves the timer beyond the last step, so the next Update() adds the remaining rows at
        // once. With 4 statistics it becomes 3, while the loop leaves at step 2.
        timer_ = static_cast<float>(Popup().updatedStats_.size()) * secondsBetweenStats + 1;
    }
    void Update(float seconds, const AnimatorState&) override {
        const std::vector<CardStat>& stats = Popup().updatedStats_;
        // Catches up after a long frame by handling several steps in one call.
        for (timer_ += Speed() * seconds; timer_ > step_; step_ += secondsBetweenStats) {
            // The end is noticed one step after the last statistic, which leaves its row half a
            // second. An empty list moves on at the first step.
            if (index_ == stats.size()) return Machine().Next();
            const CardStat& stat = stats[index_++];
            // A statistic that is left out still uses up its step.
            if (stat.isValid && stat.IsUpgradable()) Popup().AddStat(stat, skips_ ? hurriedSpeed : 1);
        }
    }

    float timer_ = 0, step_ = 0;
    std::size_t index_ = 0;
    bool skips_ = false;
};

class PopupCardUpgrade::CollectState : public Tappable<AnimatorViewState> {
    void Begin() override { timer_ = 0, shown_ = -1; }
    // With the timer at its end, the next Update() shows 0 copies.
    void Back() override { Speed() = hurriedSpeed, timer_ = collectSeconds; }
    void Update(float seconds, const AnimatorState&) override {
        timer_ += Speed() * seconds;
        const float left = CopiesLeft(timer_ / collectSeconds);
        // With 40 copies, after 0.65 of the 1.3 seconds, 0.75 * 40 = 30 are left.
        const int quantity = RoundToInt(left * static_cast<float>(Popup().card_.upgradeCardAmount));
        // Text, gauge and pulse change only with the rounded number. Begin() sets shown_ to -1,
        // which no quantity equals, so the first one is shown.
        if (std::exchange(shown_, quantity) == quantity) return;
        Popup().ShowCopies(quantity, left);
        Popup().collector->SetTrigger(GenerateNameHash("collect"));
    }
    // Shows the final 0 even if the animator calls AddStats() before the count has finished.
    void End() override {
        if (Popup().IsValid()) Popup().ShowCopies(0, 0);
    }

    float timer_ = 0;
    int shown_ = -1;
};

class PopupCardUpgrade::UpgradeState : public Tappable<AnimatorViewState> {
public:
    UpgradeState() : Tappable("Base Layer.Upgrade") {}
    void Back() override { Speed() = hurriedSpeed; }
};

class PopupCardUpgrade::WaitState : public Tappable<AnimatorViewState> {
public:
    WaitState() : Tappable("Base Layer.Wait") {}
    void Begin() override {
        Tappable::Begin();
        waited_ = 0;
    }
    void Back() override {
        // Before the response a press does nothing at first; after the patience time it closes the
        // popup.
        if (Popup().CardUpdated)
            Speed() = hurriedSpeed;
        else if (waited_ >= patienceSeconds)
            Popup().Close();
    }
    void Update(float seconds, const AnimatorState&) override {
        // Counts real time, not scaled by Speed().
        waited_ += seconds;
        // The same condition as in Back(), so the hint shows just when a press would close the
        // popup.
        Popup().closeHint->SetActive(!Popup().CardUpdated && waited_ >= patienceSeconds);
        if (Popup().CardUpdated) Machine().ChangeState<UpgradeState>();
    }

private:
    float waited_ = 0;
};

class PopupCardUpgrade::Opening : public Tappable<OpeningState> {
    void OnInitialized() override {
        // Collect() and AddStats() go through this pointer, which is null until this runs.
        Popup().states_ = &Machine();
        Machine().AddState(std::make_unique<UpgradeState>());
        Machine().AddState(std::make_unique<CollectState>());
        // The second argument names the state that Next() leads to.
        Machine().AddState(std::make_unique<AddStatsState>(), typeid(WaitClose));
        Machine().AddState(std::make_unique<WaitClose>());
    }
    void Begin() override {
        OpeningState::Begin();
        Speed() = 1;
        Popup().statList->ClearWidgets();
        Popup().closeHint->SetActive(false);
        Popup().SetInteractable(true);  // the popup also stays interactable in the following states
    }
    void Back() override {
        if (Popup().CardUpdated) Speed() = hurriedSpeed;
    }
};

PopupCardUpgrade::StatePtr PopupCardUpgrade::GetOpeningState() {
    return std::make_unique<Opening>();
}

PopupCardUpgrade::StatePtr PopupCardUpgrade::GetOpenedState() {
    return std::make_unique<WaitState>();
}

void PopupCardUpgrade::Collect() {
    states_->ChangeState<CollectState>();
}

void PopupCardUpgrade::AddStats() {
    states_->ChangeState<AddStatsState>();
}

void PopupCardUpgrade::SetCard(MetaCard card, std::vector<CardStat> updatedStats) {
    card_ = std::move(card), updatedStats_ = std::move(updatedStats);
    // Set CardUpdated after this call, or the confirmation is lost here.
    CardUpdated = false;
    cardPicture->DisplayCard(card_.staticId);
    cardName->SetId("item", card_.assetId + "_name");
    // The stored level is the old one, counted from 0. Level 4 was shown as 5, so the new one
    // reads 4 + 2 = 6.
    level->SetText(Format(Localisation::GetLocaleText("gui", "cardinfo_level"), card_.level + 2));
    ShowCopies(static_cast<int>(card_.upgradeCardAmount), 1);
}

void PopupCardUpgrade::ShowCopies(int quantity, float filled) {
    cardQuantity->SetText(Format("{0}/{1}", quantity, card_.upgradeCardAmount));
    cardFiller->SetValue(filled);
}

void PopupCardUpgrade::AddStat(const CardStat& stat, float speed) {
    // Statistics with substats get no offset on their own row.
    const int offset = stat.substats.empty() ? stat.substatLevelOffset : 0;  // the same offset as on the card's page
    statList->AddRow(stat, CardStatWidget::Kind::Value, {.rarity = card_.rarity, .level = card_.level + 1 + offset})
        .Animate(speed);
}

FAKE_PRESENTER(PopupCardUpgrade, [](PopupCardUpgrade& view) {
    MetaCard card;
    card.assetId = "frog", card.staticId = 34, card.level = 4, card.upgradeCardAmount = 50;
    view.SetCard(card, {});
})

}  // namespace Korrund
