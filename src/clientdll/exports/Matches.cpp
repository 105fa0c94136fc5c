#include "clientdll/match/Matches.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"
#include "clientdll/match/PhoneMatch.h"

using namespace Korrund;

namespace {

// The match that this phone plays; null when it plays none, or only watches.
OnlineMatch* Played() {
    PhoneMatch* match = TheConnection().match.get();
    return match && !match->IsWatched() ? &match->Match() : nullptr;
}

const MatchEntity* FindEntity(std::uint64_t id) {
    PhoneMatch* match = TheConnection().match.get();
    return match ? match->Match().Game().FindEntity(id) : nullptr;
}

}  // namespace

DllFlag PlayMatch() {
    return Guarded([] { return RequestRankedMatch(TheConnection()); });
}

DllFlag RequestQuitMatch() {
    return Guarded([] {
        Connection& connection = TheConnection();
        if (connection.State() == "match" && Played()) {
            if (Played()->GetOutcome()) return false;
            Played()->GiveUp(0);
            return true;
        }
        if (connection.State() != "match" && connection.State() != "requestmatch") return false;
        CloseMatch(connection);
        connection.EnterState("lobby");
        return true;
    });
}

DllFlag FinishMatchResult(std::uint32_t stateSwitch) {
    return Guarded([&] {
        Connection& connection = TheConnection();
        const bool goesOn = stateSwitch == 0 && connection.match && connection.match->IsWatched();
        if (connection.State() != "matchresult" || (stateSwitch != 1 && !goesOn)) return false;
        CloseMatch(connection);
        if (!goesOn) connection.EnterState("lobby");
        return true;
    });
}

DllFlag MatchPlayCard(std::uint8_t slot, float px, float py) {
    return Guarded([&] { return Played() && Played()->PlayCard(0, slot, {px, py}); });
}

DllFlag MatchChatMsg(const char* text) {
    return Guarded([&] {
        if (!text || !*text || !Played() || Played()->GetOutcome()) return false;
        Played()->Say(0, text);
        return true;
    });
}

DllFlag GetCardData(std::uint8_t slot, DllCardData* card) {
    return Guarded([&] {
        const DeckCard* held = Played() ? Played()->Sides()[0].hand.Card(slot) : nullptr;
        if (!held || !card) return false;
        *card = NativeCard(*held);
        return true;
    });
}

DllFlag GetMatchSpawnGridData(std::uint8_t slot, std::uint8_t* cells, std::int32_t cellCount, std::uint8_t* areas,
                              std::int32_t areaCount) {
    return Guarded([&] {
        const DeckCard* held = Played() ? Played()->Sides()[0].hand.Card(slot) : nullptr;
        const auto* card = held ? StaticDataManager::GetEntityComponent<GCard>(held->id) : nullptr;
        if (!card || !cells || !areas || cellCount < 0 || areaCount < 0) return false;
        const DeployZones& zones = Played()->Zones();
        zones.AllowedCells(*card, 0, {cells, static_cast<std::size_t>(cellCount)});
        zones.AllowedAreas(*card, 0, {areas, static_cast<std::size_t>(areaCount)});
        return true;
    });
}

DllFlag GetMatchEntityAttr(std::uint64_t id, DllMatchEntityAttributes* attributes) {
    return Guarded([&] {
        const MatchEntity* entity = FindEntity(id);
        if (!entity || !attributes) return false;
        *attributes = NativeAttributes(*entity);
        return true;
    });
}

DllFlag GetMatchTitanAttr(std::uint64_t id, DllMatchTitanAttributes* attributes) {
    return Guarded([&] {
        const MatchEntity* entity = FindEntity(id);
        if (!entity || !entity->titanAttr || !attributes) return false;
        *attributes = NativeTitanAttributes(*entity->titanAttr);
        return true;
    });
}

DllFlag GetMatchResultData(DllMatchResultData* result) {
    return Guarded([&] {
        const PhoneMatch* match = TheConnection().match.get();
        if (!match || !match->result || !result) return false;
        *result = NativeResult(*match->result);
        return true;
    });
}

// --- what the front end hears

REGISTER(SetMatchCallbackFunction, DllMatchCallback, match.notice)
REGISTER(SetMatchLogicTickFunction, DllMatchLogicTickCallback, match.logicTick)
REGISTER(SetMatchAddPlayerFunction, DllMatchAddPlayerCallback, match.addPlayer)
REGISTER(SetMatchRemPlayerFunction, DllMatchObjectCallback, match.remPlayer)
REGISTER(SetMatchAddSpectatorFunction, DllMatchAddSpectatorCallback, match.addSpectator)
REGISTER(SetMatchRemSpectatorFunction, DllMatchObjectCallback, match.remSpectator)
REGISTER(SetMatchPlayerOrdersFunction, DllMatchPlayerOrdersCallback, match.playerOrders)
REGISTER(SetMatchShowInstanceFunction, DllMatchShowInstanceCallback, match.showInstance)
REGISTER(SetMatchHideInstanceFunction, DllMatchObjectCallback, match.hideInstance)
REGISTER(SetMatchShowDeploymentFunction, DllMatchShowDeploymentCallback, match.showDeployment)
REGISTER(SetMatchHideDeploymentFunction, DllMatchObjectCallback, match.hideDeployment)
REGISTER(SetMatchShowEntityFunction, DllMatchShowEntityCallback, match.showEntity)
REGISTER(SetMatchTransformEntityFunction, DllMatchTransformEntityCallback, match.transformEntity)
REGISTER(SetMatchHideEntityFunction, DllMatchObjectCallback, match.hideEntity)
REGISTER(SetMatchDeathEntityFunction, DllMatchDeathEntityCallback, match.deathEntity)
REGISTER(SetMatchTargetEntityFunction, DllMatchTargetEntityCallback, match.targetEntity)
REGISTER(SetMatchUseSkillEntityFunction, DllMatchSkillCallback, match.useSkillEntity)
REGISTER(SetMatchEndSkillEntityFunction, DllMatchEndSkillEntityCallback, match.endSkillEntity)
REGISTER(SetMatchResultSkillEntityFunction, DllMatchResultSkillEntityCallback, match.resultSkillEntity)
REGISTER(SetMatchChainSkillEntityFunction, DllMatchSkillCallback, match.chainSkillEntity)
REGISTER(SetMatchImpactAreaSkillFunction, DllMatchImpactAreaSkillCallback, match.impactAreaSkill)
REGISTER(SetMatchAttrUpdateEntityFunction, DllMatchAttrUpdateEntityCallback, match.attrUpdateEntity)
REGISTER(SetMatchReciveChatMsgFunction, DllMatchReciveChatMsgCallback, match.chatMessage)
REGISTER(SetMatchCardPlayedFunction, DllMatchCardPlayedCallback, match.cardPlayed)
