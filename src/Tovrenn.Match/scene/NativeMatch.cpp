// Converts the library's reports of a match into records.

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/ValuePacker.h"
#include "Tovrenn.Match/scene/BridgeState.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Receives the reports that need work before MatchManager can record them: the library's structs
// become records, and what a report lacks is read from the library. A replay calls MatchManager
// directly and never passes through here, so whatever is decided or looked up in these functions
// has to be part of the arguments they pass on.
struct NativeMatch {
    static void OnTick(const DllMatchTickData& tick) {
        BridgeState& state = Bridge();
        // The flag is cleared before the cards are read, so an update reported meanwhile is kept
        // for the next tick. Reading first also means the cards are in place when the listeners of
        // this tick run.
        if (std::exchange(state.shouldUpdateCards, false)) MatchManager::ReadCards();
        // Starts as a copy of the last kept tick, because Write goes on from the values in it, the
        // clock among them.
        MatchTickData next = state.tick;
        if (!state.hasTicked) next.mainTime = tick.mainTime;  // the clock of the previous match can't serve as a start
        next.Write(tick);
        MatchManager::OnMatchLogicTick(next);
    }

    static void OnAddPlayer(std::uint64_t id, const DllMatchPlayerData& player) {
        MatchManager::OnMatchAddPlayer(id, MatchPlayerData(player));
    }
    static void OnAddSpectator(std::uint64_t id, const DllMatchSpectatorData& spectator) {
        MatchManager::OnMatchAddSpectator(id, MatchSpectatorData(spectator));
    }
    // unused: nothing here depends on player orders
    static void OnPlayerOrders(std::uint64_t, const DllMatchPlayerOrders&) {}
    // The order matters. Abandon hides the replayed match through OnMatchHideInstance, which frees
    // the instance and ends the recording; done after the new match is shown, it would do both to
    // that one.
    static void OnShowInstance(std::uint64_t id, const DllMatchInstanceData& instance) {
        Replay::Abandon();  // a duel may begin while a replay is shown
        // Another match, or this one before the phone slept, may still be recorded: there is one recording at a time.
        RecorderManager::WaitForDisk();
        MatchManager::OnMatchShowInstance(id, MatchInstanceData(instance));
    }
    static void OnShowDeployment(std::uint64_t id, const DllMatchDeploymentData& deployment, float px, float py) {
        MatchManager::OnMatchShowDeployment(id, MatchDeploymentData(deployment), px, py);
    }

    static void OnShowEntity(std::uint64_t id, const DllMatchEntityData& entity, float px, float py, float dx,
                             float dy) {
        constexpr EntityId SkinnedTower = 528;
        // A copy of our own, because the asset may be replaced below before the record is made.
        MatchEntityData data(entity);
        DllMatchEntityAttributes attributes{};
        // The report comes without attributes, so they are fetched by id and passed along; a
        // replay has no library to ask for them.
        NATIVE(GetMatchEntityAttr)(id, &attributes);
        std::optional<MatchTitanAttributes> titan;
        if (const MatchGame* game = MatchGame::Instance()) {
            const MatchPlayer* human = game->HumanPlayer();
            // Titan values are read for the human player's own hero only. It is recognised by its
            // object id, since the entity is not in the game before OnMatchShowEntity below.
            if (human && human->data.titanObjId == data.objectId) titan = ReadTitan(id);
            const MatchPlayer* owner = game->FindPlayerByOwnerId(data.playerId);
            // The skin is worked out here and written into the record, so a replay shows the same
            // tower without looking at the owner's items. If the owner, the item or its data is
            // missing, the library's asset stays.
            if (data.staticId == SkinnedTower && owner && IsSet(owner->data.towerId))
                if (const auto* skin = StaticDataManager::GetEntityComponent<GItem>(owner->data.towerId))
                    data.assetId = skin->assetId;
        }
        MatchManager::OnMatchShowEntity(id, data, MatchEntityAttributes(attributes), titan, px, py, dx, dy);
    }

    // Ignores moves that are too small to be seen.
    static void OnTransformEntity(std::uint64_t id, float px, float py, float dx, float dy) {
        const MatchEntity* entity = FindEntity(id);
        // An unknown entity's move is dropped before it is recorded, unlike in the handlers that
        // record first and look up afterwards.
        if (!entity) return;
        const std::uint32_t packed = ValuePacker::PackTransform(px, py, dx, dy);
        // Comparing packed values makes one step of the packing the smallest move that counts, and
        // keeps the rest out of the file. The comparison is with the transform last applied, not
        // last reported, so a slow drift gets through as soon as it adds up to a step.
        if (packed != entity->PackedTransform()) MatchManager::OnMatchSignificantTransformEntity(id, packed);
    }

    static void OnUseSkill(std::uint64_t id, std::uint64_t target, std::uint8_t slot, const DllMatchSkillData& skill) {
        MatchManager::OnMatchUseSkillEntity(id, target, slot, MatchSkillData(skill));
    }
    static void OnEndSkill(std::uint64_t id, std::uint8_t slot, const DllMatchSkillEndData& end) {
        MatchManager::OnMatchEndSkillEntity(id, slot, MatchSkillEndData(end));
    }
    static void OnResultSkill(std::uint64_t id, std::uint8_t slot, const DllMatchSkillResultData& result) {
        MatchManager::OnMatchResultSkillEntity(id, slot, MatchSkillResultData(result));
    }
    static void OnChainSkill(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                             const DllMatchSkillData& skill) {
        MatchManager::OnMatchChainSkillEntity(id, target, slot, MatchSkillData(skill));
    }
    static void OnImpactArea(float px, float py, float radii, const DllMatchSkillResultData& result) {
        MatchManager::OnMatchImpactAreaSkill(px, py, radii, MatchSkillResultData(result));
    }

    static void OnAttrUpdate(std::uint64_t id, const DllMatchEntityAttributes& attributes) {
        const MatchGame* game = MatchGame::Instance();
        const MatchEntity* hero = game ? game->HumanTitan() : nullptr;
        // By now the hero is in the game and can be compared by its control id. For other entities
        // nullopt is passed, which leaves their titan values alone.
        MatchManager::OnMatchAttrUpdateEntity(id, MatchEntityAttributes(attributes),
                                              hero && hero->ctrlId == id ? ReadTitan(id) : std::nullopt);
    }

    // The second coordinate is not passed on.
    static void OnCardPlayed(std::uint64_t owner, std::uint64_t card, float px, float, double) {
        // Goes straight to the bridge's signal without a record, so a replay doesn't repeat it. A
        // card played at 4 and 9 arrives as {4, 0}.
        Bridge().onCardPlayed(owner, card, {px, 0});
    }

    // Returns nothing if the library has no titan values for the id; OnMatchAttrUpdateEntity then
    // keeps the earlier ones instead of overwriting them with zeros.
    static std::optional<MatchTitanAttributes> ReadTitan(std::uint64_t id) {
        DllMatchTitanAttributes titan{};
        if (!NATIVE(GetMatchTitanAttr)(id, &titan)) return {};
        return MatchTitanAttributes(titan);
    }
};

// Reports whose parameters can be recorded as they are go to MatchManager directly, and those with
// the library's structs go through NativeMatch. The handler is a template argument of
// NativeCallback, so it has to be a static function known at compile time. If a handler's
// parameters change, its record changes with them, and old files no longer fit; put new work into
// NativeMatch instead.
void MatchManager::SetupDll() {
    NATIVE(SetMatchCallbackFunction)(NativeCallback<&MatchManager::OnMatchCallback>);
    NATIVE(SetMatchLogicTickFunction)(NativeCallback<&NativeMatch::OnTick>);
    NATIVE(SetMatchAddPlayerFunction)(NativeCallback<&NativeMatch::OnAddPlayer>);
    NATIVE(SetMatchRemPlayerFunction)(NativeCallback<&MatchManager::OnMatchRemPlayer>);
    NATIVE(SetMatchAddSpectatorFunction)(NativeCallback<&NativeMatch::OnAddSpectator>);
    NATIVE(SetMatchRemSpectatorFunction)(NativeCallback<&MatchManager::OnMatchRemSpectator>);
    NATIVE(SetMatchPlayerOrdersFunction)(NativeCallback<&NativeMatch::OnPlayerOrders>);
    NATIVE(SetMatchShowInstanceFunction)(NativeCallback<&NativeMatch::OnShowInstance>);
    NATIVE(SetMatchHideInstanceFunction)(NativeCallback<&MatchManager::OnMatchHideInstance>);
    NATIVE(SetMatchShowDeploymentFunction)(NativeCallback<&NativeMatch::OnShowDeployment>);
    NATIVE(SetMatchHideDeploymentFunction)(NativeCallback<&MatchManager::OnMatchHideDeployment>);
    NATIVE(SetMatchShowEntityFunction)(NativeCallback<&NativeMatch::OnShowEntity>);
    NATIVE(SetMatchTransformEntityFunction)(NativeCallback<&NativeMatch::OnTransformEntity>);
    NATIVE(SetMatchHideEntityFunction)(NativeCallback<&MatchManager::OnMatchHideEntity>);
    NATIVE(SetMatchDeathEntityFunction)(NativeCallback<&MatchManager::OnMatchDeathEntity>);
    NATIVE(SetMatchTargetEntityFunction)(NativeCallback<&MatchManager::OnMatchTargetEntity>);
    NATIVE(SetMatchUseSkillEntityFunction)(NativeCallback<&NativeMatch::OnUseSkill>);
    NATIVE(SetMatchEndSkillEntityFunction)(NativeCallback<&NativeMatch::OnEndSkill>);
    NATIVE(SetMatchResultSkillEntityFunction)(NativeCallback<&NativeMatch::OnResultSkill>);
    NATIVE(SetMatchChainSkillEntityFunction)(NativeCallback<&NativeMatch::OnChainSkill>);
    NATIVE(SetMatchImpactAreaSkillFunction)(NativeCallback<&NativeMatch::OnImpactArea>);
    NATIVE(SetMatchAttrUpdateEntityFunction)(NativeCallback<&NativeMatch::OnAttrUpdate>);
    NATIVE(SetMatchReciveChatMsgFunction)(NativeCallback<&MatchManager::OnMatchReciveChatMsg>);
    NATIVE(SetMatchCardPlayedFunction)(NativeCallback<&NativeMatch::OnCardPlayed>);
}

}  // namespace Korrund
