/*
 * Holds the entries of a hall of fame and feeds them to a pooled list, which asks for a row by its
 * index. The template does the storing and counting, while the two popups supply the list and the
 * way an entry fills a row. Taps come out through onSelect as an id.
 */
#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"

namespace Korrund {

// The champions of past seasons, the latest season first.
template <class Entry>
class HallOfFameView : public AnimatorView {
public:
    Signal<const std::string&> onSelect;  // gets the id of the player or clan

    void SetHallOfFame(std::vector<Entry> entries) {
        entries_ = std::move(entries);
        // Looks the entry up when a row is needed, so entries_ must be replaced before the count
        // is set. With 3 entries the valid ranks are 0 to 2.
        Hall().initializeDelegate = [this](SimplePoolableObject& row, int rank) { Fill(row, entries_[rank]); };
        Hall().SetEntryCount(static_cast<int>(entries_.size()));
    }

private:
    virtual PoolableList& Hall() = 0;
    virtual void Fill(SimplePoolableObject& row, const Entry& entry) = 0;

    std::vector<Entry> entries_;
};

class PopupHallOfFame : public HallOfFameView<HallOfFameEntry> {
public:
    Ref<PoolableList> champions;
    Ref<Button> clansBtn;
    PARTS(champions, clansBtn)

private:
    PoolableList& Hall() override { return *champions; }
    void Fill(SimplePoolableObject& row, const HallOfFameEntry& entry) override;
};

class PopupClanHallOfFame : public HallOfFameView<ClanHallOfFameEntry> {
public:
    Ref<PoolableList> champions;
    PARTS(champions)

private:
    PoolableList& Hall() override { return *champions; }
    void Fill(SimplePoolableObject& row, const ClanHallOfFameEntry& entry) override;
};

}  // namespace Korrund
