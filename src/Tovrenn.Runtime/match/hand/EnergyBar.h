#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// The player's energy. Its animator gets the trigger "Step" when the number of whole points changes, and "Full".
class EnergyBar : public Component {
public:
    static constexpr float Capacity = 10;

    // Both start at the left end of the bar and reach to a value.
    Maybe<SceneObject> baseFiller, costIndicator;
    Ref<SceneObject> stepFiller;  // shows the whole points
    Ref<Label> energyValue;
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

// The energy cost of a played card, which floats up from the place where it was played.
class EnergyConsumer : public SimplePoolableObject {
public:
    Ref<Label> energyValue;
    PARTS(energyValue)

    void SetEnergy(int energy);
    void Update();

protected:
    void OnActivate() override;

private:
    float timer_ = 0;
};

}  // namespace Korrund
