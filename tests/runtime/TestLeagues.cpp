/*
 * Checks how SortLeagues makes a ladder out of leagues in no particular order, and how
 * DiscountText turns a ratio of prices into a percentage.
 */
#include <gmock/gmock.h>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueData.h"
#include "Tovrenn.Runtime/ui/rewards/PassGifts.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::Field;

TEST(Leagues, NeighboursWithOneEmblemMergeAndASeasonLeadsOnToTheNext) {
    const SpritePtr frog = std::make_shared<Sprite>(), moon = std::make_shared<Sprite>();
    // Sorted by medals, leagues 1, 2 and 3 are neighbours with the same emblem and become league 1
    // with the cards and heroes of the three. League 4 has that emblem too but belongs to a
    // season, so it stays separate.
    const std::vector<UILeagueData> ladder = SortLeagues({
        {.id = 5, .emblem = {moon}, .medals = 900, .isSeason = true, .divisions = {{899}}},
        {.id = 2, .emblem = {frog}, .medals = 100, .cards = {20}, .heroes = {{21}}},
        {.id = 1, .emblem = {frog}, .medals = 0, .cards = {10}},
        {.id = 4, .emblem = {frog}, .medals = 500, .isSeason = true, .divisions = {{499}, {700, nullptr, 77}}},
        {.id = 3, .emblem = {frog}, .medals = 200, .cards = {30}},
    });
    const auto is = [](EntityId id) { return Field(&UILeagueData::id, id); };
    ASSERT_THAT(ladder, ElementsAre(is(1), is(4), is(5)));
    EXPECT_THAT(ladder[0].cards, ElementsAre(10, 20, 30));
    EXPECT_EQ(ladder[0].heroes.size(), 1u);
    // The third division is added: it carries the emblem of league 5 and the reward of the last
    // division before it.
    ASSERT_EQ(ladder[1].divisions.size(), 3u);
    EXPECT_EQ(ladder[1].divisions[2].medals, 899);  // lower limit: the next league begins at 900
    EXPECT_EQ(ladder[1].divisions[2].icon, moon);
    EXPECT_EQ(ladder[1].divisions[2].rewardId, 77u);
    // No league follows this one, so nothing is added.
    EXPECT_EQ(ladder[2].divisions.size(), 1u);
}

TEST(Pass, ADiscountIsCutOffInSinglePrecision) {
    EXPECT_THAT(DiscountText(250.0f / 500), testing::EndsWith("-50%"));
    // As a float, 0.6 is slightly too large, so the discount comes to just under 40 and is cut off
    // to 39. Rounding or calculating in double precision could show 40.
    EXPECT_THAT(DiscountText(300.0f / 500), testing::EndsWith("-39%"));
    EXPECT_THAT(DiscountText(2.0f / 3), testing::EndsWith("-33%"));
}

}  // namespace
}  // namespace Korrund
