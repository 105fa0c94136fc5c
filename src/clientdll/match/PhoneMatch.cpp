#include "clientdll/match/PhoneMatch.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr std::int64_t LongestStall = 30'000;     // milliseconds
constexpr std::uint64_t WatcherIds = 1ull << 32;  // owner ids of spectators: beyond those of players and entities
constexpr float NearTheHero = 1;  // tolerance, because a walking hero is drawn a little behind his position

}  // namespace

PhoneMatch::PhoneMatch(Store& courses, const MatchRecord& record, std::optional<std::size_t> seat)
    : shared_(courses, record), seat_(seat), feed_(Match(), seat_) {}

// --- reports

void PhoneMatch::CatchUp(Time now) {
    last_ = now;
    shared_.Match().ReportTo(nullptr);
    shared_.RunTo(now);
}

void PhoneMatch::Show() {
    Hide();
    stage_ = Stage::Shown;
    hasOrders_ = false;
    shared_.Match().ReportTo(&feed_);
    TellWatchers();
}

void PhoneMatch::Hide() {
    if (std::exchange(stage_, Stage::Hidden) == Stage::Hidden) return;
    shared_.Match().ReportTo(nullptr);
    toldWatchers_.clear();
    feed_.HideInstance(Match().Game());
}

bool PhoneMatch::HasSlept(Time now) const {
    return stage_ == Stage::Running && now - last_ > LongestStall;
}

bool PhoneMatch::Run(Time now) {
    if (stage_ == Stage::Hidden || stage_ == Stage::Ended) return false;
    last_ = now;
    // In the frame of the state "match" the front end may still destroy an earlier match, and would lose the phase with
    // it.
    if (stage_ == Stage::Shown) {
        stage_ = Stage::Waiting;
        return false;
    }
    if (std::exchange(stage_, Stage::Running) == Stage::Waiting) TellPhase();
    TellWatchers();
    shared_.RunTo(now);
    if (seat_ && Match().Game().state == EMatchState::Combat && !std::exchange(hasOrders_, true))
        feed_.PlayerOrders(*Match().Sides()[*seat_].player);
    if (Match().GetOutcome()) stage_ = Stage::Ended;
    return stage_ == Stage::Ended;
}

void PhoneMatch::TellPhase() {
    const MatchGame& game = Match().Game();
    if (Match().GetOutcome() || game.state == EMatchState::Lobby) return;
    if (game.state == EMatchState::Combat) feed_.Notice("MatchCombatMode", EnumName(game.combatMode));
    feed_.Notice("MatchState", EnumName(game.state));
}

void PhoneMatch::TellWatchers() {
    std::erase_if(toldWatchers_, [this](std::uint64_t owner) {
        const bool hasLeft = !std::ranges::count(watchers_, owner, &MatchSpectatorData::owner);
        if (hasLeft) feed_.RemSpectator(WatcherIds + owner);
        return hasLeft;
    });
    for (const MatchSpectatorData& watcher : watchers_) {
        if (std::ranges::count(toldWatchers_, watcher.owner)) continue;
        toldWatchers_.push_back(watcher.owner);
        feed_.AddSpectator(WatcherIds + watcher.owner, watcher);
    }
}

void PhoneMatch::TellResult() {
    feed_.Notice("MatchState", EnumName(EMatchState::Result));
}

// --- orders of the player

bool PhoneMatch::Give(MatchOrder order) {
    if (!seat_ || !isConnected) return false;
    order.seat = static_cast<std::uint32_t>(*seat_);
    if (!Match().Allows(order, shared_.HandAhead(*seat_))) return false;
    shared_.Give(std::move(order));
    return true;
}

bool PhoneMatch::PlayCard(int slot, Vec2 place) {
    const std::optional<DeckCard> card = CardIn(slot);
    if (!card) return false;
    place = PlaceMeant(*StaticDataManager::GetEntityComponent<GCard>(card->id), Turn(place));
    return Give({.kind = OrderKind::Card, .id = card->id, .number = slot, .x = place.x, .y = place.y});
}

// A tapped card is sent to the hero's place. If it isn't allowed there, it goes to the nearest allowed place.
Vec2 PhoneMatch::PlaceMeant(const GCard& card, Vec2 place) const {
    const DeployZones& zones = Match().Zones();
    const std::uint32_t team = TeamOf(*seat_);
    const bool isAtHero = (Match().Sides()[*seat_].hero->pos - place).Length() <= NearTheHero;
    return isAtHero && !zones.Landing(card, team, place) ? zones.Nearest(card, team, place).value_or(place) : place;
}

bool PhoneMatch::MoveHero(Vec2 place) {
    place = Match().OnField(Turn(place));
    return Give({.kind = OrderKind::Move, .x = place.x, .y = place.y});
}

bool PhoneMatch::AttackWithHero(std::uint64_t objectId) {
    return Give({.kind = OrderKind::Attack, .id = objectId});
}

bool PhoneMatch::Say(std::string_view text, Time now) {
    if (!chatRate_.Allows(now.Seconds()) || !Give({.kind = OrderKind::Chat, .text = std::string(text)})) return false;
    chatRate_.Sent(now.Seconds());
    return true;
}

bool PhoneMatch::TellPartner(std::string_view text) {
    return Give({.kind = OrderKind::Team, .text = std::string(text)});
}

bool PhoneMatch::GiveUp() {
    return hasGivenUp_ = Give({.kind = OrderKind::GiveUp});
}

std::optional<DeckCard> PhoneMatch::CardIn(int slot) const {
    if (!seat_) return {};
    const DeckCard* card = shared_.HandAhead(*seat_).Card(slot);
    return card ? std::optional(*card) : std::nullopt;
}

bool PhoneMatch::GetSpawnGrid(int slot, std::span<std::uint8_t> cells, std::span<std::uint8_t> areas) const {
    const std::optional<DeckCard> held = CardIn(slot);
    if (!held) return false;
    const GCard& card = *StaticDataManager::GetEntityComponent<GCard>(held->id);
    Match().Zones().AllowedCells(card, TeamOf(*seat_), cells);
    Match().Zones().AllowedAreas(card, TeamOf(*seat_), areas);
    if (!feed_.IsTurned()) return true;
    const auto cellCount = static_cast<std::size_t>(Match().Grid().NumRows() * Match().Grid().NumCols());
    constexpr auto areasOfATeam = static_cast<std::size_t>(AreaType::TeamB0);
    if (cells.size() < cellCount || areas.size() < 2 * areasOfATeam) return false;
    std::ranges::reverse(cells.first(cellCount));
    std::ranges::swap_ranges(areas.first(areasOfATeam), areas.subspan(areasOfATeam, areasOfATeam));
    return true;
}

}  // namespace Korrund
