// Makes the larger native records of a match.

#include <algorithm>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayerData.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/NativeFeed.h"

namespace Korrund {
namespace {

// Fills a player's identity, for the start of the match and for its result.
template <class Native, class Data>
void Introduce(Native& native, const Data& player) {
    native.name = player.name.c_str();
    native.teamId = player.teamId;
    native.isHuman = player.isHuman;
    native.avatar = player.avatar.c_str();
    native.country = player.country.c_str();
    native.clanName = player.clanName.c_str();
    native.clanBadgeColor = player.clanBadgeColorId.c_str();
    native.clanBadgeFrame = player.clanBadgeFrameId.c_str();
    native.clanBadgeSymbol = player.clanBadgeSymbolId.c_str();
    native.isViolent = player.isViolent;
    native.clanIsViolent = player.isClanViolent;
    native.masteryLvl = player.masteryLvl;
    native.level = player.level;
    native.skinId = player.skinId;
}

}  // namespace

DllMatchPlayerData NativePlayer(const MatchPlayerData& player) {
    DllMatchPlayerData native{};
    Introduce(native, player);
    native.owner = player.owner;
    native.titanId = player.titanObjId;
    native.medals = player.medals;
    native.aiId = player.aiId;
    for (std::size_t i = 0; i < player.cardPool.size(); i++) native.cardPool[i] = player.cardPool[i];
    native.towerId = static_cast<std::uint32_t>(player.towerId);
    native.teamSlot = player.teamSlot;
    return native;
}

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
    if (!object) {
        const auto* area = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(effect);
        if (area) native.effectRadius = area->radii;
        return native;
    }
    native.lifeTime = object->maxLifeTime;
    native.colVolume = object->collVolume;
    if (const GMatchAura* aura = GetAura(*object)) {
        native.effectRadius = aura->useRange;
        native.effectMode = !aura->enemyTeam;
    } else if (const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(effect)) {
        native.effectRadius = skill->maxUseRange;  // the skill's range
    }
    return native;
}

DllMatchResultData NativeResult(const MatchResultData& result) {
    DllMatchResultData native{};
    for (const MatchResultData::Player& player : result.players) {
        if (native.numPlayers == std::size(native.players)) break;
        DllMatchResultPlayer& to = native.players[native.numPlayers++];
        Introduce(to, player);
        to.towers = static_cast<std::uint32_t>(player.towers);
        to.medals = player.medals;
        to.titanId = player.heroId;
        to.bonusMedals = player.bonusMedals;
        to.baseMedals = player.baseMedals;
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
