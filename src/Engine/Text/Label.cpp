#include "Engine/Text/Label.h"

#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"

namespace Corvane {

void Label::SetText(std::string_view text) {
    Change(text, !takesMarkup_);
}

void Label::SetPlainText(std::string_view text) {
    Change(text, true);
}

void Label::Change(std::string_view text, bool plain) {
    if (text == text_ && plain == plain_) return;
    text_ = text;
    plain_ = plain;
    if (plain || text.find('<') == text.npos) {
        rich_.text = text;
        rich_.parts.clear();
    } else {
        rich_ = ParseMarkup(text);
    }
    Refresh();
}

void Label::SetStyle(const TextStyle& style) {
    style_ = style;
    SetColor(style.top);
    Refresh();
}

void Label::Refresh() {
    laidOut_ = false;
    Repaint();
    Layout::MarkDirty(Object());
}

void Label::RefreshAll() {
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots())
            for (Label* label : root->GetAllInChildren<Label>()) label->Refresh();
}

Vec2 Label::PreferredSize(float width) const {
    return Typesetter::Measure(rich_, style_, width);
}

const TextPicture& Label::Picture() {
    const Color color = GetColor();
    if (laidOut_ && picture_.complete && box_.area == Area() && paintedColor_ == color) return picture_;
    TextStyle style = style_;
    if (color.WithAlpha(1) != style.top.WithAlpha(1)) style.bottom = color;
    style.top = color;
    style.bottom.a = color.a;
    style.outlineColor.a *= color.a;
    box_.area = Area();
    paintedColor_ = color;
    Typesetter::LayOut(rich_, style, box_, picture_);
    laidOut_ = true;
    return picture_;
}

void Label::Paint(Painter& painter) {
    Picture().Draw(painter, GetColor().a);
    if (!picture_.complete) Repaint();  // paints again in the next frame, when more glyphs are ready
}

ELEMENT(Label)
    .Like("Graphic")
    .Value("text", &Label::SetText)
    .Value("style", [](Label& label, const std::string& name) { label.SetStyle(TextStyle::Find(name)); })
    .Value("size",
           [](Label& label, float size) {
               TextStyle style = label.Style();
               style.size = size;
               label.SetStyle(style);
           })
    .Value("align", &Label::SetAlign)
    .Value("place", &Label::SetPlace)
    .Value("fit", &Label::SetFit)
    .Value("wrap", &Label::SetWrap);

}  // namespace Corvane
