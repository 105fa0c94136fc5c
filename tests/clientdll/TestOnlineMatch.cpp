#include <gtest/gtest.h>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/OnlineMatch.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

using Corvane::Vec2;

// Two heroes with their lamps, each with eight of one card.
class OnlineMatchTest : public testing::Test {
protected:
    static constexpr EntityId Crow = 1016, OldWatch = 1017, Wyrm = 1036;

    OnlineMatchTest() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::Content() / "data"));
        StaticDataManager::InitFromFile(2);
    }
    ~OnlineMatchTest() override { StaticDataManager::Reset(); }

    void Begin(EntityId first, EntityId second) {
        std::vector<Contestant> contestants(2);
        for (const int side : {0, 1}) {
            contestants[side].data.owner = static_cast<std::uint64_t>(side) + 1;
            contestants[side].deck.fill({side ? second : first, 0});
            contestants[side].deck[0].id = 1102;
        }
        MatchInstanceData instance;
        instance.mapId = 502;
        match = std::make_unique<OnlineMatch>(instance, contestants, 7, feed);
        match->Open();
        Run(OnlineMatch::Countdown + 10);
    }
    void Run(double seconds) {
        for (int ticks = static_cast<int>(seconds * 24); ticks > 0; ticks--) match->Step();
    }
    // The latest who came.
    MatchEntity& Play(std::size_t side, Vec2 place) {
        EXPECT_TRUE(match->PlayCard(side, 0, place));
        MatchEntity* latest = nullptr;
        const auto spawns = match->Game().onEntityAdded.Connect([&](MatchEntity& entity) { latest = &entity; });
        Run(0.1);
        return *latest;
    }

    struct : IOnlineMatchFeed {
        void Notice(std::string_view, std::string_view) override {}
        void Message(const MatchPlayer&, std::string_view) override {}
    } feed;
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
