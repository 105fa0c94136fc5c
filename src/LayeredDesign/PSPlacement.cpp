/*
 * Writes rectangles and borders as text and holds the RECORD lines for the placement records.
 */
#include "LayeredDesign/PSPlacement.h"

#include "base/Format.h"

namespace Corvane {

std::string PSRect::Text() const {
    const auto text = [](const std::optional<PSVector>& vector) {
        // A missing corner becomes empty text: with only max at (1, 0.5) the result is " min : ,
        // max : (1.00, 0.50)".
        return vector ? Format("({0:0.00}, {1:0.00})", vector->x, vector->y) : std::string();
    };
    return Format(" min : {0}, max : {1}", text(min), text(max));
}

std::string PSBounds::Text() const {
    return Format("left: {0}, top: {1}, right: {2}, bottom: {3}", left, top, right, bottom);
}

RECORD(PSVector)
RECORD(PSRect)
RECORD(PSBounds)
RECORD(PSTransform)
RECORD(PSColor)

}  // namespace Corvane
