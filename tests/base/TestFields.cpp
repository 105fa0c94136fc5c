/*
 * Checks how records turn into JSON and back. The types below declare their members once through
 * macros, and ToJson(), FromJson() and ReadJson() work from these lists. FromJson() makes a new
 * record, while ReadJson() writes into an existing one and leaves alone what the text does not
 * mention.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <limits>

#include "base/Error.h"
#include "base/Json.h"

namespace Corvane {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

ENUM(Colour, Red, Green = 5, Blue)

struct Inner {
    int depth = 7;
    // A vector of the type that is still being defined is allowed, and it gives the tests nesting
    // of any depth.
    std::vector<Inner> children;
    FIELDS(Inner, depth, children)
};
RECORD(Inner)

struct Answer {
    std::string result;
    FIELDS(Answer, result)
};
RECORD(Answer)

struct Everything : Answer {
    std::uint64_t id = 0;
    std::int8_t small = 0;
    float ratio = 0;
    bool template_ = false;
    Colour colour = Colour::Red;
    std::optional<Inner> inner;
    std::vector<std::string> names;
    std::array<int, 2> pair{};
    RawJson rest;
    // The members of the base come first in the output, then these in the order of the list. The
    // underscore of template_, needed because the plain word is a keyword, does not appear in the
    // JSON.
    FIELDS_FROM(Everything, Answer, id, small, ratio, template_, colour, inner, names, pair, rest)
};
RECORD(Everything)

TEST(Fields, JsonComesBackAsItWentOut) {
    // Uses values that break easily: the largest 64-bit number, which a double can't hold, the
    // lowest 8-bit one, and a float that must come out as 0.1 without further digits. The
    // comparison is by text, so the order of members counts too.
    const std::string text =
        R"({"result":"a\"b\\\n\u0001é","id":18446744073709551615,"small":-128,"ratio":0.1,"template":true,"colour":5,)"
        R"("inner":{"depth":1,"children":[{"depth":2,"children":[]}]},"names":["x",""],"pair":[3,4],"rest":{"a":[1,2]}})";
    const auto record = FromJson<Everything>(text);
    EXPECT_EQ(record.colour, Colour::Green);
    EXPECT_EQ(record.inner->children.at(0).depth, 2);
    EXPECT_EQ(ToJson(record), text);
}

TEST(Fields, AnyTextCanBeReadAgain) {
    // Each byte that is not valid UTF-8 becomes one question mark, so the encoded surrogate gives
    // three and the cut off character at the end two. Valid characters stay.
    const Answer answer{"\xff\xc3 \xc3\xa9 \xf0\x9f\x90\xb8 \xed\xa0\x80 \xf0\x9f"};
    EXPECT_EQ(FromJson<Answer>(ToJson(answer)).result, "?? \xc3\xa9 \xf0\x9f\x90\xb8 ??? ??");
}

TEST(Fields, AnyNumberCanBeReadAgain) {
    const auto comesBack = [](auto number) { return FromJson<decltype(number)>(ToJson(number)) == number; };
    for (int exponent = -1074; exponent < 1024; exponent++) {
        // The factor sets all bits of the significand, which needs the most digits. The exponents
        // run from the smallest double to the largest.
        const double number = std::ldexp(1, exponent) * (2 - std::numeric_limits<double>::epsilon());
        EXPECT_TRUE(comesBack(number)) << number;
        const auto rounded = static_cast<float>(std::ldexp(2 - std::numeric_limits<float>::epsilon(), exponent));
        // Most of these exponents are beyond a float. Large ones become infinite and are skipped,
        // small ones become 0 and must still come back.
        EXPECT_TRUE(!std::isfinite(rounded) || comesBack(rounded)) << rounded;
    }
}

TEST(Fields, AbsentMembersKeepTheirValues) {
    Everything record;
    record.small = 3;
    // The text below gives inner only children, so this depth has to stay 9. The new child has no
    // earlier value and gets the default 7. 2.0 is accepted as an integer, as it has no fraction.
    record.inner.emplace().depth = 9;
    ReadJson(R"({"unknown":{"x":1},"colour":"Blue","inner":{"children":[{}]},"id":2.0})", record);
    EXPECT_EQ(record.small, 3);
    EXPECT_EQ(record.id, 2u);
    EXPECT_EQ(record.colour, Colour::Blue);
    EXPECT_EQ(record.inner->depth, 9);
    EXPECT_EQ(record.inner->children.at(0).depth, 7);
    ReadJson(R"({"inner":null})", record);
    EXPECT_FALSE(record.inner);
}

TEST(Fields, ErrorsNameTheMember) {
    // Wrong values are reported with their path, where list positions count from 0. Broken JSON
    // has no path yet, so its line is given, counted from 1.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"small":128})", "small: 128 is not a 8-bit integer"},
        {R"({"id":-1})", "id: -1 is not a 64-bit integer"},
        {R"({"id":1.5})", "id: 1.5"},
        {R"({"inner":{"children":[{},{"depth":"x"}]}})", R"(inner.children[1].depth: "x")"},
        {R"({"colour":"Mauve"})", "colour"},
        {R"({"pair":[1,2,3]})", "pair"},
        {"{\n\"id\":1,\n\"names\":[\"a\" \"b\"],\n\"small\":2}", "JSON, line 3"},
        {"{\n\"id\":1", "JSON, line 2"},
    };
    for (const auto& [text, message] : cases)
        EXPECT_THAT([&] { FromJson<Everything>(text); }, ThrowsMessage<Error>(HasSubstr(message))) << text;
}

}  // namespace
}  // namespace Corvane
