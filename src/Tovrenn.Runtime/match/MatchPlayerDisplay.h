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

// A player as the screens of a match show him.
struct MatchPlayerDisplay {
    std::string name, clanName;
    Corvane::SpritePtr countryFlag;
    int medals = 0;
    int rewardedMedals = 0, bonusMedals = 0;  // of a result
    int playerLevel = 0;                      // from 1
    std::optional<HeroData> heroData;
    Corvane::SpritePtr clanBadgeFrame, clanBadgeSymbol;
    ClanLogoConfiguration clanBadgeConfiguration;
    std::vector<EntityId> cards;  // without the hero

    void SetHero(EntityId heroCardId, EntityId skinId, std::uint32_t masteryLvl, bool showLevel);  // none if unknown
    void ShowBadgeOn(ClanSymbol& logo) const;  // it is hidden unless both pictures are there
};

// Heroes' levels are shown to who has reached hero mastery himself.
bool KnowsHeroMastery(ISession& session);

// A bot's name decides where it comes from, so it has the same flag on every screen and in every match.
std::string BotCountry(std::string_view name);

// The tables that the pictures of players come from. A presenter keeps one, and depends on what Load() answers.
class PlayerPictures {
public:
    std::vector<ContentInstancier::Loading> Load();

    // A record with the pictures of these ids; none for one that is empty or unknown.
    MatchPlayerDisplay Pictured(std::string_view country, std::string_view frameId, std::string_view symbolId,
                                std::string_view colorId) const;
    MatchPlayerDisplay Of(const MatchPlayerData& player) const;  // all but the hero

private:
    struct Maps {
        std::shared_ptr<const AssetMap> flags, frames, symbols;
    };
    std::shared_ptr<Maps> maps_ = std::make_shared<Maps>();  // shared with loads that end late
};

}  // namespace Korrund
