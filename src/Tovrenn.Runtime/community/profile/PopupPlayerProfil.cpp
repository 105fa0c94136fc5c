/*
 * Draws a player's profile from the data handed to it and makes no requests itself. ShowLoading
 * hides the content until ShowProfile fills it; both can run again on the same view when another
 * player is chosen, so ShowProfile sets visible and hidden parts alike. SetXp, ScrollToWallet and
 * the warning beside the name are separate steps for the player's own profile and come after
 * ShowProfile. The sorted heroes are kept in heroes_, so that a tap can expand the row without new
 * data.
 */
#include "Tovrenn.Runtime/community/profile/PopupPlayerProfil.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Text/FromTheLeft.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Runtime/community/profile/SampleProfile.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.Runtime/web3/inventory/Screens.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

PART(ProfileHeroTile);

namespace {

// The image is disabled when there is no picture, so the one of an earlier player doesn't remain
// visible.
void ShowPictureIfAny(Image& image, SpritePtr picture) {
    image.SetEnabled(picture != nullptr);
    image.SetSprite(std::move(picture));
}

// An id without league data ends as a null picture, which hides the emblem.
void ShowLeague(Image& emblem, EntityId leagueId) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    ShowPictureIfAny(emblem, league ? Pictures::Find("league/" + league->sceneAssetId) : nullptr);
}

void ShowSeason(Label& label, Image& emblem, int medals) {
    label.SetText(Format("{0:N0}", medals));
    ShowLeague(emblem, StaticDataManager::GetLeagueForMedals(medals));
}

HeroData AtLevel(EntityId heroId, int level) {
    HeroData hero = HeroData::Of(heroId);
    hero.showLevel = true, hero.level = level;
    return hero;
}

}  // namespace

void PopupPlayerProfil::OnCreated() {
    more_ = moreHeroesBtn->onClick.Connect([this] { ShowHeroes(true); });
}

void PopupPlayerProfil::ShowLoading() {
    loading->SetActive(true);
    for (SceneObject* hidden : {profilGroup.Get(), &battlelogBtn->Object(), &shareBtn->Object()})
        hidden->SetActive(false);
    // The player's name isn't known yet, so its label carries a general title until ShowProfile
    // replaces it.
    playerName->SetText(Localisation::GetLocaleText("gui", "row_menu_profile"));
}

void PopupPlayerProfil::ShowProfile(const std::string& id, const PlayerProfilData& profile, const Offers& offers) {
    const PlayerProfilData::PlayerData& player = profile.player;
    loading->SetActive(false);
    profilGroup->SetActive(true);
    shareBtn->Object().SetActive(true);
    editBtn->Object().SetActive(offers.edit);
    xpBtn->Object().SetActive(player.isPlayer);
    battlelogBtn->Object().SetActive(offers.battleLog);
    spectateBtn->Object().SetActive(offers.spectate);

    playerId->SetPlainText(id);
    // The warning is off for everyone here; the caller turns it on with a second call for the own
    // profile.
    SetPlayerName(player.Name(), false);
    // Levels are stored from 0 and shown from 1: a stored 0 reads as 1.
    playerLevel->SetText(Format("{0:N0}", player.level + 1));
    avatar->SetID(player.Avatar());
    flag->SetCountry(player.country);
    clanWidget->Object().SetActive(player.IsInClan());
    clanRole->Object().SetActive(player.IsInClan());
    // The clan and the membership are dereferenced, so both may be read just for a player in a
    // clan.
    if (player.IsInClan()) {
        clanWidget->SetData(*player.clan);
        clanRole->SetText(Localisation::GetLocaleText("enum", player.clanmember->RoleLocId()));
    }
    ShowRecord(profile);
    ShowDeck(player);
    ShowFavorites(profile.stats);
    heroes_ = player.heroes;
    // Highest level first; the sort is stable, so heroes of equal level keep the order in which
    // they came.
    std::ranges::stable_sort(heroes_, std::greater(), &PublicCard::level);
    ShowHeroes(false);
}

void PopupPlayerProfil::SetPlayerName(const std::string& name, bool warnsOfIt) {
    // The name is escaped before the colour tag is added: markup typed into a name shows as plain
    // text, while the tag added here still works.
    std::string text = EscapeMarkup(name);
    if (warnsOfIt) text += " <color=red>" + Localisation::GetLocaleText("gui", "violent_flag") + "</color>";
    playerName->SetText(text);
    violentMark->SetActive(warnsOfIt);
}

void PopupPlayerProfil::SetXp(int amount, int offset, int max) {
    xpAmount->SetLimit(max);
    xpAmount->SetOffset(offset);
    xpAmount->ShowValue(amount);
}

void PopupPlayerProfil::ScrollToWallet() {
    auto& sheet = *profilGroup->Get<ScrollArea>();
    // The layout is rebuilt at once, because the position is relative to the content's height,
    // which is outdated after the wallet was added.
    Layout::Rebuild(*sheet.content);
    sheet.SetNormalizedPosition({0, 0});
}

void PopupPlayerProfil::ShowRecord(const PlayerProfilData& profile) {
    const PlayerProfilData::StatsData& stats = profile.stats;
    medalCount->SetText(Format("{0:N0}", profile.player.medals));
    ShowLeague(*highestRankIcon, profile.player.maxleagueid);
    // Below the least number of medals the whole season group is hidden and its labels are left
    // unfilled. The best season decides, so a weak last season is still shown beside a good best
    // one.
    seasonGroup->SetActive(stats.medal_count_max >= LeastSeasonMedals);
    if (seasonGroup->IsActiveSelf()) {
        ShowSeason(*bestSeasonMedals, *bestSeasonIcon, stats.medal_count_max);
        ShowSeason(*lastSeasonMedals, *lastSeasonIcon, stats.medal_count_last);
    }
    winsCount->SetText(Format("{0:N0}", stats.match_won));
    heroKills->SetText(Format("{0:N0}", stats.match_won_3star));
    winStreak->SetText(Format("{0}({1})", stats.match_won_row_max, stats.match_won_row));
}

void PopupPlayerProfil::ShowDeck(const PlayerProfilData::PlayerData& player) {
    // The hero is the first card of the deck; an empty deck asks for hero 0 instead of reading a
    // first element that isn't there.
    deck->Show(player.cards, HeroData::Of(player.cards.empty() ? 0 : player.cards[0].entity), true);
    deckEnergyCost->SetText(Format("{0:N1}", DeckEnergy(player.cards)));
}

void PopupPlayerProfil::ShowFavorites(const PlayerProfilData::StatsData& stats) {
    const EntityId card = FavoriteOf(stats.cards);
    ShowPictureIfAny(*favoriteCard, IsSet(card) ? CardRenderer::GetCard(card) : nullptr);
    const HeroData hero = HeroData::Of(FavoriteOf(stats.heroes));
    // The button and the placeholder are exact opposites, decided by whether the hero has a
    // picture.
    favoriteHeroBtn->Object().SetActive(hero.sprite != nullptr);
    noFavoriteHero->SetActive(hero.sprite == nullptr);
    favoriteHero->SetHeroData(hero);
}

// If there are too many heroes, the last place shows the number of the others. A tap on it shows all heroes in a
// scrolling row.
void PopupPlayerProfil::ShowHeroes(bool all) {
    constexpr std::size_t places = 4;
    // Four heroes fill the four places and the button stays hidden. With six, three are shown and
    // the button reads +3, which is why one place is given up. With `all` the count is the full
    // size and the button disappears.
    const std::size_t shown = all || heroes_.size() <= places ? heroes_.size() : places - 1;
    heroCount->SetText(Format("{0:N0}", heroes_.size()));
    moreHeroesBtn->Object().SetActive(shown < heroes_.size());
    moreHeroes->SetText(FromTheLeft(Format("+{0}", heroes_.size() - shown)));
    heroes.Show(std::span(heroes_).first(shown),
                [this](ProfileHeroTile& tile, const PublicCard& hero, Subscriptions& whileShown) {
                    tile.hero->SetHeroData(AtLevel(hero.entity, hero.level));
                    // The hero is copied into the handler, since heroes_ is replaced when another
                    // profile is shown.
                    whileShown += tile.button->onClick.Connect([this, hero] { onHeroInfo(hero); });
                });
}

// The sample follows the order of a real own profile: ShowProfile first, then the XP bar and the
// wallet.
FAKE_PRESENTER(PopupPlayerProfil, [](PopupPlayerProfil& view) {
    view.ShowProfile("7c1f0a94d2b6e835", SampleProfile(), {.edit = true, .battleLog = true});
    view.SetXp(6200, 0, 10000);
    ProfileWallet::ShowSample(*view.playerInventoryGroup);
})

}  // namespace Korrund
