/*
 * Reads entities from short JSON texts and checks which value wins when a member is given twice,
 * which component types an object answers to, and how errors name the place they come from. With()
 * wraps component texts into entity 7 "Frog", and that name then turns up in the expected
 * messages.
 */
#include <gmock/gmock.h>

#include "Tovrenn.StaticData/EntityReader.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "base/Error.h"

namespace Korrund {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// The text is pasted between the brackets of the array, so one argument can hold several
// components, separated by commas, or something that isn't an object at all, such as 3.
Entity With(const std::string& component) {
    return ReadEntity(R"({"id":7,"name":"Frog","Components":[)" + component + "]}");
}

// The flat rarity 1 comes after gCard in the text and still loses to the 2 inside it, so position
// doesn't decide between flat and nested. With assetId in two nested objects, "a" from gItem
// replaces "b" from gCard.
TEST(EntityReader, MembersInNamedObjectsOverrideTheOthers) {
    const Entity entity = With(R"({"Rtti":1195589970,"gCard":{"rarity":2,"assetId":"b","commandPoints":3},"rarity":1,
        "COMMANDPOINTS":9,"gItem":{"assetId":"a"},"gData":{"Tags":[{"Tag":"robot"}]},"EntityComponent":{"fileVersion":4}})");
    const auto* card = GetComponent<GCard>(&entity);
    ASSERT_TRUE(card);
    EXPECT_EQ(card->rarity, 2);
    EXPECT_EQ(card->commandPoints, 3);
    EXPECT_EQ(card->assetId, "a");
    EXPECT_EQ(card->fileVersion, 4);
    EXPECT_TRUE(card->HasTag("robot"));
}

TEST(EntityReader, AComponentAnswersAsItsBases) {
    const Entity titan = With(R"({"Rtti":1196250185,"speed":1500,"health":3})");
    EXPECT_EQ(GetComponent<GMatchObj>(&titan)->health, 3);
    EXPECT_EQ(GetComponent<GMatchMobile>(&titan)->speed, 1500);
    EXPECT_FALSE(GetComponent<GMatchStatic>(&titan));
    // The second component has an Rtti of no known type and the third has none, yet both are kept
    // in their order, and the last still gets its fileVersion.
    const Entity emote = With(R"({"Rtti":1195724111},{"Rtti":5,"rarity":1},{"fileVersion":2})");
    EXPECT_EQ(GetComponent<GItem>(&emote)->Rtti, 1195724111);
    EXPECT_FALSE(GetComponent<GData>(&emote) == nullptr);
    EXPECT_EQ(emote.Components.size(), 3u);
    EXPECT_EQ(emote.Components[2]->fileVersion, 2);
}

TEST(EntityReader, ErrorsNameEntityAndMember) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Rtti":"GCAR"})", R"(entity 7 "Frog": Components[0].Rtti: "GCAR")"},
        {R"({"Rtti":1195589970},{"Rtti":1195589970,"gCard":{"rarity":"x"}})", "Components[1].gCard.rarity: \"x\""},
        {R"({"Rtti":1195589970,"rarity":{}})", "Components[0].rarity"},
        {R"({"Rtti":1162761305})", "is not a component"},
        {"3", "Components[0]: 3 is not a object"},
    };
    for (const auto& [component, message] : cases)
        EXPECT_THAT([&] { With(component); }, ThrowsMessage<Error>(HasSubstr(message))) << component;
    // The fault lies in a child, and the message has to name that child, 2 "B", rather than the
    // enclosing entity 1. ThrowsMessage calls the lambda itself, which is why the read is wrapped
    // in one.
    EXPECT_THAT(
        [] { ReadRoot(R"({"Childs":[{"id":1,"name":"A","Childs":[{"id":2,"name":"B","Rtti":1195589970}]}]})"); },
        ThrowsMessage<Error>(HasSubstr(R"(entity 2 "B")")));
}

}  // namespace
}  // namespace Korrund
