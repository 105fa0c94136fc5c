/*
 * Asks the library for text files and for single entities by number, and checks that a bad path is
 * refused and that an unknown number or component gives an empty string instead of null.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/clientdll/Phone.h"

using testing::HasSubstr;
using testing::StartsWith;

TEST(GameData, ServesFilesAndEntities) {
    Phone phone;
    phone.Start();
    DllTextBuffer text{};
    ASSERT_TRUE(NATIVE_CALL(phone, LoadTextFile, "gdata:cards.json", &text));
    // The size leaves out the terminating zero that the buffer has nevertheless.
    EXPECT_EQ(std::string_view(text.buffer).size(), text.size);
    for (const char* path : {"gdata:../README.md", "gdata:/etc/hostname", "gdata:none.json", "gdata:", "gdata:maps"})
        EXPECT_FALSE(NATIVE_CALL(phone, LoadTextFile, path, &text)) << path;

    EXPECT_THAT(NATIVE_CALL(phone, JsonGetEntity, 2u), StartsWith(R"({"id":2,)"));
    EXPECT_STREQ(NATIVE_CALL(phone, JsonGetEntity, 0u), "");
    EXPECT_THAT(NATIVE_CALL(phone, JsonGetEntityComponent, 2u, "GITR"), HasSubstr("gInitialTransaction"));
    EXPECT_STREQ(NATIVE_CALL(phone, JsonGetEntityComponent, 2u, "GCAR"), "");
}
