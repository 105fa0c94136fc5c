#pragma once

// Only for the sources of this folder, like PangoFonts.h.
#include <pango/pango.h>

#include "Engine/Text/Typesetter.h"

namespace Corvane {

// The one Pango layout that all texts share. It is always 64 px high and its result is scaled, because each new font
// size costs Pango a millisecond.
class TextLayout {
public:
    TextLayout(const RichText& text, const TextStyle& style);

    void Wrap(float width);  // 0 or less: no wrapping
    void Fit(const TextBox& box);

    PangoLayout* Get() const { return layout_; }
    float Scale() const { return scale_; }    // factor from the layout's units to those of the interface
    float Shrunk() const { return shrunk_; }  // 1, or less when the text had to shrink
    Vec2 Size() const;

    // The origin of a line in the box: x is added to its scaled x, and its scaled y is subtracted from y.
    Vec2 LineOrigin(PangoLayoutIter* at, const TextBox& box) const;

    // How far a picture of that height hangs below the baseline.
    static float PictureBelow(float height);

    static void Reset();

private:
    void Arrange(float shrunk, float width, float height, bool breaksWords = true);
    float SizeForLine(const TextBox& box);
    bool FitsHeight(const TextBox& box) const;

    PangoLayout* layout_;
    float fullScale_, scale_, shrunk_ = 1;
};

}  // namespace Corvane
