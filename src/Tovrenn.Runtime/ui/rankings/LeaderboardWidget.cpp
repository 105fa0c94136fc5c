/*
 * Fills the rows of rankings, halls of fame and friend lists. Each setter for a player runs
 * SetCommonInfo, then ShowStatus, and then sets what differs between the lists, such as level and
 * rank. Rows are pooled, so a setter must also bring back what another one has hidden. Parts that
 * a template may lack are tested before use.
 */
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr int ranksWithMedal = 3;

// The player's own row is amber and needs dark text.
void SetOwnLook(Label& label, bool isOwn) {
    TextStyle style = TextStyle::Find(isOwn ? "row.me" : "row");
    // Keeps the size that the label already has; the named style would replace it by its own.
    style.size = label.Style().size;
    label.SetStyle(style);
}

}  // namespace

// For example, place 2 gives "3." with the third medal, place 3 gives "4." without a medal, and -1
// gives "...".
void RankMark::SetRank(int place, bool isOwn) {
    const bool hasMedal = place >= 0 && place < ranksWithMedal;
    rank->SetText(place < 0 ? "..." : Format("{0:N0}.", place + 1));
    // The medal's style comes first, so among the first three the number of the player's own row
    // looks like the others.
    rank->SetStyle(TextStyle::Find(hasMedal ? "d6.inked" : isOwn ? "row.me" : "row"));
    rankImages->SetState(hasMedal ? std::to_string(place + 1) : "");
}

void RankMark::SetChampion() {
    rank->SetText("");
    rankImages->SetState("fame");
}

void LeaderboardWidget::Created() {
    // The text for a missing clan is fetched once as a finished string, so it must be fetched
    // again in the new language. A clan's real name stays as it is.
    subscriptions_ += Localisation::ListenLanguageChange([this] {
        if (!isInClan_) ShowNoClan();
    });
    // This return has to come after the language subscription, which rows without a button need
    // too.
    if (!button) return;
    subscriptions_ += button->onClick.Connect([this] {
        // The handler is looked up at the click, so a reused row calls the one assigned last.
        if (onClick) onClick();
    });
}

void LeaderboardWidget::SetCommonInfo(const LeaderboardData& row) {
    playerId_ = row.id;
    if (ownGround) ownGround->SetActive(row.isPlayer);
    SetOwnLook(*playerName, row.isPlayer);
    SetOwnLook(*medals, row.isPlayer);
    TextStyle smallPrint = guildname->Style();
    smallPrint.top = smallPrint.bottom = Theme::FindColor(row.isPlayer ? "medal-3" : "on-dark-2");
    guildname->SetStyle(smallPrint);
    playerName->SetPlainText(row.Name());
    medals->SetText(Format("{0:N0}", row.medals));
    if (level) level->SetText(Format("{0:N0}", row.level + 1));
    if (flag) flag->SetCountry(row.Country());
    if (avatar) avatar->SetID(row.Avatar());
    if (premiumGroup) premiumGroup->SetActive(row.premium);

    // Kept for the language listener, which runs long after `row` is gone. The return below also
    // prevents `row.clan` from being read when there is no clan.
    isInClan_ = row.IsInClan();
    if (clanLogo) clanLogo->Object().SetActive(isInClan_);
    if (!isInClan_) return ShowNoClan();
    guildname->SetPlainText(row.clan->Name());
    if (clanLogo) clanLogo->SetBadge(*row.clan);
}

void LeaderboardWidget::ShowNoClan() {
    guildname->SetText(Localisation::GetLocaleText("gui", "no_alliance"));
}

void LeaderboardWidget::ShowStatus(const LeaderboardData& row, bool isShown, bool isOnline) {
    // A battle takes precedence over being online. It is known only from the clan member data, so
    // a friend without such data is shown as online or offline and can't be spectated here.
    const bool isInBattle = isShown && row.clanmember && row.clanmember->IsInMatch();
    if (status) status->SetState(!isShown ? "" : isInBattle ? "battle" : isOnline ? "online" : "offline");
    if (spectateGroup) spectateGroup->SetActive(isInBattle);
}

void LeaderboardWidget::SetPlayerInfo(const LeaderboardData& row, int rank) {
    SetCommonInfo(row);
    ShowStatus(row, row.clanmember.has_value(), row.clanmember && row.clanmember->online);
    if (levelGroup) levelGroup->SetActive(true);
    if (!place) return;
    // SetFriendInfo may have hidden the rank.
    place->Object().SetActive(true);
    place->SetRank(rank, row.isPlayer);
}

void LeaderboardWidget::SetChampionInfo(const HallOfFameEntry& row) {
    SetCommonInfo(row);
    ShowStatus(row, false, false);
    if (levelGroup) levelGroup->SetActive(false);
    if (place) place->SetChampion();
}

void LeaderboardWidget::SetFriendInfo(const FriendData& row) {
    SetCommonInfo(row);
    ShowStatus(row, true, row.online);
    if (levelGroup) levelGroup->SetActive(true);
    if (place) place->Object().SetActive(false);
}

void LeaderboardWidget::SetScoreIcon(SpritePtr icon) {
    if (!scoreImage) return;
    // The test for null comes before the move, since `icon` must not be relied on afterwards.
    scoreImage->SetEnabled(icon != nullptr);
    scoreImage->SetSprite(std::move(icon));
}

void LeaderboardWidget::OnSort() {
    if (auto* animator = Object().Get<Animator>()) animator->Play(GenerateNameHash("leaderboard_widget_sort"));
}

Vec2 LeaderboardWidget::ScreenPosition() const {
    return Utilities::GetScreenPosition(playerName->Object());
}

void ClanLeaderboardWidget::SetClan(const ClanProfilData& data) {
    clan->SetData(data);
    SetOwnLook(*clan->clanName, data.isPlayerClan);
    SetOwnLook(*clan->totalMedals, data.isPlayerClan);
    SetOwnLook(*clan->memberCount, data.isPlayerClan);
}

void ClanLeaderboardWidget::SetData(const ClanProfilData& data, int rank) {
    SetClan(data);
    place->SetRank(rank, data.isPlayerClan);
}

void ClanLeaderboardWidget::SetHOFData(const ClanHallOfFameEntry& entry) {
    // The entry has its own medal count, which replaces the clan's in a copy because the entry is
    // const.
    ClanProfilData winner = entry.clan;
    winner.medals = entry.medals;
    SetClan(winner);
    place->SetChampion();
}

ELEMENT(RankMark);
ELEMENT(LeaderboardWidget);
ELEMENT(ClanLeaderboardWidget);

}  // namespace Korrund
