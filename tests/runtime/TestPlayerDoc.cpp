/*
 * Reads a pass from JSON, copies it and checks which members the copy keeps.
 */
#include <gtest/gtest.h>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "base/Json.h"

namespace Korrund {
namespace {

TEST(PlayerDoc, CopyOfAPassKeepsWhatIsCompared) {
    const auto pass = FromJson<WarPassData>(
        R"({"bought":{"epoch_time":12},"id":"p","entity":7,"tokens":5,"steps":[{"tier":1,"paid":true}],"medals":500})");
    const WarPassData copy = pass.Copy();
    EXPECT_EQ(ToJson(copy.steps), ToJson(pass.steps));
    EXPECT_EQ(copy.bought.epoch_time, 12);
    EXPECT_EQ(copy.tokens, 5);
    // The medals and the entity are left out: 500 and 7 in the source become 0.
    EXPECT_EQ(copy.medals, 0);
    EXPECT_EQ(copy.entity, 0u);
}

}  // namespace
}  // namespace Korrund
