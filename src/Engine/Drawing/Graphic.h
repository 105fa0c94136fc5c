#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Painter.h"

namespace Corvane {

// Base of everything that a canvas shows. Paint() fills GetRect() of the object's place. An invisible area for pointers
// is a Graphic that paints nothing.
class Graphic : public Component, public Drawable {
public:
    bool raycastTarget = true;  // pointers may hit it

    Color GetColor() const { return color_; }
    void SetColor(Color color);

    Rect Area() const;  // what Paint() has to fill

private:
    Color color_;
};

}  // namespace Corvane
