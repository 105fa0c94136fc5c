/*
 * Plays long matches with the real data on a real map and checks what shows only over many ticks:
 * that a seed fixes the whole course, that overlapping buffs end correctly, and that a running
 * match stops allocating memory. The fixture loads the static data once per test, and each Field
 * is a fresh match with its players, grid and towers. The log folds the match's reports into one
 * number, so two courses can be compared without storing them.
 */
#include <gtest/gtest.h>

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "base/Json.h"
#include "bench/Allocations.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// The real cards on a real map.
class LongFight : public testing::Test {
protected:
    LongFight() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        FakeMatch::LoadPlacementPositions(*ReadFile(Places::GameData() / "placement.json"));
    }
    ~LongFight() override {
        // The positions are static and would otherwise stay in place for the tests that follow.
        FakeMatch::PlacementPositions.clear();
        StaticDataManager::Reset();
    }
};

struct Field {
    // The order of these members matters: the match refers to the game, so it is made after it and
    // destroyed before it.
    MatchGame game;
    FakeMatch match{game};
    const MatchMap map = FromJson<MatchMap>(*ReadFile(Places::GameData() / "maps/heather.json"));

    Field() {
        for (const std::uint32_t team : {0, 1}) {
            MatchPlayerData data;
            data.owner = data.teamId = team;
            std::make_shared<MatchPlayer>()->Setup(game, team, data);
        }
        // Set before the towers are created, since buildings take their cells in the grid when
        // they appear.
        match.worldGrid = std::make_shared<WorldGrid>(map);
        match.pathFindingEnabled = true;
        for (const MatchMap::Standing& tower : map.Entities)
            match.CreateAndSpawnEntity(tower.Id, {tower.X, tower.Y}, 0.08f, 0, match.Side(tower.Team == 1));
    }
};

// A hash of everything that the match reports.
struct Log : IMatchFeed {
    std::uint64_t hash = 0;
    int deaths = 0;

    // The bytes go in one after the other, so the order of the reports counts as well as their
    // values, and the smallest difference in a float changes the result.
    void Add(const void* bytes, std::size_t size) {
        for (std::size_t i = 0; i < size; i++)
            hash = (hash ^ static_cast<const unsigned char*>(bytes)[i]) * 1099511628211u;
    }
    void TransformEntity(const MatchEntity& entity) override { Add(&entity.pos, sizeof entity.pos); }
    void UpdateAttributes(const MatchEntity& entity) override { Add(&entity.attr.health, sizeof entity.attr.health); }
    void DeathEntity(const MatchEntity& entity, double) override {
        deaths++;
        Add(&entity.ctrlId, sizeof entity.ctrlId);
    }
};

TEST_F(LongFight, OneSeedOneCourse) {
    const auto play = [](std::uint32_t seed) {
        Log log;
        Field field;
        field.game.ReportTo(&log);
        field.match.random.seed(seed);
        const std::span<const EntityId> cards = StaticDataManager::Cards();
        // Two minutes at 24 ticks per second. Every second each side plays one card, 240 in all.
        for (int tick = 0; tick < 24 * 120; tick++) {
            if (tick % 24 == 0)
                for (const bool enemy : {false, true}) {
                    // Test and rules draw from the same generator, so one additional draw anywhere
                    // shifts the whole course. Position and card are drawn in separate statements
                    // because the order of evaluation within one call isn't fixed. x runs from -8
                    // to 8.
                    const float x = static_cast<float>(field.match.random() % 17) - 8;
                    const EntityId card = cards[field.match.random() % cards.size()];
                    field.match.PlayCard(card, {x, enemy ? -5.0f : 5.0f}, field.match.Side(enemy), true, -1);
                }
            field.match.Step();
        }
        EXPECT_GT(log.deaths, 50);
        for (const MatchEntity* entity : field.match.entities()) {
            EXPECT_LE(std::abs(entity->pos.x), 20) << entity->data.assetId;
            EXPECT_LE(std::abs(entity->pos.y), 30) << entity->data.assetId;
        }
        field.game.ReportTo(nullptr);
        return log.hash;
    };
    const std::uint64_t first = play(7);
    // The second run happens in the same process, so it would also differ if the first match had
    // left something behind.
    EXPECT_EQ(play(7), first);
    EXPECT_NE(play(8), first);
}

// Both buffs stop their bearer. The one that started first may end last.
TEST_F(LongFight, TwoRootingBuffsEndIndependently) {
    constexpr EntityId dazzled = 4023, rooted = 4025, duck = 2003;
    for (const auto& [first, second] : {std::pair{dazzled, rooted}, {rooted, dazzled}}) {
        Field field;
        MatchEntity& unit = *field.match.CreateAndSpawnEntity(duck, {0, 14}, 0, 0, field.match.Side(false));
        const auto run = [&](int ticks) {
            for (; ticks > 0; ticks--) field.match.Step();
        };
        run(48);
        const Vec2 place = unit.pos;
        field.match.ApplyBuff(unit, first, 0, 0, true);
        field.match.ApplyBuff(unit, second, 0, 0, true);
        // After 70 ticks the unit is still held and after 74 it is free, in either order. So the
        // buff that ends first must not release the unit while the other lasts.
        run(70);
        EXPECT_LE((unit.pos - place).Length(), 0.2f);
        EXPECT_TRUE(unit.attr.silent);
        run(4);
        EXPECT_FALSE(unit.attr.silent);
    }
}

TEST_F(LongFight, ATickThatOnlyGoesOnAllocatesNothing) {
    Field field;
    for (int i = 0; i < 40; i++) {
        // Ten columns from -7 to 7.4. Four units of the same side start at the same point in each,
        // with the sides alternating from column to column.
        const float x = static_cast<float>(i % 10) * 1.6f - 7;
        const bool enemy = i % 2;
        MatchEntity* unit =
            field.match.CreateAndSpawnEntity(2102, {x, enemy ? -2.0f : 2.0f}, 0, 0, field.match.Side(enemy));
        // Nobody may die, so the same 40 units go on fighting and no tick has to deal with a loss.
        unit->preventDie = true;
    }
    for (int i = 0; i < 24 * 90; i++) field.match.Step();  // until every pooled record has been used
    // Taken after 90 seconds of warming up; the 240 ticks that follow have to manage with the
    // memory obtained until then.
    const std::size_t before = Allocations();
    for (int i = 0; i < 24 * 10; i++) field.match.Step();
    EXPECT_EQ(Allocations(), before);
}

}  // namespace
}  // namespace Korrund
