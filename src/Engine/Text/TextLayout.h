#pragma once

// For the sources of this folder only, like PangoFonts.h.
#include <pango/pango.h>

#include "Engine/Text/Typesetter.h"

namespace Corvane {

// The one layout that all texts take turns in. Its letters are 64 px high whatever the label asks for, and everything
// is scaled afterwards: each new size of type would cost a millisecond.
class TextLayout {
public:
    TextLayout(const RichText& text, const TextStyle& style);

    void Wrap(float width);  // 0 or less: not at all
    void Fit(const TextBox& box);

    PangoLayout* Get() const { return layout_; }
    float Scale() const { return scale_; }    // from the layout's own unit to ours
    float Shrunk() const { return shrunk_; }  // 1, or less when it had to shrink
    Vec2 Size() const;

    // Where a line goes in the box: what to add to its scaled x, and what to take its scaled y from.
    Vec2 LineOrigin(PangoLayoutIter* at, const TextBox& box) const;

    // How far a picture of that height hangs below the baseline.
    static float PictureBelow(float height);

    static void Reset();

private:
    void Arrange(float shrunk, float width, float height, bool breaksWords = true);
    float SizeForWords(float width);
    bool FitsHeight(const TextBox& box) const;

    PangoLayout* layout_;
    float fullScale_, scale_, shrunk_ = 1;
};

}  // namespace Corvane
