/*
 * Compares the texts and colours that UIConfiguration gives to the interface with fixed
 * expectations: time spans, amounts with the pictures of their currencies, and the palette. Both
 * tests of texts reset the localisation before they format anything, so the expected strings do
 * not depend on what ran earlier in the process.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {
namespace {

TEST(UIConfiguration, TimeSpansHaveTheirTwoLargestUnits) {
    Localisation::Reset();
    constexpr std::int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
    // Spans are in milliseconds. The second unit is the one right below the first, or nothing: 2
    // days and 30 minutes are "2d", because the hours between them are zero. Zero still has a
    // text, while a negative span becomes a dash.
    const std::pair<std::int64_t, std::string> spans[] = {{2 * day + 5 * hour + 30 * minute, "2d 5h"},
                                                          {2 * day + 30 * minute, "2d"},
                                                          {3 * hour + 59 * second, "3h"},
                                                          {3 * hour + 7 * minute, "3h 7min"},
                                                          {12 * minute, "12min"},
                                                          {12 * minute + 5 * second, "12min 5s"},
                                                          {45 * second, "45s"},
                                                          {0, "0s"},
                                                          {-second, "-"}};
    for (const auto& [span, text] : spans) EXPECT_EQ(UIConfiguration::GetFormatedTimeSpan(span), text);
    // Without the unit names only the numbers remain, still separated by a space.
    EXPECT_EQ(UIConfiguration::GetFormatedTimeSpan(2 * day + 5 * hour, false), "2 5");
}

TEST(UIConfiguration, AmountsHaveThePicturesOfTheirCurrencies) {
    Localisation::Reset();
    EXPECT_EQ(UIConfiguration::FormatQuantity(0), "-");
    EXPECT_EQ(UIConfiguration::FormatQuantity(1500), "<size=80%>x</size>1,500");
    EXPECT_EQ(UIConfiguration::FormatCardQuantity(3, RarityMode::Epic), "<size=80%>x</size>3 <sprite=2>");
    EXPECT_EQ(UIConfiguration::FormatCost(1200, Currency::Gold), "1,200 <sprite=5>");
    // Premium prices are counted in hundredths: 499 is shown as $4.99.
    EXPECT_EQ(UIConfiguration::FormatCost(499, Currency::Premium), "$4.99");
    // The id decides the form: a picture before the number, a name behind it, or for 12345 the
    // number alone.
    EXPECT_EQ(UIConfiguration::FormatResourceById(1000, 112), "<sprite=6> 1,000");
    EXPECT_EQ(UIConfiguration::FormatResourceById(1000, 318513540), "1,000 ticket_name");
    EXPECT_EQ(UIConfiguration::FormatResourceById(1000, 12345), "1,000");
    EXPECT_EQ(UIConfiguration::FormatResource(100, 5), "100");
}

TEST(UIConfiguration, ThePaletteIsLighterAmongBlues) {
    const auto near = [](Color a, Color b) {
        // The differences of the three channels are added up, so 0.02 is the tolerance for the
        // whole colour.
        return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 0.02f;
    };
    // The smallest channel follows from the two numbers: 0.5 * (1 - 0.85) = 0.075, and for the
    // blue below 0.7 * (1 - 0.75) = 0.175.
    EXPECT_TRUE(near(UIConfiguration::GetColor(0), {0.5f, 0.078f, 0.075f}));  // red, saturation 0.85, value 0.5
    EXPECT_TRUE(near(UIConfiguration::GetColor(12), {0.175f, 0.18f, 0.7f}));  // blue, 0.75, 0.7
    EXPECT_EQ(UIConfiguration::GetColor(20), UIConfiguration::GetColor(0));
    EXPECT_EQ(UIConfiguration::GetColor(-1), UIConfiguration::GetColor(0));
}

}  // namespace
}  // namespace Korrund
