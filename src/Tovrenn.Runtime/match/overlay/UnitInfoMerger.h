#pragma once

#include <vector>

#include "Tovrenn.Runtime/match/overlay/UnitInfo.h"

namespace Korrund {

// Units that came from one card share one widget above their middle, as long as they stay together and have similar
// health.
class UnitInfoMergers {
public:
    void Add(UnitInfo& info) { newcomers_.push_back(&info); }  // it is merged in the next Update()
    void Remove(UnitInfo& info);                               // call before returning the widget to its pool
    void Clear();
    void Update();

private:
    // Only the widget of the first member is shown.
    struct UnitInfoMerger {
        std::vector<UnitInfo*> group;  // empty: this merger can be reused
        float sqrDst = 0, lifeDst = 0;

        void Add(UnitInfo& info);
        void Drop(UnitInfo& info);
        void Measure();  // updates the allowed distance from the middle and from the average health
        Vec2 Middle() const;
        UnitInfo* GetOutsider(bool& shouldRebuild) const;
    };

    void MergeNewcomers();
    std::size_t FreeMerger();
    void DropOutsiders(std::size_t merger);
    void Split(std::size_t merger, const UnitInfo& outsider);

    std::vector<UnitInfoMerger> mergers_;
    std::vector<UnitInfo*> newcomers_;
    UnitInfo* lastAdded_ = nullptr;  // the other units of its card may arrive in later frames
};

}  // namespace Korrund
