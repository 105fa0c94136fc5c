/*
 * Declares the popup for a player's profile and the tile it repeats for heroes. Callers switch it
 * between a loading state and a full profile; the private methods then each take the slice of the
 * data they show, such as the player or the statistics. Widgets are public references named in
 * PARTS, while the hero cards are held privately.
 */
#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Tovrenn.Runtime/community/profile/DeckTiles.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/clans/ClanWidget.h"

namespace Korrund {

// One element of the popup's `heroes` rows. The portrait has a button of its own, so a press can
// be tied to one hero.
class ProfileHeroTile : public Component {
public:
    Ref<Button> button;
    Ref<HeroPortraitWidget> hero;
    PARTS(button, hero)
};

// A player's profile: name and clan, record, deck, favourite cards and heroes.
class PopupPlayerProfil : public AnimatorView {
public:
    static constexpr int LeastSeasonMedals = 6000;  // a best season with fewer medals isn't shown

    // Everything is off by default, so a caller names just what it wants to offer.
    struct Offers {
        bool edit = false, battleLog = false, spectate = false;
    };

    // Listeners get a reference; one that needs the card after the call should copy it.
    Signal<const PublicCard&> onHeroInfo;

    Ref<Button> battlelogBtn, xpBtn, spectateBtn, copyDeckButton, favoriteHeroBtn, editBtn, shareBtn, moreHeroesBtn;
    Ref<Label> playerId, deckEnergyCost, playerName, playerLevel, medalCount, winsCount, heroKills, winStreak,
        bestSeasonMedals, lastSeasonMedals, clanRole, heroCount, moreHeroes;
    Ref<Image> highestRankIcon, favoriteCard, bestSeasonIcon, lastSeasonIcon;
    Ref<CountryFlag> flag;
    Ref<Avatar> avatar;
    Ref<HeroPortraitWidget> favoriteHero;
    Ref<LimitedCollector> xpAmount;
    Ref<SceneObject> seasonGroup, violentMark, noFavoriteHero, loading, profilGroup;
    Ref<ClanWidget> clanWidget;
    Ref<DeckTiles> deck;
    Rows<ProfileHeroTile> heroes;
    Ref<SceneObject> playerInventoryGroup;  // the wallet; hidden unless it is the player's own profile
    // Names every Ref above and the Rows. A new part needs an entry here as well as its
    // declaration.
    PARTS(battlelogBtn, xpBtn, spectateBtn, copyDeckButton, favoriteHeroBtn, editBtn, shareBtn, moreHeroesBtn, playerId,
          deckEnergyCost, playerName, playerLevel, medalCount, winsCount, heroKills, winStreak, bestSeasonMedals,
          lastSeasonMedals, clanRole, heroCount, moreHeroes, highestRankIcon, favoriteCard, bestSeasonIcon,
          lastSeasonIcon, flag, avatar, favoriteHero, xpAmount, seasonGroup, violentMark, loading, profilGroup,
          clanWidget, deck, heroes, noFavoriteHero, playerInventoryGroup)

    void ShowLoading();
    void ShowProfile(const std::string& id, const PlayerProfilData& profile, const Offers& offers);
    void SetPlayerName(const std::string& name, bool warnsOfIt);
    void SetXp(int amount, int offset, int max);
    void ScrollToWallet();

protected:
    void OnCreated() override;

private:
    void ShowRecord(const PlayerProfilData& profile);
    void ShowDeck(const PlayerProfilData::PlayerData& player);
    void ShowFavorites(const PlayerProfilData::StatsData& stats);
    void ShowHeroes(bool all);

    // ShowHeroes takes a flag but no cards, so they are kept here between calls.
    std::vector<PublicCard> heroes_;  // sorted by level, the highest first
    Subscription more_;
};
VIEW(PopupPlayerProfil);

}  // namespace Korrund
