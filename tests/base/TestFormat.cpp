/*
 * Checks Format(), which fills numbers, plural forms and dates into patterns by the rules of a
 * language. The language is global and set through SetFormatLanguage(), so it applies to every
 * later call until it changes. Most cases are tables of pattern, value and expected text.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "base/Format.h"

namespace Corvane {
namespace {

// Goes back to English after each test, which the tests count on when they start without setting a
// language.
class FormatTest : public testing::Test {
protected:
    ~FormatTest() override { SetFormatLanguage("en"); }
};

TEST_F(FormatTest, Numbers) {
    const Value word = "x";
    const struct {
        const char* pattern;
        FormatValue value;
        const char* text;
    } cases[] = {
        {"{0}", 0.1f, "0.1"},
        {"{0}", -1234567, "-1234567"},
        {"{0}", 18446744073709551615u, "18446744073709551615"},
        {"{0}", 1e21, "1000000000000000000000"},
        {"{0}", word, "x"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", 999, "999"},
        {"{0:N0}", 999.5, "1,000"},
        {"{0:N0}", 0, "0"},
        {"{0:N2}", -1234.5, "-1,234.50"},
        {"{0:N1}", 2.25f, "2.3"},
        {"{0:N1}", 2.75f, "2.8"},
        {"{0:N888888888}", 0.5, "0.500000000000000"},
        {"{0:0.}", 2.5f, "3"},
        {"{0:0.}", 3.5f, "4"},
        {"{0:0.}", -0.4f, "0"},
        {"{0:0.}", 0.5f, "1"},
        {"{0:0.#}", 0.15f, "0.2"},  // rounds the decimal digits, not the binary value
        {"{0:0.#}", 9.96f, "10"},
        {"{0:0.#}", 1200, "1200"},
        {"{0:#.#}s", 0.5f, ".5s"},
        {"{0:#.#}", 0, ""},
        {"{0:0.##%}", 0.125, "12.5%"},
        {"{0:00}", 7, "07"},
        {"+{0:0.}%", 25.0f, "+25%"},
        {"{{{0}}}", 5, "{5}"},
        {"{1}", 5, "{1}"},
        {"{0", 5, "{0"},
        {"{x}", 5, "{x}"},
    };
    for (const auto& [pattern, value, text] : cases) EXPECT_EQ(Format(pattern, value), text) << pattern;
    SetFormatLanguage("de");
    // The values may appear in another order than they are passed, and German swaps the two
    // separators.
    EXPECT_EQ(Format("{1:N1} {0}", "kb", 12345.67), "12.345,7 kb");
}

TEST_F(FormatTest, WordsFollowTheirNumber) {
    const struct {
        const char* language;
        const char* pattern;
        // The lists are written directly into the braces of the table, which keeps their arrays
        // alive as long as the table itself.
        std::initializer_list<std::pair<FormatValue, const char*>> texts;
    } cases[] = {
        {"en",
         "Win {0:one=# battle|other=# battles}!",
         {{0, "Win 0 battles!"}, {1, "Win 1 battle!"}, {0.5, "Win 1 battle!"}, {1234, "Win 1,234 battles!"}}},
        {"en", "{0:other=all}", {{1, "all"}}},  // the last form replaces missing ones
        {"en", "{0:one=#|other=# of #}", {{2, "2 of 2"}, {"x", "x of x"}}},
        {"fr", "{0:one=a|other=b}", {{0, "a"}, {1, "a"}, {2, "b"}}},
        {"ru",
         "{0:one=# бой|few=# боя|many=# боёв}",
         {{1, "1 бой"},
          {3, "3 боя"},
          {5, "5 боёв"},
          {11, "11 боёв"},
          {21, "21 бой"},
          {112, "112 боёв"},
          {-2, "-2 боя"}}},
        {"ar",
         "{0:one=a|two=b|few=c|many=d|other=e}",
         {{0, "e"}, {1, "a"}, {2, "b"}, {10, "c"}, {11, "d"}, {99, "d"}, {101, "e"}, {103, "c"}}},
        {"he", "{0:one=a|two=b|other=c}", {{1, "a"}, {2, "b"}, {21, "c"}}},
        {"ko", "{0:one=a|other=b}", {{1, "b"}}},
    };
    for (const auto& [language, pattern, texts] : cases) {
        SetFormatLanguage(language);
        for (const auto& [value, text] : texts) EXPECT_EQ(Format(pattern, value), text) << language;
    }
}

TEST_F(FormatTest, Dates) {
    setenv("TZ", "UTC-2", 1);  // two hours ahead of UTC
    // Makes the C library read the changed variable. The same is needed after it is removed below.
    tzset();
    const Time time{1709643840000};  // 2024-03-05 13:04 UTC
    EXPECT_EQ(Format("{0:f}", time), "Tuesday, March 5, 2024 3:04 PM");
    // Three hours before 15:04 local time is 12:04, which must be written as 12 PM and not as 0.
    EXPECT_EQ(Format("{0:d}|{0:t}", time.AddSeconds(-3 * 3600)), "3/5/2024|12:04 PM");
    SetFormatLanguage("es");
    EXPECT_EQ(Format("{0:D}", time), "martes, 5 de marzo de 2024");
    SetFormatLanguage("ko");
    EXPECT_EQ(Format("{0:f}", time), "2024년 3월 5일 화요일 오후 3:04");
    unsetenv("TZ");
    tzset();
}

}  // namespace
}  // namespace Corvane
