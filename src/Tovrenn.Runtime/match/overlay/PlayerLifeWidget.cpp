/*
 * Shows health as a bar, a text and a marker at the bar's end, with a second bar that catches up
 * after a delay. Both health setters go through Refresh, which also detects a loss and calls
 * OnDamage. Update then counts down and lets the damage bar follow.
 */
#include "Tovrenn.Runtime/match/overlay/PlayerLifeWidget.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Engine.h"
#include "Engine/Routine.h"
#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Korrund {

void PlayerLifeWidget::SetHealth(int health) {
    health_ = health;
    Refresh();
}

void PlayerLifeWidget::SetMaxHealth(int maxHealth) {
    maxHealth_ = maxHealth;
    Refresh();
}

void PlayerLifeWidget::SetLevel(int level) {
    level_ = level;
    levelTxt->SetText(std::to_string(level));
}

void PlayerLifeWidget::OnDamage() {
    // Another hit restarts the delay, so the damage bar waits until the hits pause.
    timer_ = damageDelay;
    if (auto* animator = Object().Get<Animator>()) animator->SetTrigger(GenerateNameHash("damage"));
}

void PlayerLifeWidget::Refresh() {
    const float fill = maxHealth_ > 0 ? static_cast<float>(health_) / static_cast<float>(maxHealth_) : 0;
    lifebar->SetFillAmount(fill);
    // Stores the new health and compares it with the previous one. The first value is compared
    // with 0 and is no damage, and neither is a mere change of the maximum.
    if (health_ < std::exchange(lastHealth_, health_)) OnDamage();
    edge->SetActive(fill < 1);
    // With a fill of 0.25 and a width of 200, the edge moves 50 from its anchor, or -50 when the
    // bar fills from the far end.
    edge->Place().SetAnchoredPosition({fill * lifebar->Area().width * (fillsFromFarEnd ? -1.0f : 1.0f), 0});
    lifePoints->SetText(Format("{0}/{1}", health_, maxHealth_));
}

void PlayerLifeWidget::Update() {
    // The copy happens once, in the frame in which the timer runs out.
    if (timer_ > 0 && (timer_ -= Clock::DeltaTime()) <= 0) damageBar->SetFillAmount(lifebar->FillAmount());
}

// For ./play --view PlayerLifeWidget: the bar loses health once a second.
class LifeWidgetTrial : public Component {
public:
    void Started() { StartRoutine(Hit(Object().Get<PlayerLifeWidget>())); }

private:
    static Routine Hit(Ref<PlayerLifeWidget> widget) {
        widget->SetLevel(7);
        widget->SetMaxHealth(2400);
        // Sets 2400, 1500 and 600, which makes two hits.
        for (int health = 2400; health >= 600; health -= 900) {
            widget->SetHealth(health);
            co_await Seconds(1);
        }
    }
};
ELEMENT(LifeWidgetTrial);

ELEMENT(PlayerLifeWidget)
    .Value("damageDelay", &PlayerLifeWidget::damageDelay)
    .Value("fillsFromFarEnd", &PlayerLifeWidget::fillsFromFarEnd);

}  // namespace Korrund
