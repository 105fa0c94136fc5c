/*
 * Fills the rows of the league list from UILeagueData. An ordinary league shows its cards, heroes
 * and maps, and taps on cards and heroes leave through one signal. A season league stacks its
 * divisions upwards at a fixed spacing, and the same height formula places the player's marker and
 * the progress bar. SeasonWidget needs SetLeague before SetPlayerData, since the second compares
 * the player with the league stored by the first and colours rows that the first created.
 */
#include "Tovrenn.Runtime/seasons/leagues/LeagueWidgets.h"

#include "Engine/Layout/LayoutElement.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float divisionSpacing = 140;
constexpr Color reachedColor{1, 0.89f, 0.49f, 1}, unreachedColor{1, 1, 1, 1};

}  // namespace

ELEMENT(ArenaTile);
ELEMENT(LeagueWidget);
ELEMENT(DivisionWidget);
ELEMENT(SeasonWidget);

void ArenaTile::SetMap(const std::string& assetId) {
    arenaName->SetId("gui", assetId + "_name");
    // The row can be given another map, so the picture of the former one is removed before the
    // next is loaded.
    if (picture_) picture_->Destroy();
    loading_ = ContentInstancier::GetArenaImage(assetId, [this](SceneObject* picture) {
        // Stored even when null, so that picture_ no longer refers to the destroyed picture if
        // loading fails.
        picture_ = picture;
        if (!picture) return;
        picture->SetParent(frame.Get());
        picture->Place().SetLocalPosition({});
        picture->Place().SetLocalScale({1, 1, 1});
    });
    loading_->Run();
}

void LeagueWidget::SetLeague(const UILeagueData& data) {
    // Tutorial leagues show no medal count.
    medalGroup->SetActive(!data.isTutorial);
    medalCount->SetText(Format("{0:N0}+", data.medals));
    leagueName->SetId("item", data.emblem.nameId);
    leagueIcon->SetSprite(data.emblem.icon);
    cardParent->SetActive(!data.cards.empty());
    heroParent->SetActive(!data.heroes.empty());
    mapParent->SetActive(!data.maps.empty());
    // Shared by cards and heroes: both report their id through onCardClicked. The tile's object
    // must carry a Button, which is used without a check.
    const auto onTap = [this](const Component& tile, EntityId id) {
        return tile.Object().Get<Button>()->onClick.Connect([this, id] { onCardClicked(id); });
    };
    cards.Show(data.cards, [&](CardView& card, EntityId id, Subscriptions& whileShown) {
        card.DisplayCard(id);
        whileShown += onTap(card, id);
    });
    heroes.Show(data.heroes, [&](HeroPortraitWidget& portrait, const auto& hero, Subscriptions& whileShown) {
        portrait.SetHeroData(HeroData::Of(hero.id));
        whileShown += onTap(portrait, hero.id);
    });
    maps.Show(data.maps, [](ArenaTile& tile, const std::string& map) { tile.SetMap(map); });
}

void DivisionWidget::SetDivision(const UILeagueData::UIDivision& division) {
    // The stored value is one below the first count of the division, so 2999 is shown as 3,000.
    medals->SetText(Format("{0:N0}", division.medals + 1));
    divisionImage->SetSprite(division.icon);
    stateSelector->SetState(division.icon ? "icon" : "noIcon");
    SetReached(false);
}

void DivisionWidget::SetReached(bool isReached) {
    medals->SetColor(isReached ? reachedColor : unreachedColor);
}

// Centre of a division row above the bottom of the list: 70 for division 0, 210 for division 1.
// Fractions lie between rows, so 1.5 gives 280.
float SeasonWidget::HeightOf(float division) const {
    return divisionSpacing * (division + 0.5f);
}

void SeasonWidget::SetLeague(const UILeagueData& data) {
    // Kept for SetPlayerData, which needs the id and the divisions.
    leagueData_ = data;
    leagueName->SetId("item", data.emblem.nameId);
    leagueIcon->SetSprite(data.emblem.icon);
    float count = 0;
    divisions.Show(data.divisions, [&](DivisionWidget& row, const UILeagueData::UIDivision& division) {
        row.SetDivision(division);
        Transform& place = row.Object().Place();
        place.SetAnchoredPosition({place.AnchoredPosition().x, HeightOf(count++)});
    });
    auto& room = *divisionList->Get<LayoutElement>();
    // After the loop `count` is the number of rows; four divisions ask for a height of 560.
    room.preferred.y = divisionSpacing * count;
    room.Refresh();
    countdownGroup->SetActive(false);
    // Starts without the player's parts; SetPlayerData turns them on if this is his league.
    ShowStanding(false);
}

// Also resets the chest name and the colour of each division, so nothing remains of an earlier
// standing when the row is filled again.
void SeasonWidget::ShowStanding(bool isOwnLeague) {
    for (SceneObject* part :
         {&endSeasonReset->Object(), &chestLeague->Object(), progressBar.Get(), playerMedalsTx.Get()})
        part->SetActive(isOwnLeague);
    chestName->SetId("item", "chest11_name");
    for (std::size_t index = 0; index < divisions.Count(); index++) divisions.At(index).SetReached(false);
}

// Example with divisions at 2999, 3299, 3599 and 3999 and a player with 3700 medals: the search
// stops at index 2, so three rows are coloured. The marker is at HeightOf(2.5) = 420, and the bar
// is 420 - 70 = 350 long.
void SeasonWidget::SetPlayerData(const UILeaguePlayerData& player) {
    seasonPassSelector->SetState(player.hasSeasonPass ? "active" : "inactive");
    countdownGroup->SetActive(player.seasonEnd > PluginManager::ServerTime());
    seasonEndCountdown->SetEta(player.seasonEnd);
    const std::vector<UILeagueData::UIDivision>& all = leagueData_.divisions;
    ShowStanding(player.leagueId == leagueData_.id);
    if (player.leagueId != leagueData_.id || all.empty()) return;

    // Searches from the top for the highest division whose value is below the player's medals.
    // Exactly 3299 medals don't reach a division stored as 3299; 3300 do. Index 0 is the floor,
    // even with fewer medals.
    std::size_t active = all.size() - 1;
    while (active > 0 && all[active].medals >= player.currentMedals) active--;
    for (std::size_t index = 0; index <= active; index++) divisions.At(index).SetReached(true);
    const std::string chest = GetRewardAssetId(all[active].rewardId);
    // Without an asset id for the reward, the name set by ShowStanding remains and the line below
    // it says that there is no chest.
    if (!chest.empty()) chestName->SetId("item", chest + "_name");
    chest.empty() ? chestLeague->SetId("gui", "season_widget_nochest")
                  : chestLeague->SetId("item", all[active].rewardLocId);
    endSeasonReset->SetIdWithArgs("gui", "season_end_reset", {std::int64_t{player.resetMedals}});
    playerMedalsText->SetText(Format("{0:N0}", player.currentMedals));

    // The marker is halfway to the next division; in the highest division it is at the end of the bar.
    const float height = HeightOf(static_cast<float>(active) + (active + 1 < all.size() ? 0.5f : 0));
    playerMedalsTx->Place().SetAnchoredPosition({playerMedalsTx->Place().AnchoredPosition().x, height});
    // The bar begins at the centre of the lowest division, not at the bottom of the list, so that
    // offset is subtracted.
    progressBar->Place().SetSizeDelta({progressBar->Place().SizeDelta().x, height - HeightOf(0)});
}

}  // namespace Korrund
