/*
 * Prepares what the interface shows of a player: name, flag, clan badge, medals, level, hero and
 * cards. PlayerPictures::Load fetches three asset maps into shared storage, and Of combines the
 * pictures found there with the player's match data. Maps that haven't arrived simply give no
 * pictures, so a display made too early has to be made again after loading. Hero data isn't filled
 * by Of; it is set separately through SetHero.
 */
#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"

#include <climits>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/SceneObject.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Match/model/MatchPlayerData.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void MatchPlayerDisplay::SetHero(EntityId heroCardId, EntityId skinId, std::uint32_t masteryLvl, bool showLevel) {
    // An unknown card clears the hero, so data from an earlier call doesn't remain.
    if (!StaticDataManager::GetEntityComponent<GItem>(heroCardId)) return heroData.reset();
    heroData = HeroData::Of(heroCardId, skinId);
    heroData->showLevel = showLevel;
    heroData->level = static_cast<int>(masteryLvl);
}

void MatchPlayerDisplay::ShowBadgeOn(ClanSymbol& logo) const {
    // A badge needs both its frame and its symbol; with just one of them the logo is hidden.
    const bool hasBadge = clanBadgeFrame && clanBadgeSymbol;
    logo.Object().SetActive(hasBadge);
    if (hasBadge) logo.SetSymbol(clanBadgeFrame, clanBadgeSymbol, clanBadgeConfiguration);
}

bool KnowsHeroMastery(ISession& session) {
    const auto players = session.playerManager();
    const MetaPlayerData* player = players ? players->GetPlayerData() : nullptr;
    // Goes by maxmedals and not by the current medals. Without a player manager or player data the
    // answer is false.
    return player && StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(player->maxmedals));
}

std::string BotCountry(std::string_view name) {
    constexpr int countries = 254;
    if (name == "Trainer") return "BR";
    // The country depends only on the name, so a bot keeps its flag wherever it is shown. A hash
    // of -300 gives 300 % 254 = 46. INT_MIN is handled apart because its absolute value doesn't
    // fit into an int.
    const int hash = GenerateNameHash(name);
    return std::string(EnumName(static_cast<Country>(hash == INT_MIN ? 0 : std::abs(hash) % countries)));
}

std::vector<ContentInstancier::Loading> PlayerPictures::Load() {
    const auto load = [this](std::string_view id, std::shared_ptr<const AssetMap> Maps::*kept) {
        // The callback shares ownership of the maps, so a load that ends after this object has
        // gone still writes to valid memory. The member pointer selects which map it fills.
        return ContentInstancier::GetAssetMap<AssetMap>(
            id, [maps = maps_, kept](std::shared_ptr<const AssetMap> map) { (*maps).*kept = std::move(map); });
    };
    return {load("flags", &Maps::flags), load("badge_frames", &Maps::frames), load("badge_symbols", &Maps::symbols)};
}

MatchPlayerDisplay PlayerPictures::Pictured(std::string_view country, std::string_view frameId,
                                            std::string_view symbolId, std::string_view colorId) const {
    const auto picture = [](const std::shared_ptr<const AssetMap>& map, std::string_view id) {
        // A map that isn't loaded, an empty id and an unknown id all lead to a null picture.
        const AssetMap::ItemConfig* item = map && !id.empty() ? map->GetItemConfig(id) : nullptr;
        return item ? item->Picture() : nullptr;
    };
    MatchPlayerDisplay shown;
    shown.countryFlag = picture(maps_->flags, country);
    shown.clanBadgeFrame = picture(maps_->frames, frameId);
    shown.clanBadgeSymbol = picture(maps_->symbols, symbolId);
    shown.clanBadgeConfiguration = ClanLogoConfiguration::FromString(colorId);
    return shown;
}

MatchPlayerDisplay PlayerPictures::Of(const MatchPlayerData& player) const {
    // Players with an aiId get a flag derived from their name in place of the stored country.
    MatchPlayerDisplay shown = Pictured(IsSet(player.aiId) ? BotCountry(player.GetName()) : player.country,
                                        player.clanBadgeFrameId, player.clanBadgeSymbolId, player.clanBadgeColorId);
    shown.name = player.GetName();
    shown.clanName = player.GetClanName();
    shown.medals = static_cast<int>(player.medals);
    // Levels count from 0 in the match data and from 1 on the screen.
    shown.playerLevel = static_cast<int>(player.level) + 1;
    // Skips the first entry, which is the hero's card, and leaves out unset ones. The pool must
    // hold at least one entry for begin() + 1 to be valid.
    std::copy_if(player.cardPool.begin() + 1, player.cardPool.end(), std::back_inserter(shown.cards), IsSet);
    return shown;
}

}  // namespace Korrund
