#pragma once

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {

// A match of two players, 0 and 1, with the data that a test adds before Begin.
class RulesTest : public StaticDataTest {
protected:
    RulesTest() {
        Add(2, "GITR", "");
        Add(4, "GMSS", "");
    }

    // A soldier on the ground: speed 1, radius 0.5, sight 5, range 2, with a skill that does 10 damage per second.
    void AddSoldier(EntityId id, const std::string& more = "", const std::string& skill = "") {
        Add(id, "GMMO",
            R"("speed":1000,"weight":1,"sceneAssetId":"soldier","health":100,"targetable":true,"viewDistance":5,
               "collVolume":0.5,"viewVolume":0.5,"targetType":1,"skillSlotMain":)" +
                std::to_string(id + 1000) + more);
        Add(id + 1000, "GMSK",
            R"("sceneAssetId":"shot","damage":10,"coolDown":1000,"maxUseRange":2,"gMatchTargetTable":[{"type":1},{"type":2}])" +
                (skill.empty() ? R"(,"salves":1)" : skill));
    }

    void Begin() {
        Read();
        for (const std::uint32_t team : {0, 1}) {
            MatchPlayerData data;
            data.owner = data.teamId = team;
            std::make_shared<MatchPlayer>()->Setup(game, team, data);
        }
    }
    MatchEntity& Put(EntityId id, int side, Vec2 pos) {
        return *match.CreateAndSpawnEntity(id, pos, 0.1f, 0, match.Side(side));
    }
    void Run(double seconds) {
        for (const double end = match.tickData.mainTime + seconds; match.tickData.mainTime < end;) match.Step();
    }

    MatchGame game;
    FakeMatch match{game};
};

}  // namespace Korrund
