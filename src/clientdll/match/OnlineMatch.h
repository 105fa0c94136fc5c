#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "clientdll/match/Contestant.h"
#include "clientdll/match/DeployZones.h"
#include "clientdll/match/Hand.h"

namespace Korrund {

class MatchBot;

// Hears all that the rules report, and how the match itself goes on: "MatchState", "MatchCombatMode" with the name of
// the new one, "MatchPlayer" with "CardDeckUpdate".
class IOnlineMatchFeed : public IMatchFeed {
public:
    virtual void Notice(std::string_view type, std::string_view param) = 0;
    virtual void Message(const MatchPlayer& from, std::string_view text) = 0;
};

// One match as the servers run it: its phases, who may play which card where, and who has won. What units do is up to
// the rules. Times are seconds.
class OnlineMatch {
public:
    static constexpr double Countdown = 7;
    static constexpr double Normal = 90;
    static constexpr double Boost = 90;     // energy comes twice as fast from here on
    static constexpr double Overtime = 60;  // the lamps burn down meanwhile
    static constexpr std::uint32_t Draw = 255;
    static constexpr int Stars = 3;  // what each side can lose: two towers and the hero

    struct Outcome {
        std::uint32_t winner = Draw;  // a team
        bool isKo = false;            // by the hero's fall
        double time = 0;              // that it was fought
    };

    // Two contestants, the first of team 0.
    OnlineMatch(MatchInstanceData instance, std::vector<Contestant> contestants, std::uint32_t seed,
                IOnlineMatchFeed& feed);
    ~OnlineMatch();

    void Open();  // tells who and what is there
    void Step();  // one tick; nothing any more once there is an outcome
    const std::optional<Outcome>& GetOutcome() const { return outcome_; }

    // What a player asks for. It happens with the next tick; false when he may not.
    bool PlayCard(std::size_t side, int slot, Corvane::Vec2 place);
    bool MoveHero(std::size_t side, Corvane::Vec2 place);
    bool AttackWithHero(std::size_t side, std::uint64_t objectId);
    void GiveUp(std::size_t side);
    void Say(std::size_t side, std::string_view text);

    struct Side {
        Contestant contestant;
        Hand hand;
        std::shared_ptr<MatchPlayer> player;
        MatchEntity* hero = nullptr;
        std::vector<MatchEntity*> towers;
        std::array<std::uint32_t, 9> played{};  // how often each card of the deck was
        std::unique_ptr<MatchBot> bot;
    };
    const std::array<Side, 2>& Sides() const { return sides_; }
    int Standing(std::size_t side) const;  // of the stars that it can lose
    MatchGame& Game() { return game_; }
    const DeployZones& Zones() const { return zones_; }
    std::mt19937& Random() { return rules_.random; }
    double TimeLeft() const { return timeLeft_; }  // of the phase

private:
    struct Guard {
        MatchEntity* tower;
        AreaType opens;
    };
    struct EnergySource {
        MatchEntity* entity;
        double next;
    };

    void AddHero(std::size_t side);
    void AddTowers();
    void Advance();
    void Enter(EMatchState state);
    void Enter(EMatchCombatState mode);
    void GainEnergy();
    void LeadToHero(std::size_t side);
    void WriteTick();
    void OpenAreas();
    void Judge();
    void BurnLamps();
    void End(std::uint32_t winner, bool isKo);
    double Now() const { return rules_.tickData.mainTime; }

    const MatchMap map_;
    const std::shared_ptr<WorldGrid> grid_;
    IOnlineMatchFeed& feed_;
    MatchGame game_;
    FakeMatch rules_;
    DeployZones zones_;
    std::array<Side, 2> sides_;
    std::vector<Guard> guards_;
    std::vector<EnergySource> energySources_;
    Corvane::Subscription spawns_;
    std::vector<std::function<void()>> asked_;
    double timeLeft_ = Countdown;
    double nextBurn_ = 0;  // when so much of overtime is left
    double combatStart_ = 0;
    std::optional<Outcome> outcome_;
};

}  // namespace Korrund
