/*
 * Checks what is left of a rectangle after others are cut out of it, and how neighbours and linked
 * shapes are judged.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/RectExtensions.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

constexpr Rect ten{0, 0, 10, 10};

TEST(RectExtensions, Substract) {
    // The bands above and below keep the full width; the side pieces get only the height of the
    // cut.
    EXPECT_THAT(Substract(ten, Rect{2, 2, 4, 4}),
                ElementsAre(Rect{0, 6, 10, 4}, Rect{0, 0, 10, 2}, Rect{0, 2, 2, 4}, Rect{6, 2, 4, 4}));
    EXPECT_THAT(Substract(ten, ten), ElementsAre());
    EXPECT_THAT(Substract(ten, Rect{-5, -5, 20, 20}), ElementsAre());
    EXPECT_THAT(Substract(ten, Rect{10, 0, 5, 10}), ElementsAre(ten));

    // The upper band is removed completely; the rest is still cut by all rectangles of the list.
    const Rect others[] = {{0, 4, 10, 2}, {0, 6, 10, 4}, {0, 0, 5, 10}};
    // The first cut leaves heights 0 to 4 and 6 to 10, the second takes the latter, the third
    // halves the former.
    EXPECT_THAT(Substract(ten, others), ElementsAre(Rect{5, 0, 5, 4}));
}

TEST(RectExtensions, NeighboursAndShapes) {
    EXPECT_TRUE(IsIntersectOrNextTo(ten, {10, 0, 5, 10}));
    EXPECT_FALSE(IsIntersectOrNextTo(ten, {10, 10, 5, 5}));
    EXPECT_FALSE(ContainsLinkedShape(ten, ToLinkedShape(ten)));
    EXPECT_TRUE(ContainsLinkedShape(ten, ToLinkedShape({0, 0, 9, 9})));
}

}  // namespace
}  // namespace Corvane
