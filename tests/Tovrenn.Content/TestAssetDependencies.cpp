/*
 * Tests which prefabs a card or a map needs, and how many of each. Each test adds small JSON
 * records that refer to each other by id, reads them, and compares the resolver's list as text,
 * including its order.
 */
#include "Tovrenn.Content/AssetDependenciesResolver.h"

#include <gmock/gmock.h>

#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class AssetDependencies : public StaticDataTest {
protected:
    AssetDependencies() {
        Add(2, "GITR", "");
        Add(4, "GMSS", "");
    }
    static std::vector<std::string> Lines(const std::vector<AssetDependency>& found) {
        std::vector<std::string> lines;
        for (const AssetDependency& one : found) lines.push_back(one.GetBundlePath() + " " + std::to_string(one.count));
        return lines;
    }
};

TEST_F(AssetDependencies, ACardNeedsTheContentOfAllItsUnits) {
    Add(10, "GCAR", R"("matchObj":20,"objectCount":2,"matchEffect":31,"deployBehaviour":50)");
    Add(20, "GFAC", R"("sceneAssetId":"Hive","skillSlotMain":30,"Buffs":[{"Buff":40}],"spawnObj":21,"spawnCount":3)");
    Add(21, "GMMO", R"("sceneAssetId":"bee","deathObj":20,"deathObjCount":1)");  // a circular dependency must end
    Add(30, "GMSK", R"("sceneAssetId":"sting","impactObj":21,"impactObjCount":2)");
    Add(31, "GMSK", "");
    // Closes the open component and begins a second one in the same record, so that record 40
    // refers to a buff from each.
    const std::string second = R"(},{"Rtti":)" + std::to_string(TypeCode("GBsb"));  // another component
    Add(40, "GCAB", R"("assetId":"charge","moveBuff":41)" + second + R"(,"objSpeedBuff":42)");
    Add(41, "GatB", R"("assetId":"rush")");
    Add(42, "GatB", R"("assetId":"gallop")");
    Add(50, "GMSp", "");
    Read();
    // Counts multiply along the references. The card brings 2 hives; the skill's impact makes 2
    // bees for each, 4 in all, and spawning makes 3 for each, 6 in all. The two ways to the bee
    // stay separate lines. The bee's deathObj leads back to the hive, which isn't listed again.
    EXPECT_THAT(Lines(AssetDependenciesResolver::GetCardAssetDependencies(10)),
                ElementsAre("prefabs/match/buffs/charge 2", "prefabs/match/buffs/gallop 2",
                            "prefabs/match/buffs/rush 2", "prefabs/match/skills/sting 2", "prefabs/match/units/bee 4",
                            "prefabs/match/units/hive 2", "prefabs/match/units/bee 6", "prefabs/match/deployment/ 1"));
}

TEST_F(AssetDependencies, AnEntityThatStandsOnAMapTwiceIsListedTwice) {
    Add(20, "GMTO", R"("sceneAssetId":"tower")");
    Add(21, "GMST", R"("sceneAssetId":"rock")");
    Add(60, "GMMA", R"("jsonFile":"map.json")");
    files_["map.json"] = R"({"Entities":[{"Id":20},{"Id":21},{"Id":20}]})";
    Read();
    // The tower gets one line with the count 2, at the place of its first appearance.
    EXPECT_THAT(Lines(AssetDependenciesResolver::GetMatchMapAssetDependencies(60)),
                ElementsAre("prefabs/match/units/tower 2", "prefabs/match/units/rock 1"));
}

}  // namespace
}  // namespace Korrund
