#pragma once

#include "Tovrenn.Match/arena/units/MatchEntityScene.h"

namespace Korrund {

struct GMatchFactory;

// The view of a building that makes units: it shows each production by the times of the game's data.
class MatchEntityFactory : public MatchEntityScene {
public:
    float productionOffset = -0.5f;  // seconds; below 0 the animation leads

    void SetEntity(std::shared_ptr<MatchEntity> entity) override;
    void Update() override;

protected:
    virtual void OnProduce();

private:
    int ComputeProduceCount() const;

    const GMatchFactory* factory_ = nullptr;
    int produceCount_ = 0;  // that were shown, or were over before it was
};

}  // namespace Korrund
