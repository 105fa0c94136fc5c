#include "content/GameData.h"

#include <gmock/gmock.h>

namespace Korrund {
namespace {

const EntityNames names = {{"Gold", 51}, {"skill_newt", 3009}};

std::string Read(const std::string& component) {
    return NumbersForNames(R"({"Childs":[{"id":7,"name":"x","Components":[)" + component + "]}]}", names);
}

std::string Made(const std::string& component) {
    return R"({"Childs":[{"id":7,"name":"x","Components":[)" + component + "]}]}";
}

TEST(GameData, NamesBecomeTheNumbersThatTheGameReads) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Rtti":"GMatchMobile","gMatchObj":{"targetType":"Mobile","skillSlotMain":"skill_newt"}})",
         R"({"Rtti":1196248399,"gMatchObj":{"targetType":1,"skillSlotMain":3009}})"},
        {R"({"Rtti":"GMatchMobile","gMatchObj":{"gMatchObjAttributes":[{"attribute":"MainDamage","absolute":0.5}]}})",
         R"({"Rtti":1196248399,"gMatchObj":{"gMatchObjAttributes":[{"attribute":5,"absolute":0.5}]}})"},
        {R"({"Rtti":"GCard","gCard":{"rarity":"Epic","matchObj":"skill_newt"}})",
         R"({"Rtti":1195589970,"gCard":{"rarity":2,"matchObj":3009}})"},
        // other texts and numbers are unchanged
        {R"({"Rtti":"Avatar","gItem":{"assetId":"Gold"}})", R"({"Rtti":1195464257,"gItem":{"assetId":"Gold"}})"},
        {R"({"Rtti":1196248399,"gMatchObj":{"targetType":1}})", R"({"Rtti":1196248399,"gMatchObj":{"targetType":1}})"},
    };
    for (const auto& [written, read] : cases) EXPECT_EQ(Read(written), Made(read));
    EXPECT_EQ(NumbersForNames(R"({"Entities":[{"Id":"Gold","Team":1}]})", names),
              R"({"Entities":[{"Id":51,"Team":1}]})")
        << "a map";
}

TEST(GameData, APlanOfEventsIsRepeatedUntilItsLastYear) {
    EXPECT_EQ(Read(R"({"Rtti":"GEventPlanner","gEventPlaner":{"repeated":{"weeks":26,"untilYear":2028},"events":[
                       {"start":1797501600000,"end":1797847200000,"event":"Gold","guid":"rain"}]}})"),
              Made(R"({"Rtti":1195724876,"gEventPlaner":{"events":[)"
                   R"({"start":1797501600000,"end":1797847200000,"event":51,"guid":"rain_20261217"},)"
                   R"({"start":1813226400000,"end":1813572000000,"event":51,"guid":"rain_20270617"},)"
                   R"({"start":1828951200000,"end":1829296800000,"event":51,"guid":"rain_20271216"}]}})"));
}

TEST(GameData, AMistakeIsNamedWithItsEntity) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Rtti":"GMatchMobil"})", R"(entity "x": no component is called "GMatchMobil")"},
        {R"({"Rtti":"GMatchMobile","skillSlotMain":"skill_nut"})",
         R"(entity "x": skillSlotMain: no entity is called "skill_nut")"},
        {R"({"Rtti":"GMatchMobile","targetType":"Walker"})", R"(entity "x": targetType: "Walker" is none of Static,)"},
        {R"({"Rtti":"GEventPlanner","gEventPlaner":{"repeated":{"weeks":0,"untilYear":2028},"events":[]}})",
         R"(entity "x": repeated: "weeks" must be at least 1)"},
    };
    for (const auto& [written, words] : cases)
        EXPECT_THAT([&] { Read(written); }, testing::ThrowsMessage<std::exception>(testing::StartsWith(words)));

    EntityNames twice = names;
    EXPECT_ANY_THROW(CollectEntityNames(R"({"Childs":[{"id":8,"name":"Gold"}]})", twice));
}

}  // namespace
}  // namespace Korrund
