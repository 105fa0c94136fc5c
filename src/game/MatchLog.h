#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchStates.h"
#include "base/Signal.h"

namespace Korrund {

struct MatchResultData;

// The turning points of a match.
struct MatchTurns {
    struct Loss {
        std::uint32_t team;
        double time;  // seconds since the start of the fight
    };
    bool hasOvertime = false;
    std::optional<Loss> firstLamp;
    std::optional<double> lastStand;      // seconds for which the hero who fell was in danger
    std::optional<bool> isLeftHurtFirst;  // of the towers, as a spectator sees them
    int inLanes[2] = {};                  // number of fighters in each half of the field, summed over all seconds
};

// Follows the match on the screen: prints its events with the match's time, and computes a digest of everything that
// the front end is told.
class MatchLog : public IMatchFeed {
public:
    MatchLog(MatchGame& match, bool prints);
    ~MatchLog() override;

    void End(const MatchResultData& result);
    const std::vector<std::string>& Stuck() const { return stuck_; }  // units that stood still although they could walk
    const MatchTurns& Turns() const { return turns_; }

    void ShowEntity(const MatchEntity&) override;
    void HideEntity(const MatchEntity&) override;
    void DeathEntity(const MatchEntity&, double time) override;
    void TransformEntity(const MatchEntity&) override;
    void TargetEntity(const MatchEntity&, int slot, double time) override;
    void UpdateAttributes(const MatchEntity&) override;
    void UseSkill(const MatchEntity&, int slot, const MatchSkillData&) override;
    void EndSkill(const MatchEntity&, int slot, const MatchSkillEndData&) override;

private:
    void CountFighters();
    void CheckPause(const MatchEntity& entity);
    void Print(const std::string& line) const;
    template <class... Numbers>
    void Note(Numbers... numbers);

    MatchGame& match_;
    bool prints_;
    std::uint64_t hash_ = 14695981039346656037u;
    Subscriptions subscriptions_;
    std::unordered_map<std::uint64_t, double> lastDeeds_;  // time of each unit's last movement or attack
    std::unordered_map<std::uint64_t, double> inDanger_;   // since when each hero has been in danger
    std::vector<std::string> stuck_;
    MatchTurns turns_;
    double fightStart_ = 0;
    int countedSeconds_ = 0;
};

}  // namespace Korrund
