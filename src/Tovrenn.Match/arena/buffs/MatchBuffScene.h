#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/model/IEntityViews.h"

namespace Korrund {

class MatchEntityScene;
class UnitSprite;

// One thing that a buff does to the look of its entity. What needs the entity's view is tried again each frame until
// that is there.
class MatchBuffComponent : public Corvane::Component {
public:
    virtual void Init(std::shared_ptr<MatchEntity> entity) { entity_ = std::move(entity); }
    virtual void Deactivate() { entity_ = nullptr; }

protected:
    MatchEntityScene* EntityScene() const;  // null while it has none
    UnitSprite* EntitySprite() const;       // also while that is switched off

    std::shared_ptr<MatchEntity> entity_;
};

// What is seen of a buff: it goes where its entity goes, until the model takes it away.
class MatchBuffScene : public Corvane::SimplePoolableObject, public IBuffView {
public:
    void Setup(std::shared_ptr<MatchEntity> entity, double startTime, double endTime) override;
    void UpdateTime(double startTime, double endTime) override;
    void ReturnToPool() override { PutInPool(); }

    double StartTime() const { return startTime_; }  // of the match
    double EndTime() const { return endTime_; }

    void Created();
    void LateUpdate() override;

protected:
    void OnDeactivate() override;

private:
    std::shared_ptr<MatchEntity> entity_;
    double startTime_ = 0, endTime_ = 0;
    std::vector<Corvane::Ref<MatchBuffComponent>> buffComponents_;
};

}  // namespace Korrund
