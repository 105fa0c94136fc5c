#include "Tovrenn.Runtime/match/overlay/PlayerLifeWidget.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Engine.h"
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
    timer_ = damageDelay;
    if (auto* animator = Object().Get<Corvane::Animator>()) animator->SetTrigger(Corvane::GenerateNameHash("damage"));
}

void PlayerLifeWidget::Refresh() {
    const float fill = maxHealth_ > 0 ? static_cast<float>(health_) / static_cast<float>(maxHealth_) : 0;
    lifebar->SetFillAmount(fill);
    if (health_ < std::exchange(lastHealth_, health_)) OnDamage();
    edge->SetActive(fill < 1);
    edge->Place().SetAnchoredPosition({fill * lifebar->Area().width * (fillsFromFarEnd ? -1.0f : 1.0f), 0});
    lifePoints->SetText(Corvane::Format("{0}/{1}", health_, maxHealth_));
}

void PlayerLifeWidget::Update() {
    if (timer_ > 0 && (timer_ -= Corvane::Clock::DeltaTime()) <= 0) damageBar->SetFillAmount(lifebar->FillAmount());
}

ELEMENT(PlayerLifeWidget)
    .Value("damageDelay", &PlayerLifeWidget::damageDelay)
    .Value("fillsFromFarEnd", &PlayerLifeWidget::fillsFromFarEnd);

}  // namespace Korrund
