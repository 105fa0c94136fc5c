#pragma once

#include <string>

#include "Engine/Asset.h"
#include "Engine/Drawing/Material.h"
#include "Engine/Text/TextStyle.h"

namespace Corvane {

// A look for labels as a piece of content.
class TextStylePreset : public Asset {
public:
    std::string id;
    int fontSize = 34;
    MaterialPtr material;  // null: the default one
    TextFace fontAsset = TextFace::Body;
    Color fontColor;
    bool enableGradient = false;  // a gradient between the upper and the lower colours, each multiplied with fontColor
    Color gradientBottomLeft, gradientTopLeft, gradientTopRight, gradientBottomRight;
    float characterSpacing = 0;
};

}  // namespace Corvane
