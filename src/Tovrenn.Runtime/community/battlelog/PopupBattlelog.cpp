/*
 * Displays the battle log as a list of reused rows, with one kind of row for duels and another for
 * team matches. SetBattlelogs stores the entries and sets the count; the list then asks through
 * its delegates which kind a rank needs and has the row filled from the entry at that rank. Each
 * filling also reconnects the row's buttons, whose handlers pass the entry's data on through the
 * popup's signals.
 */
#include "Tovrenn.Runtime/community/battlelog/PopupBattlelog.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/community/profile/SampleProfile.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Format.h"

namespace Korrund {

PART(BattlelogPlayerWidget);
PART(BattlelogWidget);
ELEMENT(BattlelogPoolableList).Like("PoolableList");

void BattlelogPlayerWidget::SetData(const BattlelogPlayerData& player, bool showCardLevels, bool showMastery) {
    // A player without a deck gets a default card, so the lines below need no special case.
    const PublicCard heroCard = player.deck.empty() ? PublicCard() : player.deck[0];
    playerName->SetPlainText(player.playerName);
    // Levels count from zero, and the hero's entry holds the player's level: a stored 9 is
    // displayed as 10.
    playerLevel->SetText(Format("{0:N0}", heroCard.level + 1));
    flag->SetCountry(player.country);
    clanName->SetPlainText(player.clan ? player.clan->Name() : "");
    // A clan without a badge colour shows its name but no symbol, so FromString never gets an
    // empty text.
    const bool hasBadge = player.clan && !player.clan->badgecolor.empty();
    clanSymbol->Object().SetActive(hasBadge);
    if (hasBadge)
        clanSymbol->SetBadge(player.clan->badgeframeid, player.clan->badgesymbolid,
                             ClanLogoConfiguration::FromString(player.clan->badgecolor));
    HeroData hero = HeroData::Of(heroCard.entity, heroCard.skin);
    // The hero's picture shows the mastery level, not the level in deck[0], which is the player's.
    hero.level = player.masteryLevel, hero.showLevel = showMastery;
    deck->Show(player.deck, hero, showCardLevels);
}

void BattlelogWidget::SetData(const BattlelogData& entry, bool showMastery) {
    for (const std::size_t side : {0u, 1u}) {
        const std::vector<BattlelogPlayerData>& players = entry.teams[side];
        const auto& widgets = side == 0 ? blue : red;
        for (std::size_t i = 0; i < widgets.size(); i++) {
            // Rows are reused, so surplus widgets have to be hidden and needed ones shown again
            // each time.
            widgets[i]->Object().SetActive(i < players.size());
            // Card levels appear only if the side has a single player.
            if (i < players.size()) widgets[i]->SetData(players[i], players.size() == 1, showMastery);
        }
        scores[side]->SetText(std::to_string(entry.scores[side]));
    }
    btnReplay->Object().SetActive(entry.hasReplay);
    EMatchType type{};
    // The type becomes part of a text key only if it is a known EMatchType; otherwise the label
    // stays empty.
    const bool isKnown = ParseEnum(entry.matchType, type);
    matchType->SetText(isKnown ? Localisation::GetLocaleText("gui", "battlelog_" + entry.matchType) : "");
}

void BattlelogPoolableList::Created() {
    PoolableList::Created();
    // The base class supplies the rows for duels; team rows come from this second pool.
    teamWidgetPool_.emplace(*teamTemplate, 0, list.Get());
}

// Keeps the row that scrolls out if it has the right layout for the new rank. Otherwise it goes
// back to its pool, and a row of the other kind is taken. The base class then gets nullptr,
// because the old row has already been given back.
SimplePoolableObject* BattlelogPoolableList::TakeWidget(int rank, SimplePoolableObject* leaving) {
    const bool isForTeams = isTeamMatch(rank);
    if (leaving && static_cast<BattlelogWidget*>(leaving)->IsTeamWidget() == isForTeams) return leaving;
    if (leaving) leaving->PutInPool();
    return isForTeams ? teamWidgetPool_->Pop() : PoolableList::TakeWidget(rank, nullptr);
}

void PopupBattlelog::OnCreated() {
    // The rank is an index into battlelogs_, and at() throws if the list asks beyond it.
    matches->isTeamMatch = [this](int rank) { return battlelogs_.at(static_cast<std::size_t>(rank)).IsTeamMatch(); };
    matches->initializeDelegate = [this](SimplePoolableObject& row, int rank) {
        OnInitWidget(static_cast<BattlelogWidget&>(row), battlelogs_.at(static_cast<std::size_t>(rank)));
    };
}

void PopupBattlelog::SetBattlelogs(std::vector<BattlelogData> entries, bool showMastery) {
    battlelogs_ = std::move(entries);
    showMastery_ = showMastery;
    loading->SetActive(false);
    noBattles->SetActive(battlelogs_.empty());
    // This comes last, since the list looks up entries and showMastery_ through the delegates when
    // it fills its rows.
    matches->SetEntryCount(static_cast<int>(battlelogs_.size()));
}

// All rows are filled again whenever the entries change, so handlers may refer to `entry`.
void PopupBattlelog::OnInitWidget(BattlelogWidget& row, const BattlelogData& entry) {
    row.SetData(entry, showMastery_);
    // Drops the connections to the entry that the row showed before. Without this, one click on a
    // reused row would be reported for the old entry too.
    row.whileShown = {};
    row.whileShown += row.btnReplay->onClick.Connect([this, &entry] { onReplay(entry.matchId); });
    row.whileShown += row.btnCopyDeck->onClick.Connect([this, &row, &entry] {
        // The deck on offer is that of the opposing team's first player.
        if (!entry.teams[1].empty())
            onCopyDeck(entry.teams[1][0], Utilities::GetScreenPosition(row.btnCopyDeck->Object()));
    });
    for (const std::size_t side : {0u, 1u}) {
        const auto& widgets = side == 0 ? row.blue : row.red;
        // Neither the widgets nor the players of a side may run out, so the shorter list sets the
        // limit.
        for (std::size_t i = 0; i < std::min(widgets.size(), entry.teams[side].size()); i++) {
            const BattlelogPlayerData& player = entry.teams[side][i];
            row.whileShown +=
                widgets[i]->btnProfil->onClick.Connect([this, &player] { onPlayerProfil(player.playerId); });
            // Card details are wired for the first player of each side. This is an assignment, not
            // a connection, so it replaces the handler from the row's last use.
            if (i == 0)
                widgets[i]->deck->onCardInfo = [this, &player](std::size_t index) { onCardInfo(player, index); };
        }
    }
}

// The three samples cover a duel with a replay, a team match, and a draw without a replay button.
FAKE_PRESENTER(PopupBattlelog, [](PopupBattlelog& view) {
    const auto player = [](const char* name) {
        return BattlelogPlayerData{name, name, "XS", ClanSummary::Of(SampleClan()), 6, SampleProfile().player.cards};
    };
    view.SetBattlelogs(
        {{"1", "Ranking", true, {{{player("Mira")}, {player("Osric")}}}, {3, 1}},
         {"2", "Ranked2vs2", true, {{{player("Mira"), player("Bram")}, {player("Tamsin"), player("Wren")}}}, {1, 2}},
         {"3", "FriendDuel", false, {{{player("Mira")}, {player("Bram")}}}, {1, 1}}},
        true);
})

}  // namespace Korrund
