/*
 * Holds the character settings at the base of text and paragraph styles, as plain data with no
 * behaviour. Both records name their members a second time in FIELDS, and the larger style records
 * contain them as optional parts. Numbers start at 0, flags at false and strings empty, so a
 * setting that was never filled in looks the same as one that holds that value. Only the colours
 * can be absent.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "LayeredDesign/PSPlacement.h"

namespace Corvane {

// What the characters of a text style are based on.
struct PSTextBaseStyle {
    std::string fontPostScriptName, fontName, fontStyleName;
    std::int32_t fontScript = 0, fontTechnology = 0;
    bool fontAvailable = false;
    // Whole numbers only, whereas impliedFontSize below can hold a fraction such as 12.5.
    std::int32_t size = 0;
    float impliedFontSize = 0;
    std::int32_t horizontalScale = 0, verticalScale = 0;
    bool syntheticBold = false, syntheticItalic = false, autoLeading = false;
    std::int32_t tracking = 0, baselineShift = 0, impliedBaselineShift = 0, characterRotation = 0;
    std::string autoKern, fontCaps, digitSet, dirOverride, kashidas, diacVPos;
    std::int32_t diacXOffset = 0, diacYOffset = 0, markYDistFromBaseline = 0;
    std::string baseline, otbaseline, strikethrough, underline;
    std::int32_t underlineOffset = 0;
    // Independent flags: several can be true at once, unlike the settings kept as strings, which
    // hold one value each.
    bool ligature = false, altligature = false, contextualLigatures = false, alternateLigatures = false,
         oldStyle = false, fractions = false, ordinals = false, swash = false, titling = false, connectionForms = false,
         stylisticAlternates = false, ornaments = false, justificationAlternates = false;
    std::string figureStyle;
    bool proportionalMetrics = false, kana = false, italics = false, ruby = false;
    std::string baselineDirection, textLanguage, japaneseAlternate;
    std::int32_t mojiZume = 0;
    std::string gridAlignment;
    bool enableWariChu = false;
    std::int32_t wariChuCount = 0, wariChuLineGap = 0;
    // The one wariChu number that can hold a fraction; the counts and the gap around it are
    // integers.
    float wariChuScale = 0;
    std::int32_t wariChuWidow = 0, wariChuOrphan = 0;
    std::string wariChuJustification;
    std::int32_t tcyUpDown = 0, tcyLeftRight = 0, leftAki = 0, rightAki = 0, jiDori = 0;
    bool noBreak = false;
    // Without a value no colour was given. That differs from black, which is a PSColor with all
    // three parts at 0.
    std::optional<PSColor> strokeColor;
    bool fill = false, stroke = false, fillFirst = false, fillOverPrint = false, strokeOverPrint = false;
    std::string lineCap, lineJoin;
    std::int32_t lineWidth = 0, miterLimit = 0, lineDashoffset = 0;
    // Stands after the line settings here, but next to strokeColor in the paragraph record.
    std::optional<PSColor> color;
    std::int32_t leading = 0;
    // Repeats each member in the order of its declaration. A new member belongs in both places;
    // one that stands only above is unknown to whatever works through FIELDS.
    FIELDS(PSTextBaseStyle, fontPostScriptName, fontName, fontStyleName, fontScript, fontTechnology, fontAvailable,
           size, impliedFontSize, horizontalScale, verticalScale, syntheticBold, syntheticItalic, autoLeading, tracking,
           baselineShift, impliedBaselineShift, characterRotation, autoKern, fontCaps, digitSet, dirOverride, kashidas,
           diacVPos, diacXOffset, diacYOffset, markYDistFromBaseline, baseline, otbaseline, strikethrough, underline,
           underlineOffset, ligature, altligature, contextualLigatures, alternateLigatures, oldStyle, fractions,
           ordinals, swash, titling, connectionForms, stylisticAlternates, ornaments, justificationAlternates,
           figureStyle, proportionalMetrics, kana, italics, ruby, baselineDirection, textLanguage, japaneseAlternate,
           mojiZume, gridAlignment, enableWariChu, wariChuCount, wariChuLineGap, wariChuScale, wariChuWidow,
           wariChuOrphan, wariChuJustification, tcyUpDown, tcyLeftRight, leftAki, rightAki, jiDori, noBreak,
           strokeColor, fill, stroke, fillFirst, fillOverPrint, strokeOverPrint, lineCap, lineJoin, lineWidth,
           miterLimit, lineDashoffset, color, leading)
};

// The same for the characters of a paragraph style. The two lists differ in places; their order is that of the export.
struct PSParagraphBaseStyle {
    // Four members of the text record have no counterpart here: impliedFontSize,
    // impliedBaselineShift, markYDistFromBaseline and japaneseAlternate. Code that fills a text
    // record from this one has to get them elsewhere or leave them at their defaults.
    std::string fontPostScriptName, fontName, fontStyleName;
    std::int32_t fontScript = 0, fontTechnology = 0;
    bool fontAvailable = false;
    // There is no implied size beside it, so this whole number is all that the record knows of the
    // size.
    std::int32_t size = 0, horizontalScale = 0, verticalScale = 0;
    bool syntheticBold = false, syntheticItalic = false, autoLeading = false;
    std::int32_t tracking = 0, baselineShift = 0, characterRotation = 0;
    std::string autoKern, fontCaps, digitSet, dirOverride, kashidas, diacVPos;
    std::int32_t diacXOffset = 0, diacYOffset = 0;
    std::string baseline, otbaseline, strikethrough, underline;
    std::int32_t underlineOffset = 0;
    bool ligature = false, altligature = false, contextualLigatures = false, alternateLigatures = false,
         oldStyle = false, fractions = false, ordinals = false, swash = false, titling = false, connectionForms = false,
         stylisticAlternates = false, ornaments = false, justificationAlternates = false;
    std::string figureStyle;
    bool proportionalMetrics = false, kana = false, italics = false, ruby = false;
    std::string baselineDirection, textLanguage;
    std::int32_t mojiZume = 0;
    std::string gridAlignment;
    bool enableWariChu = false;
    std::int32_t wariChuCount = 0, wariChuLineGap = 0;
    float wariChuScale = 0;
    std::int32_t wariChuWidow = 0, wariChuOrphan = 0;
    std::string wariChuJustification;
    std::int32_t tcyUpDown = 0, tcyLeftRight = 0, leftAki = 0, rightAki = 0, jiDori = 0;
    bool noBreak = false;
    // Declared together, unlike in the text record, where the line settings stand between them.
    // Either can be absent without the other.
    std::optional<PSColor> color, strokeColor;
    bool fill = false, stroke = false, fillFirst = false, fillOverPrint = false, strokeOverPrint = false;
    std::string lineCap, lineJoin;
    std::int32_t lineWidth = 0, miterLimit = 0, lineDashoffset = 0, leading = 0;
    // The order is that of this record's own declarations. A list copied from PSTextBaseStyle
    // wouldn't compile, as it names members that don't exist here.
    FIELDS(PSParagraphBaseStyle, fontPostScriptName, fontName, fontStyleName, fontScript, fontTechnology, fontAvailable,
           size, horizontalScale, verticalScale, syntheticBold, syntheticItalic, autoLeading, tracking, baselineShift,
           characterRotation, autoKern, fontCaps, digitSet, dirOverride, kashidas, diacVPos, diacXOffset, diacYOffset,
           baseline, otbaseline, strikethrough, underline, underlineOffset, ligature, altligature, contextualLigatures,
           alternateLigatures, oldStyle, fractions, ordinals, swash, titling, connectionForms, stylisticAlternates,
           ornaments, justificationAlternates, figureStyle, proportionalMetrics, kana, italics, ruby, baselineDirection,
           textLanguage, mojiZume, gridAlignment, enableWariChu, wariChuCount, wariChuLineGap, wariChuScale,
           wariChuWidow, wariChuOrphan, wariChuJustification, tcyUpDown, tcyLeftRight, leftAki, rightAki, jiDori,
           noBreak, color, strokeColor, fill, stroke, fillFirst, fillOverPrint, strokeOverPrint, lineCap, lineJoin,
           lineWidth, miterLimit, lineDashoffset, leading)
};

}  // namespace Corvane
