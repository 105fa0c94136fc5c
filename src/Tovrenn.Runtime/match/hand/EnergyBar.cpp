/*
 * Shows the player's energy as a bar and a number, and the cost of a played card as a label that
 * returns to its pool. SetEnergy() stores the value, and Refresh() draws it once Started() has
 * run. The continuous filler follows each change, while the stepped filler, the number and the
 * animation change only with the whole points.
 */
#include "Tovrenn.Runtime/match/hand/EnergyBar.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/FromTheLeft.h"
#include "base/Format.h"

namespace Korrund {

namespace {

void ReachToEnergy(SceneObject& part, float energy) {
    part.SetActive(energy > 0);
    Transform& place = part.Place();
    // Sets the right end as a share of the capacity: 6.4 points reach to 0.64 of the parent's
    // width.
    place.SetAnchors(place.AnchorMin(), {energy / EnergyBar::Capacity, place.AnchorMax().y});
}

}  // namespace

void EnergyBar::SetEnergy(float value) {
    energy_ = value;
    Refresh();
}

void EnergyBar::SetExpectedEnergy(float value) {
    if (baseFiller) ReachToEnergy(*baseFiller, value);
}

void EnergyBar::ShowCost(float value) {
    if (costIndicator) ReachToEnergy(*costIndicator, value);
}

void EnergyBar::HideCost() {
    if (costIndicator) costIndicator->SetActive(false);
}

void EnergyBar::Started() {
    started_ = true;
    Refresh();
}

void EnergyBar::Refresh() {
    // Values set before the start are kept in energy_ and drawn when Started() calls this again.
    if (!started_) return;
    SetExpectedEnergy(energy_);
    const float whole = std::floor(energy_);
    const int step = static_cast<int>(whole);
    // With 6.4 after 6.1 the step stays 6 and nothing more is done, so the trigger isn't repeated.
    // The initial -1 differs from any real step, so the first refresh gets through.
    if (std::exchange(lastEnergyStep_, step) == step) return;
    ReachToEnergy(*stepFiller, whole);
    if (auto* animator = Object().Get<Animator>())
        animator->SetTrigger(GenerateNameHash(whole < Capacity ? "Step" : "Full"));
    energyValue->SetText(std::to_string(step));
}

void EnergyConsumer::SetEnergy(int energy) {
    // The cost is shown as a loss: 4 becomes -4.
    energyValue->SetText(FromTheLeft(Format("{0:N0}", -energy)));
}

void EnergyConsumer::OnActivate() {
    SimplePoolableObject::OnActivate();
    // Objects from the pool are used again, so the time of the last use must be cleared.
    timer_ = 0;
    Object().Get<Animator>()->Play(GenerateNameHash("Consume"));
}

void EnergyConsumer::Update() {
    timer_ += Clock::DeltaTime();
    if (timer_ > Object().Get<Animator>()->State().length) PutInPool();
}

ELEMENT(EnergyBar);
ELEMENT(EnergyConsumer);

}  // namespace Korrund
