/*
 * Checks how native records of the library become the match's own data, along with calculations on
 * names, skill times, card sizes, packed transforms and smoothed motion. Native structs are filled
 * by hand and converted, and the copy is compared. Tests that look up skills or cards add entities
 * and call Read() first, since the lookup works on the data loaded there.
 */
#include <gtest/gtest.h>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Match/model/MatchEntityData.h"
#include "Tovrenn.Match/model/MatchMotion.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "Tovrenn.Match/model/MatchTickData.h"
#include "Tovrenn.Match/model/ValuePacker.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

class MatchRecords : public StaticDataTest {
protected:
    // These wait together with the entities that a test adds itself, and the test's first Read()
    // loads them all.
    MatchRecords() {
        Add(2, "GITR", "");
        Add(4, "GMSS", "");
    }
};

TEST_F(MatchRecords, InvalidFlagsAndCountsOfTheLibraryAreClamped) {
    DllMatchEntityAttributes attributes{};
    // A count this large is cut to 6 buffs, so the copy doesn't follow it past the end of the
    // native array.
    attributes.numBuffs = 4000000000;
    for (const auto& [native, expected] : {std::pair{-1, false}, {0, false}, {2, true}}) {
        attributes.targetable = native;
        EXPECT_EQ(MatchEntityAttributes(attributes).targetable, expected) << native;
    }
    EXPECT_EQ(MatchEntityAttributes(attributes).buffs.size(), 6u);

    DllMatchSkillEndData end{};
    // Flags aren't all judged alike: 2 is true for targetable but false here.
    end.isInterupted = 2;
    EXPECT_FALSE(MatchSkillEndData(end).interupted);

    DllMatchTickData tick{};
    tick.numMembersA = 2;
    tick.membersA[1].owner = 7;
    tick.mainTime = 100.25;
    MatchTickData data;
    data.Write(tick);
    // The second tick counts one member, so slot 1 keeps owner 7 from the first and the 8 isn't
    // copied. deltaTime is the difference of the main times, 100.5 - 100.25.
    tick.numMembersA = 1;
    tick.membersA[1].owner = 8;
    tick.mainTime = 100.5;
    data.Write(tick);
    EXPECT_EQ(data.membersA[1].owner, 7u);
    EXPECT_EQ(data.deltaTime, 0.25f);
}

TEST_F(MatchRecords, ABotsMaskedNameStaysMasked) {
    DllMatchResultData native{};
    native.numPlayers = 2;
    native.optInKi = native.players[0].isHuman = 1;
    native.players[1].isViolent = 1;
    native.matchType = "Ranked2vs2";
    for (const auto& [name, expected] : {std::pair{"Trainer", "Trainer"}, {"Rolf", "[BOT] Rolf"}}) {
        native.players[1].name = name;
        native.players[1].isViolent = 0;
        EXPECT_EQ(MatchResultData(native).players[1].name, expected);
    }
    // The loop has left the name Rolf in place. With the violent flag set, the stored name stays
    // readable and GetName() does the masking, which covers the mark too.
    native.players[1].isViolent = 1;
    EXPECT_EQ(MatchResultData(native).players[1].name, "[BOT] Rolf");
    EXPECT_EQ(MatchResultData(native).players[1].GetName(), "******");
    EXPECT_EQ(MatchResultData(native).MatchType(), EMatchType::Ranked2vs2);
    // Type names are matched by case, and one that doesn't match gives none.
    native.matchType = "ranked2vs2";
    EXPECT_EQ(MatchResultData(native).MatchType(), EMatchType::none);
}

TEST_F(MatchRecords, ASkillFliesForItsDistanceOrWaitsForItsNextSalvo) {
    Add(7, "GMSK", R"("speed":500,"salves":1,"coolDown":1500,"damage":10,"bulletOffset":0.5,
                      "gMatchSkillAttributes":[{"attribute":0,"modificator":1},{"attribute":1,"modificator":9}])");
    Add(8, "GMSK", R"("speed":500,"salves":3,"salveInterval":250)");
    Read();
    SkillRecords records;
    float interval, cooldown;
    // Distance 5 at speed 500, which works out as 0.5 per second, takes 10 seconds: 20 + 10 = 30.
    // The modificator 9 of attribute 1 doesn't enter the value.
    const auto single = records.GetSkillForStaticId(7, 20, {}, {3, 4}, interval, cooldown, 0.25f, 2, true);
    EXPECT_EQ(single->start, 20);
    EXPECT_EQ(single->end, 30);
    EXPECT_EQ(single->value, 16u);  // 10 x 1.25 x 1.25 = 15.625
    EXPECT_EQ(interval, 0);
    EXPECT_EQ(cooldown, 1.5f);
    // There is no distance to fly, so the end shows the bulletOffset of 0.5 seconds alone. It
    // counts here, where the last argument is false, but not in the call above.
    EXPECT_EQ(records.GetSkillForStaticId(7, 20, {}, {}, interval, cooldown, 0, 0, false)->start, 20.5);
    // With 3 salves, the interval of 250 ms sets the end instead of the 10 seconds of flight.
    EXPECT_EQ(records.GetSkillForStaticId(8, 20, {}, {3, 4}, interval, cooldown, 0, 0, true)->end, 20.25);
    EXPECT_FALSE(records.GetSkillForStaticId(9, 20, {}, {}, interval, cooldown, 0, 0, true));
    EXPECT_EQ(interval, 0);

    // `single` is still held, so its record must not be handed out again. A flag set on one
    // returned record must not show up in the next one either.
    for (int i = 0; i < 100; i++) {
        const auto next = records.GetSkillForStaticId(8, 20, {}, {}, interval, cooldown, 0, 0, true);
        EXPECT_NE(next, single);
        next->isInterupt = true;
    }
    EXPECT_FALSE(records.GetSkillForStaticId(8, 20, {}, {}, interval, cooldown, 0, 0, true)->isInterupt);
}

TEST_F(MatchRecords, ACardTakesAnOddNumberOfCells) {
    Add(11, "GCAR", R"("matchObj":12,"objectCount":1)");
    Add(12, "GMMO", "");
    Read();
    MatchCardData::RegisterPlacementType("line", EPlacementType::LineOfEffect);
    // Volumes 1.25 and 1.5 both take 3 cells, a line of volume 1.5 takes 1, and a card that isn't
    // in the data takes 0.
    const std::tuple<EntityId, const char*, float, int> cases[] = {
        {11, "", 1.25f, 3}, {11, "", 1.5f, 3}, {11, "line", 1.5f, 1}, {3, "", 1.5f, 0}};
    for (const auto& [id, assetId, volume, size] : cases) {
        MatchCardData card;
        card.staticId = id;
        card.assetId = assetId;
        card.colVolume = volume;
        card.UpdateInternalData();
        EXPECT_EQ(card.placementSize, size) << volume << assetId;
    }
}

TEST(ValuePacker, RoundsHalvesToEvenAndKeepsWhatIsOutsideAtTheEdge) {
    // From the lowest bit up, x and y take 11 bits each, then dx and dy 5 each. Zero lies halfway:
    // 1023.5 of 2047 rounds to 1024 and 15.5 of 31 to 16, which gives 0x84200400. Positions beyond
    // 40 and directions beyond 1 give the same bits as the edge.
    const std::tuple<float, float, float, float, std::uint32_t> cases[] = {{0, 0, 0, 0, 0x84200400},
                                                                           {40, -40, 1, -1, 0x07C007FF},
                                                                           {-40, 40, -1, 1, 0xF83FF800},
                                                                           {500, -500, 7, -7, 0x07C007FF}};
    for (const auto& [x, y, dx, dy, packed] : cases) EXPECT_EQ(ValuePacker::PackTransform(x, y, dx, dy), packed);
    const ValuePacker::Transform transform = ValuePacker::UnpackTransform(0x07C007FF);
    EXPECT_EQ(transform.pos, Vec2(40, -40));
    EXPECT_EQ(transform.dir, Vec2(1, -1));
}

TEST(MatchMotion, SmallJumpsFadeAndLargeOnesDoNot) {
    // A jump of 2.5 is shown at once, while 1.5 and 0.3 leave the position at 0 for now. After 400
    // updates of 0.04 s, 16 seconds in all, each has arrived.
    const std::tuple<float, float> cases[] = {{1.5f, 0}, {2.5f, 2.5f}, {0.3f, 0}};  // jump, and its visible part
    for (const auto& [jump, seen] : cases) {
        MatchMotion motion;
        motion.SetPosition({0, 0}, 1, 1, false);
        motion.SetPosition({jump, 0}, 1.1, 1, false);
        EXPECT_EQ(motion.Position().x, seen) << jump;
        for (int i = 0; i < 400; i++) motion.Update(0.04f, 1);
        EXPECT_NEAR(motion.Position().x, jump, 0.01f) << jump;
        EXPECT_FALSE(motion.IsMoving());
    }
    MatchMotion motion;
    motion.SetPosition({0, 0}, 1, 5, true);
    motion.SetPosition({0.2f, 0}, 1.04, 5, false);
    motion.Update(0.04f, 5);
    EXPECT_TRUE(motion.IsMoving());
    // A step of no time must give speed 0, although the unit was moving just before.
    motion.Update(0, 5);  // the match is paused
    EXPECT_EQ(motion.MovingSpeed(), 0);
}

}  // namespace
}  // namespace Korrund
