#pragma once

#include <optional>
#include <string_view>

#include "Tovrenn.Match/model/MatchChat.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "clientdll/match/NativeFeed.h"
#include "clientdll/match/SharedMatch.h"

namespace Korrund {

// The match that this phone plays or watches. It reports events only inside Show, Run, TellResult and Hide.
class PhoneMatch {
public:
    PhoneMatch(Store& courses, const MatchRecord& record, std::optional<std::size_t> seat);

    void CatchUp(Time now);  // computes without reporting; call Show afterwards
    void Show();             // reports the present state, which replaces what was shown before
    bool Run(Time now);      // computes and reports up to now; returns true once, when the match has ended
    void TellResult();
    void Hide();
    void SetOnline(std::size_t seat, bool isOnline) { feed_.SetOnline(seat, isOnline); }
    void SetWatchers(std::vector<MatchSpectatorData> watchers) { watchers_ = std::move(watchers); }
    // true after such a long pause that the present state should be shown anew instead of every tick
    bool HasSlept(Time now) const;

    // Orders of the player; they return false when they aren't allowed. Places are in his view.
    bool PlayCard(int slot, Vec2 place);
    bool MoveHero(Vec2 place);
    bool AttackWithHero(std::uint64_t objectId);
    bool Say(std::string_view text, Time now);
    bool TellPartner(std::string_view text);
    bool GiveUp();
    bool HasGivenUp() const { return hasGivenUp_; }
    void Arrange(MatchOrder order) { shared_.Give(std::move(order)); }  // a developer's order

    std::optional<DeckCard> CardIn(int slot) const;  // slot Hand::Slots is the next card
    bool GetSpawnGrid(int slot, std::span<std::uint8_t> cells, std::span<std::uint8_t> areas) const;
    Vec2 Turn(Vec2 place) const { return feed_.Turn(place); }

    const std::optional<std::size_t>& Seat() const { return seat_; }  // empty for a spectator
    const OnlineMatch& Match() const { return shared_.Match(); }
    std::uint64_t Id() const { return Match().Record().instance.matchId; }

    std::optional<MatchResultData> result;  // set when the match is settled
    bool isConnected = true;                // while it is false, orders are refused

private:
    bool Give(MatchOrder order);
    Vec2 PlaceMeant(const GCard& card, Vec2 place) const;
    void TellPhase();
    void TellWatchers();

    SharedMatch shared_;
    const std::optional<std::size_t> seat_;
    std::vector<MatchSpectatorData> watchers_;
    std::vector<std::uint64_t> toldWatchers_;  // owner ids of the spectators that were reported
    NativeFeed feed_;
    ChatRate chatRate_;
    Time last_;
    enum class Stage { Hidden, Shown, Waiting, Running, Ended } stage_ = Stage::Hidden;
    bool hasOrders_ = false, hasGivenUp_ = false;
};

}  // namespace Korrund
