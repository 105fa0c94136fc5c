#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "clientdll/match/DeployZones.h"
#include "clientdll/match/Hand.h"
#include "clientdll/match/MatchOrder.h"
#include "clientdll/match/MatchRecord.h"

namespace Korrund {

class MatchBot;
struct GEvent;

// Receives all events of the rules, and changes of the match's phase.
class IOnlineMatchFeed : public IMatchFeed {
public:
    // `type` is "MatchState" or "MatchCombatMode", `param` the name of the new one.
    virtual void Notice(std::string_view type, std::string_view param) = 0;
    virtual void HandChanged(const MatchPlayer& player) = 0;
    virtual void Message(const MatchPlayer& from, std::string_view text) = 0;
    virtual void TeamMessage(const MatchPlayer& to, std::string_view text) = 0;
    // The player's partner, a bot, is about to play the card in that slot; -1: it has played it.
    virtual void Aim(const MatchPlayer& to, int slot, WorldGrid::Cell cell) = 0;
};

// One match on the servers: its phases, which cards may be played where, and who wins. The behaviour of units is in the
// rules. It depends on its record and its orders only, so every phone computes the same match. Times are seconds.
class OnlineMatch {
public:
    static constexpr int TicksPerSecond = 24;
    static constexpr double Countdown = 7;
    static constexpr double EventCountdown = 11;  // longer, because the intro shows the event's rules
    static constexpr double Normal = 90;
    static constexpr double Boost = 90;           // remaining seconds from which on energy comes twice as fast
    static constexpr double Overtime = 60;        // the lamps burn down meanwhile
    static constexpr double ActionInterval = 8;   // seconds between two spontaneous actions of an event
    static constexpr float QuickThinking = 0.7f;  // Contestant::thinkTime of the best bots
    static constexpr std::uint32_t Draw = MatchResultData::Draw;

    struct Outcome {
        std::uint32_t winner = Draw;  // the winning team
        bool isKo = false;            // won by the fall of the other team's last hero
        double time = 0;              // duration of the fight
    };
    struct Side {  // one seat
        Hand hand;
        std::shared_ptr<MatchPlayer> player;
        Vec2 home;
        MatchEntity* hero = nullptr;
        Vec2 post;                      // where the hero was sent last, or got to in his attack
        std::optional<Vec2> returnsTo;  // set while he drives a foe out of his own half: where he stood before
        std::uint32_t sentAt = 0;       // set while he fights those in his way: the foe whom he was sent at
        double blockedFor = 0;          // how long he has got no nearer to that foe
        std::int32_t heroHealth = 0;    // when it was last looked at
        double recoversAt = 0;          // the time at which the hero gets health back next
        std::vector<MatchEntity*> towers;
        std::array<std::uint32_t, 9> played{};  // how often each card of the deck was played
        std::unique_ptr<MatchBot> bot;

        int Standing() const;  // how many of his hero and his towers are left
        bool IsAtHome(Vec2 place) const { return place.y * home.y > 0; }  // in his own half
    };

    explicit OnlineMatch(MatchRecord record);
    ~OnlineMatch();

    // Reports the present state and all further events to the feed. Null ends that.
    void ReportTo(IOnlineMatchFeed* feed);

    // True when the rules allow the order now, for a player with that hand.
    bool Allows(const MatchOrder& order, const Hand& hand) const;
    void Give(MatchOrder order);  // carried out in the next tick, if it is allowed then
    void Step();                  // computes one tick; does nothing once there is an outcome

    const MatchRecord& Record() const { return record_; }  // the record at the time of construction
    std::uint32_t Tick() const { return tick_; }           // number of the last computed tick
    double TimeLeft() const { return timeLeft_; }          // remaining seconds of the phase
    const std::optional<Outcome>& GetOutcome() const { return outcome_; }
    const std::vector<Side>& Sides() const { return sides_; }
    // includes fallen towers
    const std::vector<MatchEntity*>& Towers(std::uint32_t team) const { return towers_[team]; }
    bool HasTowers(std::uint32_t team) const;
    int Stars() const { return 2 + static_cast<int>(sides_.size() / 2); }  // number of towers and heroes of a team
    int Standing(std::uint32_t team) const;                                // how many of them are left
    const MatchGame& Game() const { return game_; }
    const WorldGrid& Grid() const { return *grid_; }
    const DeployZones& Zones() const { return zones_; }
    Vec2 OnField(Vec2 place) const { return grid_->Hold({}, place); }  // brings a place outside the field to its edge
    std::uint64_t Hash() const;  // a digest of the state, equal on every phone after the same tick

    // The match's random numbers, for bots.
    std::mt19937& Random() { return rules_.random; }
    bool HasPersonAsPartner(std::size_t seat) const;
    void ShowAim(std::size_t seat, const MatchOrder* card);  // shows the card to that player; null ends that

private:
    struct Guard {
        MatchEntity* tower;
        AreaType opens;
    };
    struct EnergySource {
        MatchEntity* entity;
        double next;
    };

    void AddPlayer(std::size_t seat);
    void AddHero(std::size_t seat);
    void AddTowers();

    void Advance();
    void Enter(EMatchState state);
    void Enter(EMatchCombatState mode);
    void GainEnergy();
    void RunEventActions();
    void LeadToHeroes(std::uint32_t team);
    void KeepPost(Side& side);
    void FightThrough(Side& side);
    void Recover(Side& side);
    void WriteTick();
    void OpenAreas();
    void Judge();
    void BurnLamps();
    void End(std::uint32_t winner, bool isKo);

    void CarryOut(const MatchOrder& order);
    void PlayCard(const MatchOrder& order);
    void Say(const MatchOrder& order);
    void Arrange(const MatchOrder& order);
    void SetHealth(MatchEntity& entity, std::int32_t health);

    const Side* PartnerOf(std::size_t seat) const { return sides_.size() > 2 ? &sides_[seat ^ 2] : nullptr; }
    // the team's first hero that is left; null when all have fallen
    MatchEntity* StandingHero(std::uint32_t team) const;
    double Now() const { return rules_.tickData.mainTime; }

    const MatchRecord record_;
    const GEvent* const event_;  // null outside of events
    const MatchMap map_;
    const std::shared_ptr<WorldGrid> grid_;
    IOnlineMatchFeed* feed_ = nullptr;
    MatchGame game_;
    FakeMatch rules_;
    DeployZones zones_;
    std::vector<Side> sides_;
    std::array<std::vector<MatchEntity*>, 2> towers_;
    std::vector<Guard> guards_;
    std::vector<EnergySource> energySources_;
    Subscription spawns_;
    std::vector<MatchOrder> orders_;  // for the next tick
    std::uint32_t tick_ = 0;
    double timeLeft_;
    double nextBurn_ = 0;  // remaining overtime at which the towers burn next
    double combatStart_ = 0;
    int actionRounds_ = 0;
    std::vector<Vec2> actionPlaces_;  // places for team 0; team 1 gets the opposite ones
    std::optional<Outcome> outcome_;
};

}  // namespace Korrund
