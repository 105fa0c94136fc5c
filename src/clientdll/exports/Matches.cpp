/*
 * Carries the front end's match calls to the connection and its current PhoneMatch: searching,
 * leaving, playing cards, chatting and reading data. Without a match, the calls that play, chat or
 * read return false. The readers of cards, entities and results fill the caller's struct only when
 * they return true, so after false it holds what it held before. The registrations at the end take
 * the callbacks for what happens in a match.
 */
#include "clientdll/match/Matches.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/PhoneMatch.h"

using namespace Korrund;

namespace {

// Null both when there is no match and when the match has no such entity, so callers need only one
// test.
const MatchEntity* FindEntity(std::uint64_t id) {
    const PhoneMatch* match = TheConnection().match.get();
    return match ? match->Match().Game().FindEntity(id) : nullptr;
}

// Free text is refused: without the mark it must equal one of the preset messages. With it, the
// rest must be the assetId of an emote that he owns; substr(1) takes the mark to be one character
// long.
bool MaySay(const Player& player, std::string_view text) {
    if (!text.starts_with(EmoteMark)) return std::ranges::count(PresetMessages, text);
    return std::ranges::any_of(player.document.emotes, [&](const EmoteData& owned) {
        const auto* emote = StaticDataManager::GetEntityComponent<GItem>(owned.id);
        return emote && emote->assetId == text.substr(1);
    });
}

}  // namespace

DllFlag PlayMatch() {
    return Guarded([] { return SearchMatch(TheConnection(), {EMatchType::Ranking}); });
}

// The state decides what quitting means. With a seat in a running match he gives up; outside a
// match and a search, a waiting request is taken back; otherwise, when he searches or only
// watches, the match is closed and he returns to the lobby.
DllFlag RequestQuitMatch() {
    return Guarded([] {
        Connection& connection = TheConnection();
        if (connection.State() == "match" && connection.match && connection.match->Seat())
            return connection.match->GiveUp();
        // The chain stops at the first request that could be taken back, so one call withdraws at
        // most one of them.
        if (connection.State() != "match" && connection.State() != "requestmatch")
            return connection.TakeBack(Requests::RequestEvent.name) ||
                   connection.TakeBack(Requests::Request2Vs2.name) ||
                   connection.TakeBack(Requests::RequestSpectate.name);
        // Tested before anything is closed, because the work scheduled below needs his id.
        if (!connection.Me()) return false;
        CloseMatch(connection);
        connection.EnterState("lobby");
        // The id is copied, so the scheduled work doesn't depend on the player object; the world
        // is only referenced and must still exist when the work runs.
        connection.After(
            0, [&world = connection.Servers(), me = connection.Me()->document.dbid] { EndSearch(world, me); });
        return true;
    });
}

DllFlag FinishMatchResult(std::uint32_t stateSwitch) {
    return Guarded([&] {
        Connection& connection = TheConnection();
        // A spectator's 0 closes the match but leaves the state at "matchresult", without a visit
        // to the lobby. A 1 leads to the lobby for everyone. A player with a seat who passes 0, or
        // anyone who passes another number, gets false and nothing changes.
        const bool goesOn = stateSwitch == 0 && connection.match && !connection.match->Seat();
        if (connection.State() != "matchresult" || (stateSwitch != 1 && !goesOn)) return false;
        CloseMatch(connection);
        if (!goesOn) connection.EnterState("lobby");
        return true;
    });
}

DllFlag MatchPlayCard(std::uint8_t slot, float px, float py) {
    return Guarded([&] { return TheConnection().match && TheConnection().match->PlayCard(slot, {px, py}); });
}

DllFlag MatchChatMsg(const char* text) {
    return Guarded([&] {
        Connection& connection = TheConnection();
        // The null test must come first, since MaySay makes a string_view of the text. The message
        // is then checked before the match gets it.
        return text && connection.match && connection.Me() && MaySay(*connection.Me(), text) &&
               connection.match->Say(text, connection.Servers().Now());
    });
}

DllFlag GetCardData(std::uint8_t slot, DllCardData* card) {
    return Guarded([&] {
        const PhoneMatch* match = TheConnection().match.get();
        // Without a match this is the same as an empty slot, so the test below covers both.
        const std::optional<DeckCard> held = match ? match->CardIn(slot) : std::nullopt;
        if (!held || !card) return false;
        *card = NativeCard(*held);
        return true;
    });
}

DllFlag GetMatchSpawnGridData(std::uint8_t slot, std::uint8_t* cells, std::int32_t cellCount, std::uint8_t* areas,
                              std::int32_t areaCount) {
    return Guarded([&] {
        const PhoneMatch* match = TheConnection().match.get();
        // Negative counts are refused before the casts, which would turn -1 into the largest
        // std::size_t and make the spans far longer than the caller's buffers.
        return match && cells && areas && cellCount >= 0 && areaCount >= 0 &&
               match->GetSpawnGrid(slot, {cells, static_cast<std::size_t>(cellCount)},
                                   {areas, static_cast<std::size_t>(areaCount)});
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
        // Entities without titan attributes give false, so the front end can ask with any id.
        if (!entity || !entity->titanAttr || !attributes) return false;
        const MatchTitanAttributes& titan = *entity->titanAttr;
        // The match exists here, because FindEntity found the entity in it. The goal is the one
        // value that goes through Turn; state and target are copied as they are.
        const Corvane::Vec2 goal = TheConnection().match->Turn({titan.targetPosX, titan.targetPosY});
        *attributes = {titan.state, titan.targetId, goal.x, goal.y};
        return true;
    });
}

DllFlag GetMatchResultData(DllMatchResultData* result) {
    return Guarded([&] {
        const PhoneMatch* match = TheConnection().match.get();
        // A match may be there without a result, so both are tested before the copy.
        if (!match || !match->result || !result) return false;
        *result = NativeResult(*match->result);
        return true;
    });
}

// --- callbacks of the front end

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
