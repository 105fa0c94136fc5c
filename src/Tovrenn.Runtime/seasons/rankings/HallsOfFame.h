#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"

namespace Korrund {

// The champions of past seasons, the latest season first.
template <class Entry>
class HallOfFameView : public Corvane::AnimatorView {
public:
    Corvane::Signal<const std::string&> onSelect;  // gets the id of the player or clan

    void SetHallOfFame(std::vector<Entry> entries) {
        entries_ = std::move(entries);
        Hall().initializeDelegate = [this](Corvane::SimplePoolableObject& row, int rank) { Fill(row, entries_[rank]); };
        Hall().SetEntryCount(static_cast<int>(entries_.size()));
    }

private:
    virtual Corvane::PoolableList& Hall() = 0;
    virtual void Fill(Corvane::SimplePoolableObject& row, const Entry& entry) = 0;

    std::vector<Entry> entries_;
};

class PopupHallOfFame : public HallOfFameView<HallOfFameEntry> {
public:
    Corvane::Ref<Corvane::PoolableList> champions;
    PARTS(champions)

private:
    Corvane::PoolableList& Hall() override { return *champions; }
    void Fill(Corvane::SimplePoolableObject& row, const HallOfFameEntry& entry) override;
};

class PopupClanHallOfFame : public HallOfFameView<ClanHallOfFameEntry> {
public:
    Corvane::Ref<Corvane::PoolableList> champions;
    PARTS(champions)

private:
    Corvane::PoolableList& Hall() override { return *champions; }
    void Fill(Corvane::SimplePoolableObject& row, const ClanHallOfFameEntry& entry) override;
};

}  // namespace Korrund
