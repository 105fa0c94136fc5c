/*
 * Checks the lookups of the static data store, and the small calculations on its components,
 * against data whose results can be worked out by hand. Lookups fills the store in its constructor
 * and ends with Read(), after which the tests only query it, apart from one that tries to load
 * damaged files over it. The store is static and shared by all tests, so a test that sets its own
 * source also has to reset it. The last two tests need no store and compute on components they
 * build themselves.
 */
#include "Tovrenn.StaticData/StaticDataManager.h"

#include <gmock/gmock.h>

#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/LevelScaling.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Error.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using Data = StaticDataManager;

// Two leagues: 30 from 300 medals on, 31 from 0. Card 10 is sold in both, hero 11 only in league 30.
class Lookups : public StaticDataTest {
protected:
    Lookups() {
        Add(2, "GITR", R"("AvailCards":[{"Card":10},{"Card":11}],"InitalCards":[{"Card":12}],"player":60,
            "gCardUpgrades":[{"normal_cards":10},{"normal_cards":20},{"normal_cards":0},{"normal_cards":0}],
            "gCardLevels":[{"normal":1,"legendary":3},{"normal":2}],"ShopEntries":[{"ShopEntry":41}],
            "tournamentOffsets":[{"normal":5,"legendary":9}],"ShopPriceOffsets":[{"League":30,"normal":1.001}],
            "DropTable":[{"Item":50},{"Item":50}])");
        Add(4, "GMSS", R"("Leagues":[{"League":30,"Progress":300,"Regress":250},{"League":31,"Progress":0}],
            "clanConfig":70)");
        Add(10, "GCAR", R"("rarity":0)");
        Add(11, "GCAR", R"("rarity":4)");
        Add(12, "GCAR", "");
        // The text closes the first component and opens a second with its own Rtti, so entity 30
        // has two components, as has 31 below.
        Add(30, "GmSL", R"("lootTableExt":"_Frog","ShopEntries":[{"ShopEntry":40}],"Maps":[{"Map":80}],
            "pricePoolTotal":1000,"pricePoolRanks":[{"Rank":0,"Percent":0.3},{"Rank":2,"Percent":0.1},
            {"Rank":9,"Percent":0.02}],"gMatchSeasonRewards":[{"medals":0,"item":1},{"medals":1000,"item":2},
            {"medals":2000,"item":3}]},{"Rtti":1195983705,"Items":[{"Item":10}])");
        Add(31, "GMLE", R"("Maps":[{"Map":80}]},{"Rtti":1195983705,"Items":[{"Item":10}])");
        Add(40, "GSHE", R"("item":11,"resource":"gold")");
        Add(41, "GSHE", R"("item":10,"price":100,"resource":"Gold","leagueOffsetTable":true)");
        Add(50, "GCYC", "", "Chest");
        Add(51, "GCYC", "", "Chest_Frog");
        Add(60, "GMpl", R"("Levels":[{"Level":61},{"Level":62}])");
        Add(61, "GMPl", R"("xp":10)");
        Add(62, "GMPl", R"("xp":20,"secondTower":528)");
        Add(70, "GCON", R"("levels":[{"xp":100,"level":71},{"xp":300,"level":71},{"xp":600,"level":71}],
            "supplies":[{"requiredDogtags":10,"chest":1},{"requiredDogtags":20,"chest":2},
            {"requiredDogtags":30,"chest":3}])");
        Add(71, "GCLE", R"("maxSupplyDrops":3)");
        Add(80, "GMMA", R"("sceneAssetId":"moonpool")");
        Read();
    }
};

// Card 10 is in both leagues and gets 31, the one that starts at 0 medals. Card 11 is reached only
// through shop entry 40 of league 30, hence 300 medals. An unknown card gets the largest int, so
// it counts as out of reach. Entry 41 is listed in entity 2 and in no league.
TEST_F(Lookups, CardsBelongToTheLowestLeagueThatOffersThem) {
    EXPECT_EQ(Data::GetLeagueIdForCard(10), 31u);
    EXPECT_EQ(Data::GetLeagueIdForCard(11), 30u);
    EXPECT_EQ(Data::GetLeagueIdForCard(12), NoEntity);
    EXPECT_EQ(Data::GetEloForCard(11), 300);
    EXPECT_EQ(Data::GetEloForCard(99), std::numeric_limits<int>::max());
    EXPECT_THAT(Data::GetLeagueMaps(30), ElementsAre("moonpool"));
    EXPECT_EQ(Data::GetLeagueIdForShopEntry(40), 30u);
    EXPECT_EQ(Data::GetLeagueIdForShopEntry(41), NoEntity);
}

TEST_F(Lookups, Levels) {
    EXPECT_EQ(Data::GetCardMaxLevel(0), 2);
    EXPECT_EQ(Data::GetCardMaxLevel(4), 0);
    // The level counts from 0: the upgrades need 10, 20, 0 and 0 cards, so level 1 gives 20. A
    // level past the table, such as 4, gives 0 instead of failing.
    EXPECT_EQ(Data::GetCardUpgradeAmount(10, 1), 20);
    EXPECT_EQ(Data::GetCardUpgradeAmount(11, 1), 0);
    EXPECT_EQ(Data::GetCardUpgradeAmount(10, 4), 0);
    EXPECT_EQ(Data::GetCardCollectionSize(), 1);
    EXPECT_EQ(Data::GetDefaultLevelForRarity(4), 5);
    // Level 9 is past the two player levels, so the last one answers, with its secondTower 528.
    EXPECT_EQ(Data::SideTower(9), 528u);
    EXPECT_EQ(Data::GetXpRequieredForPlayerLevel(0), 10u);
    // Level 9 likewise takes the last row, where normal is 2. A rarity without a column falls back
    // to 0.1.
    EXPECT_FLOAT_EQ(Data::GetLevelModifierForRarity(9, 0), 2);
    EXPECT_FLOAT_EQ(Data::GetLevelModifierForRarity(0, 5), 0.1f);
    // The fifth argument is both the factor of 3 and the exponent of 1.1: 2 gives 6 + 1.21 * 100 =
    // 127, while 0 leaves the plain 100.
    EXPECT_FLOAT_EQ(GetFinalAttribute(2, 100, 0.05f, 3, 2, 0), 3 * 2 + 1.1f * 1.1f * 100);
    EXPECT_FLOAT_EQ(GetFinalAttribute(2, 100, 0.05f, 3, 0, 0), 100);
}

TEST_F(Lookups, LeaguesAndChests) {
    // A league starts exactly at its Progress: 299 is still 31, 300 is already 30. Below 0 there
    // is no league.
    const std::pair<int, EntityId> cases[] = {{-1, NoEntity}, {0, 31}, {299, 31}, {300, 30}, {10000, 30}};
    for (const auto& [medals, league] : cases) EXPECT_EQ(Data::GetLeagueForMedals(medals), league) << medals;
    // Chests are matched by name: "Chest" plus the league's lootTableExt "_Frog" is the name of
    // entity 51.
    EXPECT_EQ(Data::GetChestForLeague(50, 30), 51u);
    EXPECT_EQ(Data::GetChestForLeague(50, 31), 50u);  // the league has no chest of its own
    EXPECT_EQ(Data::GetChestLeague(51), 30u);
    EXPECT_THAT(Data::GetMasterLoot("_Frog"), ElementsAre(Data::GetEntity(51)));
    const auto* season = Data::GetEntityComponent<GMatchSeasonLeague>(30);
    // Each Rank is the last of its band, counted from 0. Rank 1 falls in the band that ends at 2
    // and gets 0.1 * 1000 = 100; rank 10 is behind the last band and gets nothing.
    EXPECT_EQ(season->GetPrizeForRank(1), 100);
    EXPECT_EQ(season->GetPrizeForRank(10), 0);
    // One prize of 300, two of 100 for ranks 1 and 2, and seven of 20 for ranks 3 to 9: 300 + 200
    // + 140 = 640, not the nominal 1000.
    EXPECT_EQ(season->GetPrizePoolSize(), 640);
    EXPECT_EQ(season->GetDivisionForMedals(1000), 1);
    EXPECT_EQ(season->GetChestForMedals(1500), 2u);
    // 100 * 1.001 = 100.1 is rounded up to 101. League 31 has no offset and keeps the price.
    EXPECT_EQ(Data::GetEntityComponent<GShopEntry>(41)->GetFinalPrice(30), 101);
    EXPECT_EQ(Data::GetEntityComponent<GShopEntry>(41)->GetFinalPrice(31), 100);
    // Entry 40 spells its currency "gold", and only "Gold" is known.
    EXPECT_EQ(Data::GetEntityComponent<GShopEntry>(40)->Currency(), Currency::unknown);
}

TEST_F(Lookups, Clans) {
    // An xp value is the end of its level, not the start: 100 xp ends level 0. The last level, 2,
    // has no upper end, so 600 and 10000 stay in it. A level below 0 is treated as 0.
    const std::pair<int, int> levels[] = {{99, 0}, {100, 1}, {600, 2}, {10000, 2}};
    for (const auto& [xp, level] : levels) EXPECT_EQ(Data::GetClanLevel(xp), level) << xp;
    EXPECT_EQ(Data::GetXpRangeForClanLevel(-1), (Data::XpRange{0, 100}));
    EXPECT_EQ(Data::GetXpRangeForClanLevel(1), (Data::XpRange{100, 300}));
    EXPECT_EQ(Data::GetXpRangeForClanLevel(2), (Data::XpRange{300, std::numeric_limits<int>::max()}));
    // The supplies need 10, 20 and 30 skulls. 15 skulls have earned index 0, and the next is index
    // 1. Before the first supply the current level is -1, and the next is level 0 but still
    // without a supply. Past the last one, both answers stay at index 2.
    const struct {
        int skulls;
        bool next;
        int level;
        EntityId chest;
    } chests[] = {{5, false, -1, 0}, {5, true, 0, 0},   {15, false, 0, 1},
                  {15, true, 1, 2},  {40, false, 2, 3}, {40, true, 2, 3}};
    for (const auto& [skulls, next, level, chest] : chests) {
        const Data::ClanChest found = Data::GetClanChestDataForSkulls(skulls, 2, next);
        EXPECT_EQ(found.level, level) << skulls;
        EXPECT_EQ(found.supply ? found.supply->chest : 0, chest) << skulls;
    }
}

// One file reuses ID 10, the other ends after its first brace. Both loads must throw with the
// file's name, and the old answer must survive, so a load may replace the store only once
// everything has been read.
TEST_F(Lookups, DamagedDataLeavesTheStoreAsItWas) {
    files_["gdata:units.json"] = R"({"Childs":[{"id":10,"name":"Again"}]})";
    EXPECT_THAT([] { Data::InitFromFile(2); }, ThrowsMessage<Error>(HasSubstr("units.json: entity 10 \"Again\"")));
    files_["gdata:units.json"] = "{";
    EXPECT_THAT([] { Data::InitFromFile(2); }, ThrowsMessage<Error>(HasSubstr("units.json: ")));
    EXPECT_EQ(Data::GetLeagueIdForCard(10), 31u);
}

TEST(StaticData, EntitiesAreFetchedOnce) {
    std::vector<EntityId> asked;
    Data::SetSource({.entity = [&](EntityId id) -> std::string {
        // Records each request, so the test can tell a cached answer from a new fetch.
        asked.push_back(id);
        if (id == 2) return R"({"id":2,"Components":[{"Rtti":1195988050}]})";
        if (id == 4) return R"({"id":4,"Components":[{"Rtti":1196249939}]})";
        if (id == 50) return R"({"id":50,"name":"Chest"})";
        // The nested entity 50 has no name here; the name "Chest" comes only from the answer for
        // 50 itself.
        if (id == 72) return R"({"id":72,"Childs":[{"id":3,"Childs":[{"id":50,"Components":[{"Rtti":1195596099}]}]}]})";
        return "";
    }});
    Data::Init(0, 0);
    EXPECT_EQ(Data::TransationId(), 2u);
    EXPECT_EQ(Data::MatchServerId(), 4u);
    ASSERT_EQ(Data::Chests().size(), 1u);
    EXPECT_EQ(Data::Chests()[0]->name, "Chest");
    asked.clear();
    for (const EntityId id :
         {EntityId{0}, EntityId{4294967295}, EntityId{4294967294}, EntityId{4294967294}, EntityId{50}})
        Data::GetEntity(id);
    // 0 and the largest ID stand for no entity and aren't requested, and 50 is already loaded.
    // 4294967294 gets an empty answer and is still requested only once, so failures have to be
    // remembered too.
    EXPECT_THAT(asked, ElementsAre(4294967294));
    // The source refers to the local vector, so it must not be used after this test.
    Data::Reset();
}

TEST_F(StaticDataTest, PassStepsGoOnIntoTheWarChest) {
    Add(2, "GITR", "");
    Add(4, "GMSS", "");
    Add(5, "WPAS", R"("rewards":6)");
    Add(6, "WPRE", R"("chest":7,"rewards":[{"tokens":0},{"tokens":100,"paidItem1":8},{"tokens":250}])");
    Add(7, "WCHE", R"("levels":[{"tokens":50},{"tokens":120}])");
    Read();
    const auto* pass = Data::GetEntityComponent<GWarPass>(5);
    EXPECT_EQ(pass->GetStepInfo(99), (WarPassStepInfo{false, 0, 0, 100}));
    // The chest's levels count from the last step of the pass: 250 + 50 = 300 and 250 + 120 = 370,
    // and 320 lies between them.
    EXPECT_EQ(pass->GetStepInfo(320), (WarPassStepInfo{true, 4, 300, 370}));
    EXPECT_EQ(pass->GetRewardForStep(1, 1, true), 8u);
    EXPECT_EQ(pass->GetRewardForStep(3, 1, true), 0u);
}

// Item 5 has two pools, told apart by the flag. With the pool of 1000, rank 0 gets 500 and ranks 1
// to 4 get 100 each, which makes 900 in five ranks.
TEST(StaticData, PrizesOfTournaments) {
    GTournaments tournaments;
    tournaments.pricePoolRanks = {{0, 0.5f}, {4, 0.1f}};
    tournaments.pricePoolItems = {{5, 1000, true}, {5, 400, false}};
    EXPECT_EQ(tournaments.GetPrizePoolSizeForItem(5, false), 400);
    EXPECT_EQ(tournaments.GetPrizeForItemAndRank(5, 3, true), 100);
    EXPECT_EQ(tournaments.GetEffectiveTotalPrizePoolSizeForItem(5, true), 900);
    EXPECT_EQ(tournaments.GetPrizePoolRankCount(), 5);
}

TEST(StaticData, GoldMinesFillEvenly) {
    GGoldMine mine;
    mine.maxAmount = 100;
    mine.farmTime = 7200;
    EXPECT_EQ(mine.GetHourlyProduction(), 50);
    EXPECT_EQ(mine.GetTotalProduction(1800), 25);
    mine.farmTime = 2.5;  // rounded down to 2
    // One of 2 seconds gives half of 100; with 2.5 seconds it would be 40.
    EXPECT_EQ(mine.GetTotalProduction(1), 50);
    mine.farmTime = 0;
    // A farmTime of 0 must give 0 and not divide by it.
    EXPECT_EQ(mine.GetHourlyProduction(), 0);
}

}  // namespace
}  // namespace Korrund
