#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/model/IEntityViews.h"

namespace Korrund {

class MatchEntityScene;
class UnitSprite;

// One effect of a buff on the look of its entity. A component that needs the entity's view retries in each frame until
// the view has loaded.
class MatchBuffComponent : public Component {
public:
    virtual void Init(std::shared_ptr<MatchEntity> entity) { entity_ = std::move(entity); }
    virtual void Deactivate() { entity_ = nullptr; }

protected:
    MatchEntityScene* EntityScene() const;  // null while the entity has no view
    UnitSprite* EntitySprite() const;       // also returned while it is switched off

    std::shared_ptr<MatchEntity> entity_;
};

// The view of a buff. It follows its entity until the model removes the buff.
class MatchBuffScene : public SimplePoolableObject, public IBuffView {
public:
    void Setup(std::shared_ptr<MatchEntity> entity, double startTime, double endTime) override;
    void UpdateTime(double startTime, double endTime) override;
    void ReturnToPool() override { PutInPool(); }

    double StartTime() const { return startTime_; }  // in match time
    double EndTime() const { return endTime_; }

    void Created();
    void LateUpdate() override;

protected:
    void OnDeactivate() override;

private:
    std::shared_ptr<MatchEntity> entity_;
    double startTime_ = 0, endTime_ = 0;
    std::vector<Ref<MatchBuffComponent>> buffComponents_;
};

}  // namespace Korrund
