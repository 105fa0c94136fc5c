/*
 * Checks the statistics shown for a card, starting from game data and a JSON description that
 * lists their names. A test adds card 10 and the objects, skills, auras or buffs it leads to,
 * linked by id. The helpers then load the data, parse the description and extract the statistics.
 * Loading replaces all earlier data, so loops can reuse the same ids, but entities must be added
 * before a helper is called.
 */
#include <gmock/gmock.h>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "Tovrenn.StaticData/stats/CardStatsExtractorFactory.h"
#include "base/Json.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class CardStats : public StaticDataTest {
protected:
    // The statistics of card 10 that are listed in `names`, as JSON, as a card's page would show them. "-" means that
    // one isn't shown.
    std::vector<std::string> Shown(const std::string& description) {
        std::vector<std::string> texts;
        for (const CardStat& stat : Stats(description)) texts.push_back(stat.isValid ? stat.GetTextAtLevel(0, 0) : "-");
        return texts;
    }
    std::vector<CardStat> Stats(const std::string& description) {
        // Added on each call, since Read() empties the list of pending entities.
        Add(2, "GITR", R"("gCardLevels":[{"normal":1}])");
        Add(4, "GMSS", "");
        Read();
        const auto parsed = FromJson<CardDescription>(description);
        return CardStatsExtractorFactory::GetStats(*StaticDataManager::GetEntityComponent<GCard>(10), &parsed);
    }
};

TEST_F(CardStats, Fighter) {
    Add(10, "GCAR", R"("matchObj":20,"objectCount":3,"deployBehaviour":15)");
    Add(15, "GMSl", R"("numPoints":1)");
    Add(20, "GMMO", R"("health":300,"speed":2500,"viewDistance":4.5,"skillSlotMain":21,"deathEffect":22)");
    // An attack takes 1.5 s of coolDown plus 0.2 s of bulletOffset, so 1.7 s, and 50 / 1.7 gives
    // 29 per second. Towers take 50 x 0.5 = 25. The range is the smaller of viewDistance and
    // maxUseRange.
    Add(21, "GMSK", R"("damage":50,"coolDown":1500,"bulletOffset":0.2,"maxUseRange":6,
        "gMatchTargetTable":[{"type":1},{"type":3}],"targetModifier":[{"tag":"sidetower","modifier":0.5}])");
    Add(22, "GMSK", R"("damage":1)");
    // Thirteen names give twelve entries: an unknown name is dropped, while a known one with
    // nothing to show stays as "-". A death damage of 1 and a line of one point count as nothing
    // to show.
    EXPECT_THAT(
        Shown(R"({"stats":["LifePoint","AttackDamage","AttackAreaDamage","AttackDPS","AttackDamageTower","AttackSpeed",
        "AttackRange","Targets","MovementSpeed","DeathDamage","ObjectCount","LineDeploymentNumPoints","NoSuchThing"]})"),
        ElementsAre("300", "50", "-", "29", "25", "1.7s", "4.5", "target_airground", "speed_fast", "-", "3", "-"));
}

TEST_F(CardStats, MasteryRaisesWhatItNames) {
    Add(10, "GCAR", R"("matchObj":20,"rarity":4)");
    Add(20, "GMTI", R"("health":1000,"mastery":30,"gMatchObjAttributes":[{"attribute":0,"modificator":0.1}])");
    Add(30, "GMAS", R"("Overides":[{"lvl":3,"attr":[{"attribute":0,"modificator":0.1},{"attribute":5,"modificator":1}]},
        {"lvl":1,"attr":[{"attribute":0,"modificator":0.05}]}])");
    const CardStat life = Stats(R"({"stats":["LifePoint"]})").at(0);
    // Mastery adds up the entries reached so far: at 3 it is 5% + 10%, hence 1150, and at 2 it is
    // still the entry of level 1. Their order in the table doesn't matter, and attribute 5 leaves
    // health alone.
    const std::pair<int, const char*> cases[] = {{0, "1000"}, {1, "1050"}, {2, "1050"}, {3, "1150"}};
    for (const auto& [mastery, text] : cases) EXPECT_EQ(life.GetTextAtLevel(0, 0, mastery), text) << mastery;
    // Card levels compound the object's own modificator: 1000 x 1.1 x 1.1.
    EXPECT_EQ(life.GetTextAtLevel(2, 0), "1210");
}

TEST_F(CardStats, SpawnedUnitsHaveALevelAndStatisticsOfTheirOwn) {
    Add(10, "GCAR", R"("matchObj":20)");
    Add(20, "GFAC", R"("spawnObj":21,"spawnCount":2,"maxLifeTime":30,"spawnStart":1,"spawnTick":7,"spawnObjLvlOffset":2,
        "spawnObjOverideRarity":true,"spawnObjRarity":1)");
    Add(21, "GMMO", R"("sceneAssetId":"bee","health":40)");
    const auto stats =
        Stats(R"({"stats":["SpawnUnit","SpawnCountTotal"],"objDescription":{"stats":["LifePoint","ObjectCount"]}})");
    // Level 2 plus the offset of 2 is 4, shown as 5 because levels count from 0.
    EXPECT_EQ(stats[0].GetValueAtLevel(2, 0), 5);
    EXPECT_EQ(stats[0].statId, "bee");
    EXPECT_EQ(stats[0].subrarity, 1);
    ASSERT_THAT(stats[0].substats, SizeIs(2));
    EXPECT_EQ(stats[0].substats[0].GetTextAtLevel(0, 0), "40");
    EXPECT_FALSE(stats[0].substats[1].isValid);
    // Spawns at 1, 8, 15, 22 and 29 fall within the 30 seconds, and 5 x 2 = 10 units.
    EXPECT_EQ(stats[1].float_value, 10);
}

TEST_F(CardStats, UnpackedStatisticsStandInTheCardsOwnList) {
    Add(10, "GCAR", R"("matchObj":20)");
    // The object leaves itself behind on death. That ends after one step, since the nested
    // description lists LifePoint alone.
    Add(20, "GMMO", R"("deathObj":20,"deathObjLevelOffset":3,"health":5)");
    const auto stats =
        Stats(R"({"unpackObject":true,"stats":["LifePoint","DeathObject"],"objDescription":{"stats":["LifePoint"]}})");
    // The nested LifePoint takes the place of DeathObject, which gets no entry of its own, so the
    // level offset has to travel with it.
    ASSERT_THAT(stats, SizeIs(2));
    EXPECT_EQ(stats[1].statId, "LifePoint");
    EXPECT_EQ(stats[1].substatLevelOffset, 3);
}

TEST_F(CardStats, AurasAddUpOverTheTimeOfTheirBearer) {
    // The three ticks of -10 take a second each. Looped over a life of 5 seconds they give 5 x 10
    // = 50; not looped, they end at 30. A life of 0 gives no time to fill, so a looped aura counts
    // a single pass.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"5", "true", "50"}, {"5", "false", "30"}, {"0", "true", "30"}};
    for (const auto& [life, looped, text] : cases) {
        Add(10, "GCAR", R"("matchObj":20)");
        Add(20, "GMST", R"("aura":30,"maxLifeTime":)" + std::string(life));
        Add(30, "GAUR", R"("Buffs":[{"Buff":31}])");
        Add(31, "GatB",
            R"("gMatchBuffAttributes":[{"attribute":1,"looped":)" + std::string(looped) +
                R"(,"gMatchBuffTicks":[{"time":1,"value":-10},{"time":1,"value":-10},{"time":1,"value":-10}]}])");
        EXPECT_THAT(Shown(R"({"stats":["AuraTotalEffect"]})"), ElementsAre(text)) << life << looped;
    }
}

// The displayed text for one attribute of a buff.
TEST_F(CardStats, BuffParameters) {
    // For a cooldown, a factor of 0.8 means 1 / 0.8 = 1.25, so +25%; over a tick of 2 seconds that
    // is 12.5, rounded to +13%. Speed takes its factor directly: 0.7 is -30%. A tick's value is
    // shown as a plain number even in relative mode, and per second: 20 in 0.5 s gives 40.
    const struct {
        const char* change;  // members of the attribute; {0} is its tick
        const char* name;
        const char* text;
    } cases[] = {
        {R"("attribute":7,"relativeMode":true,"gMatchBuffTicks":[{"finalmul":0.8}])", "MainCooldown", "+25%"},
        {R"("attribute":7,"relativeMode":true,"gMatchBuffTicks":[{"finalmul":0.8,"time":2}])", "MainCooldown", "+13%"},
        {R"("attribute":7,"relativeMode":true,"gMatchBuffTicks":[{}])", "MainCooldown", "-"},  // nothing to display
        {R"("attribute":3,"relativeMode":true,"gMatchBuffTicks":[{"finalmul":0.7}])", "Speed", "-30%"},
        {R"("attribute":3,"relativeMode":true,"gMatchBuffTicks":[{"value":-5}])", "Speed", "-5"},
        {R"("attribute":1,"relativeMode":true,"gMatchBuffTicks":[{"value":-5}])", "Health", "-5"},
        {R"("attribute":1,"gMatchBuffTicks":[{"value":20,"finalmul":1,"time":0.5}])", "Health", "40"},
    };
    for (const auto& [change, name, text] : cases) {
        Add(10, "GCAR", R"("matchObj":20)");
        Add(20, "GMST", R"("aura":30)");
        Add(30, "GAUR", R"("Buffs":[{"Buff":31}])");
        Add(31, "GatB", R"("gMatchBuffAttributes":[{)" + std::string(change) + "}]");
        // The parameter is named in the nested description, yet the list holds one entry, which
        // carries its text.
        EXPECT_THAT(Shown(R"({"stats":["AuraBuff"],"objDescription":{"stats":[")" + std::string(name) + "\"]}}"),
                    ElementsAre(text))
            << change;
    }
}

}  // namespace
}  // namespace Korrund
