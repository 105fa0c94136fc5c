/*
 * Keeps the state of the match in one static BridgeState and gives the rest of the game access to
 * it: getters read the latest tick, signals announce events, and orders go out to the library or
 * as requests. Event handlers such as OnHeroMove first record their arguments and then announce
 * the event, so a replay can send it through the same handlers. Orders for the hero reach these
 * handlers only after a positive verdict. The component itself only decides, when it is destroyed,
 * whether the phase still belongs to its match.
 */
#include "Tovrenn.Match/scene/MatchManager.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/BridgeState.h"
#include "Tovrenn.Match/scene/MatchRecording.h"
#include "base/Base64.h"

namespace Korrund {

namespace {

// An optional, so that Reset can rebuild the whole state in place. That also replaces the signals,
// and listeners have to subscribe again.
std::optional<BridgeState> bridge(std::in_place);

}  // namespace

BridgeState& Bridge() {
    return *bridge;
}

// Null also when there is no match, so callers need a single check.
MatchEntity* FindEntity(std::uint64_t id) {
    MatchGame* game = MatchGame::Instance();
    return game ? game->FindEntity(id) : nullptr;
}

// --- how the match stands

EMatchState MatchManager::MatchState() {
    return Bridge().state;
}
EMatchCombatState MatchManager::MatchMode() {
    return Bridge().mode;
}
// Refers to the live state; copy the result to keep it beyond the next change.
const std::optional<MatchResultData>& MatchManager::MatchResult() {
    return Bridge().result;
}
bool MatchManager::HasTicked() {
    return Bridge().hasTicked;
}
// Holds the value of the latest tick; ForgetPhase leaves it as it is.
double MatchManager::FrameTime() {
    return Bridge().tick.mainTime;
}
double MatchManager::MatchTimer() {
    return Bridge().tick.matchTime;
}
float MatchManager::CommandPoints() {
    return Bridge().tick.commandPoints;
}
bool MatchManager::IsReplaying() {
    return Bridge().isReplaying;
}
void MatchManager::SetIsReplaying(bool replaying) {
    Bridge().isReplaying = replaying;
}

// Reads the hand from the library on first use. The dereference relies on ReadCards filling
// state.cards through SetCardsData.
const MatchManager::Hand& MatchManager::CardsData() {
    BridgeState& state = Bridge();
    if (!state.cards) ReadCards();
    return *state.cards;
}

void MatchManager::ReadCards() {
    Hand cards;
    // A slot for which the library returns 0 stays empty. The hand then takes the same way as a
    // reported one, through SetCardsData.
    for (std::size_t slot = 0; slot < cards.size(); slot++) {
        DllCardData native{};
        if (NATIVE(GetCardData)(static_cast<std::uint8_t>(slot), &native)) cards[slot].emplace(native);
    }
    SetCardsData(cards);
}

float MatchManager::BottomPlayerCommandPoints() {
    const MatchTickData& tick = Bridge().tick;
    return tick.numMembersA ? tick.membersA[0].commandPoints : 0;
}
float MatchManager::TopPlayerCommandPoints() {
    const MatchTickData& tick = Bridge().tick;
    return tick.numMembersB ? tick.membersB[0].commandPoints : 0;
}

namespace {

// The pointer leads into the current tick, which later ticks overwrite, so the callers copy what
// they need at once. The reported count is capped at the array's size.
const MatchTickMember* FindTeammate(std::uint64_t owner) {
    const MatchTickData& tick = Bridge().tick;
    for (std::size_t i = 0; i < std::min<std::size_t>(tick.numMembersA, tick.membersA.size()); i++)
        if (tick.membersA[i].owner == owner) return &tick.membersA[i];
    return nullptr;
}

}  // namespace

std::vector<EntityId> MatchManager::TeammateCards(std::uint64_t owner) {
    const MatchTickMember* member = FindTeammate(owner);
    return member ? std::vector<EntityId>(member->cards.begin(), member->cards.end()) : std::vector<EntityId>();
}

float MatchManager::TeammateCommandPoints(std::uint64_t owner) {
    const MatchTickMember* member = FindTeammate(owner);
    return member ? member->commandPoints : 0;
}

void MatchManager::GetTeamCommandPoints(std::uint32_t teamId, std::span<float> cmdPoints,
                                        std::span<const std::uint64_t> owners) {
    const MatchTickData& tick = Bridge().tick;
    for (const MatchTickMember& member : teamId == 0 ? tick.membersA : tick.membersB) {
        const auto place = static_cast<std::size_t>(std::ranges::find(owners, member.owner) - owners.begin());
        // With owners {7, 9}, the energy of member 9 goes to cmdPoints[1]. An owner that isn't
        // listed yields place == owners.size() and fails this test; entries without a match keep
        // their old value.
        if (place < std::min(owners.size(), cmdPoints.size())) cmdPoints[place] = member.commandPoints;
    }
}

// --- messages

void MatchManager::OnMatchReciveChatMsg(std::uint64_t id, const std::string& text) {
    // Recorded before the lookup, so the message is in the recording even if its player isn't
    // found now.
    MatchRecording::Record<OnMatchReciveChatMsg>(id, text);
    MatchGame* game = MatchGame::Instance();
    if (MatchPlayer* player = game ? game->FindPlayerByCtrlId(id) : nullptr) Bridge().onMessage(*player, text);
}

bool MatchManager::RecordAndSendMessage(const std::string& text) {
    const MatchGame* game = MatchGame::Instance();
    // The library is asked last, after the checks for a match and a human player. Only a message
    // that it accepts is shown and recorded, by the same handler as received ones.
    if (!game || !game->HumanPlayer() || !NATIVE(MatchChatMsg)(text.c_str())) return false;
    OnMatchReciveChatMsg(game->HumanPlayer()->ctrlId, text);
    return true;
}

// The push contains the text either as JSON or as it is.
void MatchManager::OnTeamMessage(const std::string& text) {
    MatchRecording::Record<OnTeamMessage>(text);
    std::string_view message = text;
    // The size check keeps a lone quote from counting as both ends. Base64 contains no quotes, so
    // nothing of the content is lost.
    if (message.size() >= 2 && message.starts_with('"') && message.ends_with('"'))
        message = message.substr(1, message.size() - 2);
    // Text that can't be decoded is dropped without notice.
    if (const auto bytes = DecodeBase64(message)) Bridge().onTeamMessage(*bytes);
}

namespace {

const RPCAttribute teamMessage(Pushes::TeamMsg.name, MatchManager::OnTeamMessage);

}  // namespace

// Counterpart of OnTeamMessage: the request carries text, so the bytes travel as Base64.
void MatchManager::ForwardToTeam(std::span<const std::uint8_t> bytes) {
    Send(Requests::TeamRPC, {.msg = EncodeBase64(bytes)});
}

// --- orders for the hero

namespace {

// Sends an order during a fight only; `accepted` is called when the hero starts to follow it.
void SendOrder(const MatchRPCBody& order, std::function<void()> accepted) {
    // Outside a fight the order vanishes silently; the caller learns nothing of it.
    if (Bridge().state != EMatchState::Combat) return;
    Bridge().orders += Send(Requests::MatchRPC, order, [accepted = std::move(accepted)](const Verdict& verdict) {
        if (verdict) accepted();
    });
}

MatchRPCBody MoveOrder(float x, float z) {
    return {MatchRPCBody::Move, x, z, {}};
}

}  // namespace

void MatchManager::HeroMove(Vec3 point) {
    SendOrder(MoveOrder(point.x, point.z), [point] { OnHeroMove(point.x, point.z); });
}

// Sends the place where the entity stands now, not its id, so the order doesn't follow it. The
// entity's pos.y is the z of the ground. The callback keeps only the id, as the entity may be gone
// when the verdict arrives.
void MatchManager::HeroMove(const MatchEntity& entity) {
    SendOrder(MoveOrder(entity.pos.x, entity.pos.y), [id = entity.ctrlId] { OnHeroMoveTarget(id); });
}

// The request needs objectId, while the screen and the recording know the entity by ctrlId; the
// two must not be swapped.
void MatchManager::HeroAttack(const MatchEntity& entity) {
    SendOrder({MatchRPCBody::Attack, {}, {}, entity.data.objectId}, [id = entity.ctrlId] { OnHeroAttack(id); });
}

void MatchManager::OnHeroMove(float x, float z) {
    MatchRecording::Record<OnHeroMove>(x, z);
    // Orders carry no height, so listeners get y = 0.
    Bridge().onHeroOrderMove({x, 0, z});
}

void MatchManager::OnHeroMoveTarget(std::uint64_t id) {
    MatchRecording::Record<OnHeroMoveTarget>(id);
    if (MatchEntity* entity = FindEntity(id)) Bridge().onHeroOrderMoveTarget(*entity);
}

void MatchManager::OnHeroAttack(std::uint64_t id) {
    MatchRecording::Record<OnHeroAttack>(id);
    if (MatchEntity* entity = FindEntity(id)) Bridge().onHeroOrderAttack(*entity);
}

// --- cards

bool MatchManager::MatchPlayCard(int slot, Vec2 place) {
    // The slot is narrowed to 8 bits: -1 would reach the library as 255, so pass valid slots only.
    return NATIVE(MatchPlayCard)(static_cast<std::uint8_t>(slot), place.x, place.y) != 0;
}

bool MatchManager::GetMatchSpawnGridData(int slot, std::span<std::uint8_t> cells, std::span<std::uint8_t> areas) {
    return NATIVE(GetMatchSpawnGridData)(static_cast<std::uint8_t>(slot), cells.data(),
                                         static_cast<std::int32_t>(cells.size()), areas.data(),
                                         static_cast<std::int32_t>(areas.size())) != 0;
}

void MatchManager::RecordPlaceCard(int slot, float x, float y) {
    MatchRecording::Record<RecordPlaceCard>(slot, x, y);
    // In live play the call is only recorded, since the player's own drag is already visible; a
    // replay has no drag and needs the signal.
    if (Bridge().isReplaying) Bridge().onPlaceCard(slot, {x, y});
}

void MatchManager::RecordStopPlacingCard(int slot) {
    MatchRecording::Record<RecordStopPlacingCard>(slot);
    if (Bridge().isReplaying) Bridge().onHideCard(slot);
}

bool MatchManager::RequestQuitMatch() {
    return NATIVE(RequestQuitMatch)() != 0;
}

bool MatchManager::FinishMatchResult(std::uint32_t stateSwitch) {
    return NATIVE(FinishMatchResult)(stateSwitch) != 0;
}

// --- what is told

Signal<EMatchState>& MatchManager::onStateChanged() {
    return Bridge().onStateChanged;
}
Signal<EMatchCombatState>& MatchManager::onMatchModeChanged() {
    return Bridge().onMatchModeChanged;
}
Signal<>& MatchManager::onTick() {
    return Bridge().onTick;
}
Signal<>& MatchManager::onCardDeckUpdate() {
    return Bridge().onCardDeckUpdate;
}
Signal<MatchEntity&>& MatchManager::onHideEntity() {
    return Bridge().onHideEntity;
}
Signal<std::uint32_t, MatchEntity&>& MatchManager::onDamage() {
    return Bridge().onDamage;
}
Signal<Vec3, float>& MatchManager::onAreaDamage() {
    return Bridge().onAreaDamage;
}
Signal<MatchPlayer&, const std::string&>& MatchManager::onMessage() {
    return Bridge().onMessage;
}
Signal<std::uint64_t, EntityId, Vec2>& MatchManager::onCardPlayed() {
    return Bridge().onCardPlayed;
}
Signal<int, Vec2>& MatchManager::onPlaceCard() {
    return Bridge().onPlaceCard;
}
Signal<int>& MatchManager::onHideCard() {
    return Bridge().onHideCard;
}
Signal<const std::vector<std::uint8_t>&>& MatchManager::onTeamMessage() {
    return Bridge().onTeamMessage;
}
Signal<Vec3>& MatchManager::onHeroOrderMove() {
    return Bridge().onHeroOrderMove;
}
Signal<MatchEntity&>& MatchManager::onHeroOrderMoveTarget() {
    return Bridge().onHeroOrderMoveTarget;
}
Signal<MatchEntity&>& MatchManager::onHeroOrderAttack() {
    return Bridge().onHeroOrderAttack;
}

// --- the end

void MatchManager::Created() {
    // Remembers which match this component belongs to, for the comparison in Destroyed.
    match_ = Bridge().matches;
}

// Called at the end of a frame in which the next match may have begun, whose state must stay.
void MatchManager::Destroyed() {
    // For match 3, a last report for match 3 resets the phase; if match 4 has already reported its
    // state, 4 <= 3 fails and that state survives.
    if (Bridge().stateOf <= match_) ForgetPhase();
}

// Result, cards, replay flag and signals stay, unlike in Reset.
void ForgetPhase() {
    BridgeState& state = Bridge();
    state.state = EMatchState::Lobby;
    state.mode = EMatchCombatState::Normal;
    state.hasTicked = false;
    // MatchTimer() returns this until a new tick is stored.
    state.tick.matchTime = 10;
}

void MatchManager::Reset() {
    RecorderManager::Reset();
    MatchGame::FreeInstance();
    // Comes last, so the old state still exists while the recorder and the game are torn down. The
    // match counters start again at 0.
    bridge.emplace();
}

}  // namespace Korrund
