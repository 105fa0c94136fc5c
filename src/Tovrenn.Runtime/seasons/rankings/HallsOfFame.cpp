/*
 * Fills two popups that list past champions, one for the players of a league and one for clans.
 * Each presenter empties its list on opening, asks the leaderboard manager for the entries and
 * shows them once the answer arrives. The Fill methods bind an entry to a pooled row and send a
 * click through the view's onSelect back to the presenter, which opens the profile. The Show
 * functions are the way in: each puts a new presenter into the caller's slot.
 */
#include "Tovrenn.Runtime/seasons/rankings/HallsOfFame.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"

namespace Korrund {
namespace {

class HallOfFamePresenter : public PopupPresenter<PopupHallOfFame> {
public:
    HallOfFamePresenter(const ScreenContext& context, EntityId leagueId) : PopupPresenter(context), league_(leagueId) {}

protected:
    void OnViewOpened() override {
        untilClosed +=
            view->onSelect.Connect([this](const std::string& id) { ShowPlayerProfile(popup_, Context(), id); });
        untilClosed += view->clansBtn->onClick.Connect([this] { ShowClanHallOfFame(popup_, Context()); });
        // The list is emptied before the request, because an answer delivered at once would
        // otherwise be wiped again.
        view->SetHallOfFame({});
        Session().leaderboardManager()->GetHallOfFame(league_, WhileAlive([this](std::vector<HallOfFameEntry> rows) {
                                                          // Marks the entries in place, so it has to run
                                                          // before the rows are moved into the view.
                                                          for (HallOfFameEntry& row : rows)
                                                              MarkOwnPlayer(row, Session());
                                                          // An answer that comes when the popup is no longer
                                                          // presenting is dropped. The next opening sends a
                                                          // new request anyway.
                                                          if (IsPresenting()) view->SetHallOfFame(std::move(rows));
                                                      }));
    }

private:
    const EntityId league_;
    PopupSlot popup_{*this};
};

class ClanHallOfFamePresenter : public PopupPresenter<PopupClanHallOfFame> {
public:
    explicit ClanHallOfFamePresenter(const ScreenContext& context) : PopupPresenter(context) {}

protected:
    void OnViewOpened() override {
        untilClosed +=
            view->onSelect.Connect([this](const std::string& id) { ShowClanProfile(profile_, Context(), id); });
        view->SetHallOfFame({});
        Session().leaderboardManager()->GetClanHallOfFame(WhileAlive([this](std::vector<ClanHallOfFameEntry> rows) {
            if (IsPresenting()) view->SetHallOfFame(std::move(rows));
        }));
    }

private:
    PopupSlot profile_{*this};
};

}  // namespace

void PopupHallOfFame::Fill(SimplePoolableObject& row, const HallOfFameEntry& entry) {
    auto& champion = static_cast<LeaderboardWidget&>(row);
    champion.SetChampionInfo(entry);
    // Assigning onClick replaces the handler of the entry that the pooled row showed before. The
    // id is read from the widget at the time of the click, so it belongs to the player shown then.
    champion.onClick = [this, &champion] { onSelect(std::string(champion.PlayerId())); };
}

void PopupClanHallOfFame::Fill(SimplePoolableObject& row, const ClanHallOfFameEntry& entry) {
    auto& champion = static_cast<ClanLeaderboardWidget&>(row);
    champion.SetHOFData(entry);
    // The handler keeps its own copy of the id, since `entry` refers into the view's vector, which
    // the next SetHallOfFame replaces.
    champion.clan->onClick = [this, id = entry.clan.id] { onSelect(id); };
}

void ShowHallOfFame(PopupSlot& slot, const ScreenContext& context, EntityId leagueId) {
    slot.Show(std::make_shared<HallOfFamePresenter>(context, leagueId));
}

void ShowClanHallOfFame(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ClanHallOfFamePresenter>(context));
}

VIEW(PopupHallOfFame);
VIEW(PopupClanHallOfFame);

FAKE_PRESENTER(PopupHallOfFame, [](PopupHallOfFame& view) {
    std::vector<HallOfFameEntry> champions;
    for (const LeaderboardData& row : SampleRanking(30, 2)) champions.push_back({row});
    view.SetHallOfFame(std::move(champions));
})
FAKE_PRESENTER(PopupClanHallOfFame, [](PopupClanHallOfFame& view) {
    std::vector<ClanHallOfFameEntry> champions;
    for (const ClanProfilData& clan : SampleClanRanking(8, 2)) champions.push_back({clan, clan.medals, 0, {}});
    view.SetHallOfFame(std::move(champions));
})

}  // namespace Korrund
