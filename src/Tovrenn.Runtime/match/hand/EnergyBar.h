#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// The player's energy. Its animator gets "Step" with each whole point that comes or goes, and "Full".
class EnergyBar : public Corvane::Component {
public:
    static constexpr float Capacity = 10;

    // Each reaches from the left end of the bar to a value.
    Corvane::Maybe<Corvane::SceneObject> baseFiller, costIndicator;
    Corvane::Ref<Corvane::SceneObject> stepFiller;  // whole points
    Corvane::Ref<Corvane::Label> energyValue;
    PARTS(baseFiller, costIndicator, stepFiller, energyValue)

    void SetEnergy(float value);
    void SetExpectedEnergy(float value);
    void ShowCost(float value);
    void HideCost();
    void Refresh();

    void Started();

private:
    float energy_ = 0;
    int lastEnergyStep_ = -1;
    bool started_ = false;
};

// What a card has cost, floating up where it was played.
class EnergyConsumer : public Corvane::SimplePoolableObject {
public:
    Corvane::Ref<Corvane::Label> energyValue;
    PARTS(energyValue)

    void SetEnergy(int energy);
    void Update();

protected:
    void OnActivate() override;

private:
    float timer_ = 0;
};

}  // namespace Korrund
