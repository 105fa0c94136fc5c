#pragma once

#include "Tovrenn.Match/arena/units/MatchEntityScene.h"

namespace Korrund {

struct GMatchFactory;

// The view of a building that produces units. It computes the times of productions from the game's data.
class MatchEntityFactory : public MatchEntityScene {
public:
    float productionOffset = -0.5f;  // seconds; below 0 the animation starts before the production

    void SetEntity(std::shared_ptr<MatchEntity> entity) override;
    void Update() override;

protected:
    virtual void OnProduce();

private:
    int ComputeProduceCount() const;

    const GMatchFactory* factory_ = nullptr;
    int produceCount_ = 0;  // number of productions that were shown, or happened before the view existed
};

}  // namespace Korrund
