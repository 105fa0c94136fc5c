#pragma once

#include <optional>

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

namespace Korrund {

class ClanSymbol;
class ISession;
struct MatchPlayerData;

// A player's data as the screens of a match show it.
struct MatchPlayerDisplay {
    std::string name, clanName;
    SpritePtr countryFlag;
    int medals = 0;
    int rewardedMedals = 0, bonusMedals = 0;  // only set for a result
    int playerLevel = 0;                      // counted from 1
    std::optional<HeroData> heroData;
    SpritePtr clanBadgeFrame, clanBadgeSymbol;
    ClanLogoConfiguration clanBadgeConfiguration;
    std::vector<EntityId> cards;  // without the hero

    void SetHero(EntityId heroCardId, EntityId skinId, std::uint32_t masteryLvl,
                 bool showLevel);              // unknown: no picture
    void ShowBadgeOn(ClanSymbol& logo) const;  // hides the badge unless both of its pictures are loaded
};

// Heroes' mastery levels are only shown to players who have unlocked mastery.
bool KnowsHeroMastery(ISession& session);

// A country derived from the bot's name, so that the bot has the same flag on every screen and in every match.
std::string BotCountry(std::string_view name);

// The asset maps with the players' pictures. Each presenter has its own object, and must add the operations from Load()
// as dependencies.
class PlayerPictures {
public:
    std::vector<ContentInstancier::Loading> Load();

    // Returns a record with the pictures for these ids. Empty or unknown ids have no picture.
    MatchPlayerDisplay Pictured(std::string_view country, std::string_view frameId, std::string_view symbolId,
                                std::string_view colorId) const;
    MatchPlayerDisplay Of(const MatchPlayerData& player) const;  // everything except the hero

private:
    struct Maps {
        std::shared_ptr<const AssetMap> flags, frames, symbols;
    };
    std::shared_ptr<Maps> maps_ = std::make_shared<Maps>();  // shared: a load may end after this object is destroyed
};

}  // namespace Korrund
