#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Input/PointerTarget.h"

namespace Corvane {

// Base of everything that a canvas shows. Paint() fills GetRect() of the object's place. An invisible area for pointers
// is a Graphic that paints nothing.
class Graphic : public Component, public Drawable, public PointerTarget {
public:
    Color GetColor() const { return color_; }
    void SetColor(Color color);

    Rect Area() const;  // what Paint() has to fill

private:
    Color color_;
};

}  // namespace Corvane
