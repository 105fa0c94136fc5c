#pragma once

#include <vector>

#include "Tovrenn.Runtime/match/overlay/UnitInfo.h"

namespace Korrund {

// Units that came with one card share one widget, above their middle, for as long as they keep together and are about
// equally hurt.
class UnitInfoMergers {
public:
    void Add(UnitInfo& info) { newcomers_.push_back(&info); }  // it is merged at the next Update
    void Remove(UnitInfo& info);                               // before it goes back to its pool
    void Clear();
    void Update();

private:
    // The first of its group is the one that is shown.
    struct UnitInfoMerger {
        std::vector<UnitInfo*> group;  // empty: the merger is free for the next group
        float sqrDst = 0, lifeDst = 0;

        void Add(UnitInfo& info);
        void Drop(UnitInfo& info);
        void Measure();  // how far its members may be from the middle, and from the average health
        Corvane::Vec2 Middle() const;
        UnitInfo* GetOutsider(bool& shouldRebuild) const;
    };

    void MergeNewcomers();
    std::size_t FreeMerger();
    void DropOutsiders(std::size_t merger);
    void Split(std::size_t merger, const UnitInfo& outsider);

    std::vector<UnitInfoMerger> mergers_;
    std::vector<UnitInfo*> newcomers_;
    UnitInfo* lastAdded_ = nullptr;  // the rest of its batch may come in a later frame
};

}  // namespace Korrund
