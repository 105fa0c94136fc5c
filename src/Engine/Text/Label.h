#pragma once

#include <string>
#include <string_view>

#include "Engine/Drawing/Graphic.h"
#include "Engine/Layout/Layout.h"
#include "Engine/Text/Typesetter.h"

namespace Corvane {

// A text on the screen. Tags in it style parts of it, show pictures and make links (Markup.h). GetColor() replaces the
// style's colour; the style's gradient is kept as long as the two are equal.
class Label : public Graphic, public LayoutSource {
public:
    Label() = default;

    const std::string& Text() const { return text_; }
    const std::string& ShownText() const { return rich_.text; }  // without tags
    void SetText(std::string_view text);
    // For texts of players: their tags aren't interpreted.
    void SetPlainText(std::string_view text);

    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);
    void SetAlign(TextAlign align) { Set(box_.align, align); }
    void SetPlace(TextPlace place) { Set(box_.place, place); }
    void SetFit(TextFit fit) { Set(box_.fit, fit); }
    void SetWrap(bool wrap) { Set(box_.wrap, wrap); }  // off: one line, unless the text has line breaks

    Vec2 PreferredSize(float width = 0) const override;

    // The laid-out text with its links, in the label's own coordinates.
    const TextPicture& Picture();

    // Lays the same text out again.
    void Refresh();
    static void RefreshAll();  // call it after a change of language

    void Paint(Painter& painter) override;

protected:
    explicit Label(bool takesMarkup) : takesMarkup_(takesMarkup) {}

private:
    void Change(std::string_view text, bool plain);
    template <class T>
    void Set(T& value, T wanted) {
        if (value == wanted) return;
        value = wanted;
        Refresh();
    }

    std::string text_;
    RichText rich_;
    TextStyle style_;
    TextBox box_;  // its area is that of the last layout
    TextPicture picture_;
    Color paintedColor_;
    const bool takesMarkup_ = true;
    bool plain_ = false, laidOut_ = false;
};

}  // namespace Corvane
