// What the front end asks for in a match, as records.

#include <algorithm>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/NativeFeed.h"

namespace Korrund {

DllMatchEntityAttributes NativeAttributes(const MatchEntity& entity) {
    const MatchEntityAttributes& attr = entity.attr;
    DllMatchEntityAttributes native{};
    native.maxhealth = attr.maxhealth;
    native.health = attr.health;
    native.damage = attr.damage;
    native.cooldown = attr.cooldown;
    native.speed = attr.speed;
    native.viewDist = attr.viewDist;
    native.minSkillRange = attr.minSkillRange;
    native.maxSkillRange = attr.maxSkillRange;
    native.targetable = attr.targetable;
    for (const MatchEntityBuff& buff : attr.buffs) {
        if (native.numBuffs == std::size(native.buffs)) break;
        native.buffs[native.numBuffs++] = {buff.assetId.c_str(), buff.startTime,   buff.endTime,
                                           buff.cooldownStart,   buff.cooldownEnd, buff.staticId};
    }
    return native;
}

DllMatchTitanAttributes NativeTitanAttributes(const MatchTitanAttributes& titan) {
    return {titan.state, titan.targetId, titan.targetPosX, titan.targetPosY};
}

DllCardData NativeCard(const DeckCard& held) {
    DllCardData native{};
    native.assetId = "";
    native.staticId = held.id;
    native.level = held.level;
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(held.id);
    if (!card) return native;
    native.assetId = card->assetId.c_str();
    native.commandPoints = static_cast<std::uint32_t>(card->commandPoints);
    native.rarity = static_cast<std::uint32_t>(card->rarity);
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj);
    const EntityId effect = object ? object->skillSlotMain : card->matchEffect;
    if (const auto* area = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(effect))
        native.effectRadius = area->radii;
    if (!object) return native;
    native.lifeTime = object->maxLifeTime;
    native.colVolume = object->collVolume;
    if (const GMatchAura* aura = GetAura(*object)) {
        native.effectRadius = aura->useRange;
        native.effectMode = !aura->enemyTeam;
    } else if (native.effectRadius <= 0) {
        native.effectRadius = object->viewDistance;
    }
    return native;
}

DllMatchResultData NativeResult(const MatchResultData& result) {
    DllMatchResultData native{};
    for (const MatchResultData::Player& player : result.players) {
        if (native.numPlayers == std::size(native.players)) break;
        DllMatchResultPlayer& to = native.players[native.numPlayers++];
        to.name = player.name.c_str();
        to.teamId = player.teamId;
        to.isHuman = player.isHuman;
        to.towers = static_cast<std::uint32_t>(player.towers);
        to.medals = player.medals;
        to.titanId = player.heroId;
        to.bonusMedals = player.bonusMedals;
        to.baseMedals = player.baseMedals;
        to.avatar = player.avatar.c_str();
        to.country = player.country.c_str();
        to.clanName = player.clanName.c_str();
        to.clanBadgeColor = player.clanBadgeColorId.c_str();
        to.clanBadgeFrame = player.clanBadgeFrameId.c_str();
        to.clanBadgeSymbol = player.clanBadgeSymbolId.c_str();
        to.isViolent = player.isViolent;
        to.clanIsViolent = player.isClanViolent;
        to.skinId = player.skinId;
        to.masteryLvl = player.masteryLvl;
        to.level = player.level;
        for (std::size_t i = 0; i < player.cards.size(); i++)
            to.cards[i] = {player.cards[i].staticId, player.cards[i].level, player.cards[i].count};
    }
    for (const MatchResultData::Reward& reward : result.rewards) {
        if (native.numRewards == std::size(native.rewards)) break;
        native.rewards[native.numRewards++] = {reward.assetId.c_str(), reward.staticId, reward.amount};
    }
    native.winnerTeamId = result.winnerTeamId;
    native.time = result.time;
    native.koWin = result.koWin;
    native.matchId = result.matchId;
    native.matchType = result.matchType.c_str();
    native.optInKi = result.optInKi;
    native.masteryXp = result.masteryXp;
    native.masteryXpBoost = result.masteryXpBoost;
    native.eventId = result.eventId;
    native.eventGuid = result.eventGuid.c_str();
    native.flawlessWin = result.flawlessWin;
    return native;
}

}  // namespace Korrund
