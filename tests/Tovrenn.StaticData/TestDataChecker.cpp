#include "Tovrenn.StaticData/checks/DataChecker.h"

#include <gmock/gmock.h>

#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

class DataChecker : public StaticDataTest {
protected:
    // The checker's messages about these entities. 10 is a valid unit, 11 its skill.
    std::vector<std::string> Check() {
        Add(10, "GMMO", R"("health":1,"speed":1500,"skillSlotMain":11,"viewDistance":5)", "unit");
        Add(11, "GMSK", R"("damage":5,"coolDown":1000)", "skill");
        // The raw strings hold only the members of a component. A case that refers to 10, 11 or 51
        // finds them in this base set, so changing these members can also change the messages that
        // the cases expect.
        Add(2, "GITR", R"("commandPointTick":1,"gCardLevels":[{}],"gCardUpgrades":[{"normal_cards":1,"rare_cards":1,
            "epic_cards":1,"unique_cards":1},{}],"InitalCards":[{},{},{},{},{},{},{},{}])");
        // The upper limit is the largest 32-bit int, so this single range covers every medal count
        // from its start. The GMSS cases break that: 0 to 299 followed by 301 and up leaves out
        // 300, and 0 to 299 alone leaves out 300 and everything above.
        Add(4, "GMSS", R"("AiPvps":[{"maxMedals":2147483647}])");
        for (const EntityId id :
             {51u, 112u, 113u, 2897445642u, 4229021903u, 1484973118u, 3191829790u, 1876792814u, 2993683733u})
            Add(id, "GITE", R"("assetId":"thing")");
        Read();
        // Static, so that the lambda without captures below can hand out its address. Its two
        // names differ only in one capital letter, and a case expects a message about the second.
        static const CardDescription description{.stats = {"LifePoint", "Lifepoint"}};
        // The three functions answer favourably except for one magic name each: asset "nameless"
        // lacks its text, "unseen" its picture and "bare" its description. A case picks its fault
        // by choosing the assetId.
        return CheckData(
            {.hasText = [](std::string_view, std::string_view key) { return key != "nameless_name"; },
             .hasPicture = [](std::string_view, const std::string& asset) { return asset != "unseen"; },
             .describe = [](const std::string& asset) { return asset == "bare" ? nullptr : &description; }});
    }
};

TEST_F(DataChecker, SoundDataPasses) {
    EXPECT_THAT(Check(), IsEmpty());
}

TEST_F(DataChecker, FindsWhatCantBeRight) {
    const struct {
        // A reference to exactly five chars, four letters and the terminator, so a code of another
        // length doesn't compile.
        const char (&code)[5];
        const char* members;
        const char* finding;
    } cases[] = {
        {"GCSK", R"("card":99)", "entity 20 \"it\": GCardSkin.card: there is no entity 99"},
        {"GCSK", R"("card":10)", "10 \"unit\" has no GCard"},
        {"GCHE", R"("Items":[{"Item":51,"amount":1},{"Item":98,"amount":1}])",
         "GChest.Items[1].Item: there is no entity 98"},
        {"GMSK", R"("usageEffect":20)", "leads back to itself: it → it"},
        {"GMSK", R"("gMatchSkill":{"dammage":3})", "nothing reads GMatchSkill.dammage"},
        {"GMSK", R"("targetModifier":[{"tags":"x"}])", "nothing reads TargetModifier.tags"},
        {"GMSK", R"("targetModifier":[{"tag":"sidetower"}])", "has a value that matches ignore (targetModifier)"},
        {"GMSK", R"("usageEffect":11)", "has a value that matches ignore (usageEffect)"},
        {"GMSK", R"("gMatchSkillAttributes":[{"attribute":1}])", "grows in IgnoreArmor, which matches ignore"},
        {"GatB", R"("gMatchBuffAttributes":[{"attribute":2}])", "changes Armor, which matches ignore"},
        {"GXXX", "", "unknown component"},
        {"GFAC", R"("health":1,"spawnObj":10,"spawnCount":1)", "sends out nothing"},
        {"GMST", R"("health":1,"skillSlotMain":11,"viewDistance":5)", "aims at targets that its skill doesn't reach"},
        {"GAUR", R"("Buffs":[{"Buff":0}])", "every 0 s"},
        {"GatB", R"("gMatchBuffAttributes":[{"looped":true,"gMatchBuffTicks":[{"value":1}]}])", "take no time"},
        {"GatB", R"("lifeTime":1)", "never starts (stackSize)"},
        {"GSHE", R"("item":51,"amount":1,"price":5,"resource":"gold")", "no currency \"gold\""},
        {"GSHE", R"("item":51,"amount":1,"leagueOffsetTable":true)", "a price for each league"},
        {"GCYC", R"("RareDrops":1,"RareMin":3,"RareMax":2)", "Rare cards: 3 to 2"},
        {"GCYC", R"("RareDrops":1,"RareMin":1,"RareMax":2)", "its items hold none"},
        {"GCYC", R"("statics":[{"Item":51,"min":3,"max":2}])", "GCycleChest.statics[0]"},
        {"GMAP", R"("CardDecks":[{"Card1":7,"Card2":7}])", "a card twice"},
        {"GMSS", R"("AiPvps":[{"maxMedals":299},{"minMedals":301,"maxMedals":2147483647}])", "no bots for 300 medals"},
        {"GMSS", R"("AiPvps":[{"maxMedals":299}])", "no bots for 300 medals"},
        {"WCHE", R"("levels":[{"tokens":5},{"tokens":5}])", "levels[1] isn't above"},
        {"GITE", R"("assetId":"nameless")", "no text \"nameless_name\" in table item"},
        {"GITE", R"("assetId":"unseen")", "no picture \"unseen\" in map items"},
        {"GCAR", R"("assetId":"bare","matchObj":10,"objectCount":1,"commandPoints":1)", "no description"},
        {"GCAR", R"("matchObj":10,"objectCount":1,"commandPoints":1)", "no statistic \"Lifepoint\""},
        {"GCAR", R"("matchObj":10,"objectCount":1,"commandPoints":11)", "must cost 1 to 10 energy"},
        {"GCAR", R"("matchObj":10,"objectCount":1,"commandPoints":1)", "no better at a higher level"},
        {"GCAR", R"("matchObj":10,"objectCount":1,"commandPoints":1)", "AvailCards in setup.json lacks it"},
        {"GCAR", R"("matchEffect":11,"commandPoints":1)", "never lands"},
        {"GCAR", R"("matchObj":10,"objectCount":1,"commandPoints":1)", "no player ever gets it"},
    };
    // The fixture lives through the whole loop, so ID 20 and the base set are added again in each
    // pass.
    for (const auto& [code, members, finding] : cases) {
        Add(20, code, members, "it");
        // Contains, not an exact list, because one entity can draw several messages: four GCAR
        // cases have identical members and look for four different findings.
        EXPECT_THAT(Check(), Contains(HasSubstr(finding))) << code << members;
    }
}

}  // namespace
}  // namespace Korrund
