/*
 * Describes the text of a layer as nested records. PSText holds lists of ranges, and each range
 * gives a from, a to and the character or paragraph style for that stretch; the styles in turn can
 * carry a base style. Unlike in the base styles, the numbers of the two styles here start with the
 * unset marks, so a reader can tell a setting of 0 from one that is missing.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "LayeredDesign/PSBaseStyles.h"

namespace Corvane {

struct PSTextWarp {
    std::string warpStyle;
    float warpValue = 0, warpPerspective = 0, warpPerspectiveOther = 0;
    std::string warpRotate;
    FIELDS(PSTextWarp, warpStyle, warpValue, warpPerspective, warpPerspectiveOther, warpRotate)
};

struct PSTextClickPoint {
    float horizontal = unsetNumber, vertical = 0;
    FIELDS(PSTextClickPoint, horizontal, vertical)
};

struct TextTransform {
    // All six parts are whole numbers, so a factor of 1.5 has no place here. Only xx shows whether
    // the transform was filled in.
    std::int32_t xx = unsetInteger, xy = 0, yx = 0, yy = 0, tx = 0, ty = 0;
    FIELDS(TextTransform, xx, xy, yx, yy, tx, ty)
};

struct PSTextShape {
    // char is a keyword of C++, hence the underscore, and FIELDS has to use the same spelling.
    std::string char_, orientation;
    std::optional<TextTransform> transform;
    std::optional<PSBounds> bounds;
    std::int32_t rowCount = 0, columnCount = 0;
    bool rowMajorOrder = false;
    // spacing starts as unset but the gutters start at 0, so only for spacing can 0 be told from
    // missing.
    std::int32_t rowGutter = 0, columnGutter = 0, spacing = unsetInteger;
    std::string frameBaselineAlignment;
    std::int32_t firstBaselineMinimum = 0;
    FIELDS(PSTextShape, char_, orientation, transform, bounds, rowCount, columnCount, rowMajorOrder, rowGutter,
           columnGutter, spacing, frameBaselineAlignment, firstBaselineMinimum)
};

struct PSTextStyle {
    bool styleSheetHasParent = false;
    // Optional, and separate from styleSheetHasParent: nothing here makes the two agree.
    std::optional<PSTextBaseStyle> baseParentStyle;
    std::string fontPostScriptName, fontName, fontStyleName;
    std::int32_t fontScript = unsetInteger, fontTechnology = unsetInteger;
    bool fontAvailable = false;
    // A float here but an integer in the base styles: 12.5 fits here and would lose its half
    // there.
    float size = unsetNumber, impliedFontSize = unsetNumber;
    std::int32_t horizontalScale = unsetInteger, verticalScale = unsetInteger, tracking = unsetInteger;
    std::string autoKern, digitSet, textLanguage;
    std::optional<PSColor> color, strokeColor;
    // Flags have no mark for unset, so false means either off or not given.
    bool syntheticBold = false, syntheticItalic = false, autoLeading = false;
    std::string fontCaps, baseline, otbaseline, strikethrough, underline, lineCap, lineJoin;
    std::int32_t leading = unsetInteger;
    FIELDS(PSTextStyle, styleSheetHasParent, baseParentStyle, fontPostScriptName, fontName, fontStyleName, fontScript,
           fontTechnology, fontAvailable, size, impliedFontSize, horizontalScale, verticalScale, tracking, autoKern,
           digitSet, textLanguage, color, strokeColor, syntheticBold, syntheticItalic, autoLeading, fontCaps, baseline,
           otbaseline, strikethrough, underline, lineCap, lineJoin, leading)
};

struct PSTextStyleRange {
    // A range that was never filled has from at 2147483647 and to at 0, so it is empty for a loop
    // that counts up from one to the other.
    std::int32_t from = unsetInteger, to = 0;
    std::optional<PSTextStyle> textStyle;
    FIELDS(PSTextStyleRange, from, to, textStyle)
};

struct PSParagraphStyle {
    bool styleSheetHasParent = false;
    std::string align, justificationMethodType;
    bool hyphenate = false;
    std::int32_t firstLineIndent = unsetInteger, impliedFirstLineIndent = unsetInteger, startIndent = unsetInteger,
                 impliedStartIndent = unsetInteger, endIndent = unsetInteger, impliedEndIndent = unsetInteger,
                 spaceBefore = unsetInteger, impliedSpaceBefore = unsetInteger, spaceAfter = unsetInteger,
                 impliedSpaceAfter = unsetInteger, dropCapMultiplier = unsetInteger;
    float autoLeadingPercentage = unsetNumber;
    std::string leadingType, directionType, singleWordJustification;
    std::int32_t defaultTabWidth = unsetInteger;
    // Settings of characters, although a paragraph style holds them: PSParagraphBaseStyle has no
    // indents or spacing between paragraphs that could stand in for unset ones above.
    std::optional<PSParagraphBaseStyle> defaultStyle;
    FIELDS(PSParagraphStyle, styleSheetHasParent, align, justificationMethodType, hyphenate, firstLineIndent,
           impliedFirstLineIndent, startIndent, impliedStartIndent, endIndent, impliedEndIndent, spaceBefore,
           impliedSpaceBefore, spaceAfter, impliedSpaceAfter, dropCapMultiplier, autoLeadingPercentage, leadingType,
           directionType, singleWordJustification, defaultTabWidth, defaultStyle)
};

struct PSParagraphStyleRange {
    // Starts out like PSTextStyleRange. The two kinds of range are kept in separate lists, and
    // nothing here makes their borders coincide.
    std::int32_t from = unsetInteger, to = 0;
    std::optional<PSParagraphStyle> paragraphStyle;
    FIELDS(PSParagraphStyleRange, from, to, paragraphStyle)
};

struct PSText {
    std::string styleId, textKey;
    std::optional<PSTextWarp> warp;
    std::string orientation;
    std::vector<PSTextStyleRange> textStyleRange;
    std::vector<PSParagraphStyleRange> paragraphStyleRange;
    std::vector<PSTextShape> textShape;
    std::optional<PSBounds> boundingBox, bounds;
    std::optional<PSTextClickPoint> textClickPoint;
    FIELDS(PSText, styleId, textKey, warp, orientation, textStyleRange, paragraphStyleRange, textShape, boundingBox,
           bounds, textClickPoint)
};

}  // namespace Corvane
