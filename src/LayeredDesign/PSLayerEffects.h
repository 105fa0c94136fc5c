/*
 * Describes the effects on a layer as plain records. Shadow, stroke and the two fills extend one
 * base with the switches, opacity and colour that they share, and PSLayerEffects gathers at most
 * one of each. An effect that is there can still be switched off, so a reader has to look at both
 * the optional and its enabled flag.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "LayeredDesign/PSPlacement.h"

namespace Corvane {

struct PSBaseEffect {
    bool enabled = false, present = false, showInDialog = false;
    std::int32_t opacity = 0;
    std::optional<PSColor> color;
    FIELDS(PSBaseEffect, enabled, present, showInDialog, opacity, color)
};

struct PSDropShadowEffect : PSBaseEffect {
    std::string mode;
    float distance = 0, localLightingAngle = 0, blur = 0;
    bool useGlobalAngle = false;
    // Names the base and lists only the added members; those of the base stand in its own FIELDS.
    FIELDS_FROM(PSDropShadowEffect, PSBaseEffect, mode, distance, localLightingAngle, blur, useGlobalAngle)
};

struct PSStrokeEffect : PSBaseEffect {
    float size = 0;
    std::string mode, paintType, style;
    FIELDS_FROM(PSStrokeEffect, PSBaseEffect, size, mode, paintType, style)
};

struct PSSolidFillEffect : PSBaseEffect {
    std::string mode;
    FIELDS_FROM(PSSolidFillEffect, PSBaseEffect, mode)
};

struct PSGrandientColor {
    std::optional<PSColor> color;
    std::int32_t location = 0, midpoint = 0;
    FIELDS(PSGrandientColor, color, location, midpoint)
};

struct PSGradient {
    std::vector<PSGrandientColor> colors;
    FIELDS(PSGradient, colors)
};

struct PSGradientFillEffect : PSBaseEffect {
    // The colours of the gradient are in here; the single colour inherited from the base is a
    // separate member.
    std::optional<PSGradient> gradient;
    std::int32_t angle = 0;
    std::string type;
    bool reverse = false;
    std::string mode;
    FIELDS_FROM(PSGradientFillEffect, PSBaseEffect, gradient, angle, type, reverse, mode)
};

struct PSLayerEffects {
    std::int32_t scale = unsetInteger;
    std::optional<PSDropShadowEffect> dropShadow;
    std::optional<PSStrokeEffect> frameFX;
    std::optional<PSSolidFillEffect> solidFill;
    std::optional<PSGradientFillEffect> gradientFill;
    FIELDS(PSLayerEffects, scale, dropShadow, frameFX, solidFill, gradientFill)
};

}  // namespace Corvane
