#include <gtest/gtest.h>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/OnlineMatch.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

using Corvane::Vec2;

// Two heroes with their lamps, each with eight of one card.
class OnlineMatchTest : public testing::Test {
protected:
    static constexpr EntityId Crow = 1016, OldWatch = 1017, Wyrm = 1036, Hero = 1102;

    OnlineMatchTest() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::Content() / "data"));
        StaticDataManager::InitFromFile(2);
    }
    ~OnlineMatchTest() override { StaticDataManager::Reset(); }

    static MatchRecord Record(EntityId first, EntityId second, std::size_t seats = 2) {
        MatchRecord record;
        record.instance.mapId = 502;
        record.seed = 7;
        for (std::size_t seat = 0; seat < seats; seat++) {
            Contestant& contestant = record.contestants.emplace_back();
            contestant.data.owner = seat + 1;
            contestant.deck.fill({TeamOf(seat) ? second : first, 0});
            contestant.deck[0].id = Hero;
        }
        return record;
    }
    void Begin(const MatchRecord& record) {
        match = std::make_unique<OnlineMatch>(record);
        Run(OnlineMatch::Countdown + 10);
    }
    void Begin(EntityId first, EntityId second) { Begin(Record(first, second)); }
    void Run(double seconds) {
        for (int ticks = static_cast<int>(seconds * 24); ticks > 0; ticks--) match->Step();
    }
    // The latest who came.
    MatchEntity& Play(std::uint32_t seat, Vec2 place) {
        const MatchOrder order{OrderKind::Card, seat, match->Sides()[seat].hand.Card(0)->id, 0, place.x, place.y};
        EXPECT_TRUE(match->Allows(order, match->Sides()[seat].hand));
        match->Give(order);
        const auto& own = match->Sides()[seat].player->entities;
        Run(0.1);
        return *own.back();
    }

    std::unique_ptr<OnlineMatch> match;
};

TEST_F(OnlineMatchTest, LampsStayWhereTheMapHasThem) {
    Begin(Wyrm, Wyrm);
    const MatchEntity& lamp = *match->Sides()[1].towers[0];
    const Vec2 place = lamp.pos;
    const MatchEntity& wyrm = Play(0, place + Vec2{0.5f, 0});
    Run(1);
    EXPECT_EQ(lamp.pos, place);
    EXPECT_GE((wyrm.pos - place).Length(), lamp.data.collisionVolume + wyrm.data.collisionVolume - 0.01f);
}

TEST_F(OnlineMatchTest, WhoOnlyStrikesBuildingsTakesTheHeroWhileThereAreNone) {
    Begin(Crow, OldWatch);
    const OnlineMatch::Side& other = match->Sides()[1];
    const MatchEntity& crow = Play(0, {0, 12});
    Run(2);
    EXPECT_NE(crow.MainTarget(), other.hero);
    for (MatchEntity* lamp : other.towers) lamp->data.maxLifeTime = 0.01f;  // they go out
    Run(0.2);
    EXPECT_EQ(crow.MainTarget(), other.hero);
    const MatchEntity& watch = Play(1, {0, -3});
    Run(watch.data.deployTime + 3);
    EXPECT_EQ(crow.MainTarget(), &watch);
}

}  // namespace
}  // namespace Korrund
