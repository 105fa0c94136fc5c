/*
 * Turns key, text and pointer events into edits of a UTF-8 string, and draws it with caret and
 * selection. Edits pass through Insert() and Replace(), which change the text, then through
 * Select(), which stores anchor and caret as byte offsets, drops the layout and asks for a
 * repaint. LayOut() rebuilds the picture and the list of caret places only when needed; it must
 * run before that list is searched, so painting, keys and pointer positions begin with it. Whether
 * the field is being written in is decided by the input focus alone.
 */
#include "Engine/Text/InputField.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"
#include "base/Letters.h"

namespace Corvane {
namespace {

constexpr float paddingX = 30, paddingY = 8, caretWidth = 4;
constexpr std::size_t usualLimit = 1000;
constexpr double blinkSeconds = 0.5, doubleClickSeconds = 0.35;
constexpr std::string_view placeholderColor = "#8b8a76", selectionColor = "#ffae2160", caretColor = "amber-3";

// What this byte adds to Length(): the first byte of a character stands for all of it.
std::size_t LengthOf(char byte) {
    // Bytes of the form 10xxxxxx continue a character. A four-byte character needs two UTF-16
    // units: F0 9F 98 80 counts 2 + 0 + 0 + 0, while C3 A9 counts 1 + 0.
    if ((byte & 0xc0) == 0x80) return 0;
    return (byte & 0xf8) == 0xf0 ? 2 : 1;
}

}  // namespace

// --- the text

std::size_t InputField::Length() const {
    return Utf16Length(text_);
}

std::size_t InputField::SelectedBytes() const {
    return std::max(anchor_, caret_) - std::min(anchor_, caret_);
}

// Goes through the selection, so that kind and limit filter this text like typed text. An equal
// text returns early: the caret stays and no signal is sent.
void InputField::SetText(std::string_view text) {
    if (text == text_) return;
    SelectAll();
    Insert(text);
}

// Replaces the selection with the text, without characters that this field refuses.
void InputField::Insert(std::string_view text) {
    const std::size_t begin = std::min(anchor_, caret_), end = begin + SelectedBytes();
    // What is selected makes room: with a limit of 10, a full text and 3 units selected, counting
    // starts at 7.
    std::size_t length = Utf16Length(text_) - Utf16Length(std::string_view(text_).substr(begin, end - begin));
    const std::size_t limit = characterLimit ? characterLimit : usualLimit;
    std::string taken;
    for (char byte : text) {
        if (byte == '\n' && kind != InputKind::Lines) byte = ' ';
        // Where char is signed, the bytes of letters beyond ASCII are negative; without the first
        // test they would be dropped as control characters.
        if ((byte >= 0 && byte < ' ' && byte != '\n') || byte == 0x7f) continue;
        if (kind == InputKind::Digits && (byte < '0' || byte > '9')) continue;
        length += LengthOf(byte);
        // The first byte carries the whole count, so the cut falls before a character, not within
        // it: at 4 of 5 units an emoji would make 6, and none of its bytes is taken.
        if (length > limit) break;
        taken += byte;
    }
    // Also runs when nothing was taken, which is how Insert("") deletes the selection.
    Replace(begin, end, taken);
}

void InputField::Replace(std::size_t begin, std::size_t end, std::string_view text) {
    if (begin == end && text.empty()) return;
    text_.replace(begin, end - begin, text);
    laidOut_ = false;
    // Comes before the signal, so that a handler finds offsets that fit the new text.
    Select(begin + text.size(), begin + text.size());
    const std::string changed = text_;  // a copy: a handler may change the text again
    onValueChanged(changed);
}

void InputField::Select(std::size_t anchor, std::size_t caret) {
    anchor_ = anchor;
    caret_ = caret;
    // Shows the caret right after each move, whatever the phase of its blinking.
    caretShown_ = IsWriting();
    // The selection is part of the layout, so moving the caret alone makes it stale too.
    laidOut_ = false;
    Repaint();
}

void InputField::SetPlaceholder(std::string_view text) {
    placeholder_ = text;
    laidOut_ = false;
    Repaint();
}

void InputField::ShowError(bool error) {
    error_ = error;
    Repaint();
}

// --- who writes

void InputField::Activate() {
    // The focus comes first, because Select() shows the caret only while IsWriting().
    Input::SetFocus(this);
    MoveTo(text_.size(), false);
    // A second routine would flip the same flag and upset the rhythm.
    if (!blinking_.Running()) blinking_ = StartRoutine(Blink());
}

void InputField::Deactivate() {
    if (IsWriting()) Input::SetFocus(nullptr);
}

void InputField::OnFocusLost() {
    blinking_.Stop();
    Select(caret_, caret_);
    const std::string written = text_;
    onEndEdit(written);
}

// Ends the typing when another view has covered the field. A field on a screen that is still opening takes no input
// yet, and must keep the focus.
void InputField::LateUpdate() {
    const bool canWrite = IsWriting() && CanvasGroup::Of(Object()).interactable;
    // Acts only on the step from true to false: exchange() returns the answer of the previous call
    // and stores this one.
    if (std::exchange(couldWrite_, canWrite) && !canWrite) Deactivate();
}

// Handlers of onSubmit run before the field gives up the focus.
void InputField::Submit() {
    const std::string written = text_;
    onSubmit(written);
    Deactivate();
}

Routine InputField::Blink() {
    for (;;) {
        co_await RealSeconds(blinkSeconds);
        caretShown_ = !caretShown_;
        Repaint();
    }
}

void InputField::OnPointerDown(PointerEvent& event) {
    if (IsWriting()) MoveTo(PlaceUnder(event), false);
}

// Until the player types here, drags go to the list below the field.
void InputField::OnPossibleDrag(PointerEvent& event) {
    if (IsWriting()) return;
    // Starts at the parent, since this class has an OnDrag() of its own.
    SceneObject* around = Pointers::FindHandler(Object().Parent(), &PointerHandlers::OnDrag);
    event.drag = around;
    if (around) Pointers::Send(*around, &PointerHandlers::OnPossibleDrag, event);
}

// Keeps the anchor that OnPointerDown() set, so the selection grows from where the press began.
void InputField::OnDrag(PointerEvent& event) {
    if (IsWriting()) MoveTo(PlaceUnder(event), true);
}

void InputField::OnPointerClick(PointerEvent& event) {
    if (!CanvasGroup::Of(Object()).interactable) return;
    // lastClick_ starts at -1, so even a click at time 0 is 1 second away and counts as single.
    const bool second = Clock::RealTime() - lastClick_ < doubleClickSeconds;
    lastClick_ = Clock::RealTime();
    if (!IsWriting()) Activate();
    second ? SelectAll() : MoveTo(PlaceUnder(event), false);
}

void InputField::OnInput(const InputEvent& event) {
    event.kind == InputEvent::Kind::Text ? Insert(event.text) : OnKey(event);
}

void InputField::OnKey(const InputEvent& event) {
    if (event.key >= KeyOf(' ') && !event.command) return;  // a printable key: its text event follows
    // The text may have changed since the last painting, and the places below are looked up in
    // carets_.
    LayOut();
    const bool selected = anchor_ != caret_;
    const float line = PlaceOf(caret_).height;
    const Vec2 here = PlaceOf(caret_).Center();
    switch (event.key) {
        case Key::Enter:
            return kind == InputKind::Lines ? Insert("\n") : Submit();
        case Key::Backspace:
            // At the start of the text Beside(-1) returns caret_ itself, and Replace() ignores the
            // empty range.
            return selected ? Insert("") : Replace(Beside(-1), caret_, "");
        case Key::Delete:
            return selected ? Insert("") : Replace(caret_, Beside(1), "");
        case Key::Left:
            return MoveTo(BesideOnScreen(-1), event.shift);
        case Key::Right:
            return MoveTo(BesideOnScreen(1), event.shift);
        case Key::Up:
            // Aims one line height above the middle of the caret. On the first line the nearest
            // place is still the caret's own, so it stays.
            return MoveTo(PlaceAt({here.x, here.y + line}), event.shift);
        case Key::Down:
            return MoveTo(PlaceAt({here.x, here.y - line}), event.shift);
        case Key::Home:
            return MoveTo(0, event.shift);
        case Key::End:
            return MoveTo(text_.size(), event.shift);
        case Key::A:
            return SelectAll();
        case Key::C:
        case Key::X:
            if (!selected) return;
            Window::SetClipboard(std::string_view(text_).substr(std::min(anchor_, caret_), SelectedBytes()));
            if (event.key == Key::X) Insert("");
            return;
        case Key::V:
            return Insert(Window::Clipboard());
        default:
            return;
    }
}

// --- places

std::size_t InputField::Beside(int step) const {
    // Steps through the list instead of the bytes: with carets at 0, 1 and 3, one step on from 1
    // gives 3. At either end, or if the caret isn't listed, it stays.
    const auto here = std::ranges::find(carets_, caret_, &Typesetter::Caret::index);
    if (here == carets_.end()) return caret_;
    const auto place = here - carets_.begin() + step;
    return place < 0 || place >= std::ssize(carets_) ? caret_ : carets_[static_cast<std::size_t>(place)].index;
}

// In a text from right to left the next character is at the left.
std::size_t InputField::BesideOnScreen(int right) const {
    // A neighbour lies on the wanted side when its distance times this sign is positive. Going
    // left from x = 50 with the next character at 40: (40 - 50) * -1 = 10, so next is taken.
    const auto way = static_cast<float>(right);
    const std::size_t next = Beside(1), before = Beside(-1);
    const float here = PlaceOf(caret_).x;
    if ((PlaceOf(next).x - here) * way > 0) return next;
    if ((PlaceOf(before).x - here) * way > 0) return before;
    return right > 0 ? next : before;  // at the end of a line
}

std::size_t InputField::PlaceAt(Vec2 point) const {
    std::size_t nearest = 0;
    float least = INFINITY;
    for (const Typesetter::Caret& caret : carets_) {
        const Rect& place = caret.place;
        // Zero within the height of the line. A point 2 above a line adds 2000, so a caret 300
        // aside on the point's own line is nearer.
        const float above = std::max({point.y - place.Top(), place.y - point.y, 0.f});
        // lines count first, then the distance within the line
        const float away = std::abs(point.x - place.x) + above * 1000;
        if (away < least) nearest = caret.index, least = away;
    }
    return nearest;
}

std::size_t InputField::PlaceUnder(const PointerEvent& event) {
    LayOut();
    const auto point = ScreenToElement(Object().Place(), event.position, event.pressHit.camera.Get());
    // carets_ holds places before sliding, so the slide is taken off the point. Without a point
    // the caret stays.
    return point ? PlaceAt(*point - slide_) : caret_;
}

Rect InputField::PlaceOf(std::size_t index) const {
    const auto caret = std::ranges::find(carets_, index, &Typesetter::Caret::index);
    return caret == carets_.end() ? Rect{area_.x, area_.y, 0, area_.height} : caret->place;
}

// --- the picture

void InputField::LayOut() {
    Rect inside = Area();
    inside = {inside.x + paddingX, inside.y + paddingY, inside.width - 2 * paddingX, inside.height - 2 * paddingY};
    // An incomplete picture is laid out again even if nothing changed, until its missing glyphs
    // have arrived.
    if (laidOut_ && picture_.complete && area_ == inside) return;
    area_ = inside;
    TextStyle style = TextStyle::Find("field");
    if (text_.empty()) style.top = style.bottom = Theme::FindColor(placeholderColor);
    const bool lines = kind == InputKind::Lines;
    const TextBox box{
        .area = inside, .place = lines ? TextPlace::Top : TextPlace::Middle, .wrap = lines, .fit = TextFit::Free};
    // The selection is marked as a link, because its area may consist of several pieces.
    RichText shown{text_.empty() ? placeholder_ : text_, {}};
    if (anchor_ != caret_)
        shown.parts.push_back({RichText::Kind::Link, std::min(anchor_, caret_), std::max(anchor_, caret_)});
    Typesetter::LayOut(shown, style, box, picture_);
    // Made from text_, not from what is shown, so that the caret of an empty field doesn't follow
    // the placeholder.
    carets_ = Typesetter::Carets({text_, {}}, style, box);
    KeepCaretInside();
    laidOut_ = true;
}

void InputField::KeepCaretInside() {
    // While nobody writes, the start of the text is kept in view.
    const Rect caret = IsWriting() ? PlaceOf(caret_) : PlaceOf(0), &text = picture_.bounds;
    const auto keep = [](float slide, float from, float to, float low, float high) {
        // For an area from 0 to 100 and a caret from 130 to 134, slide 0 becomes -34 and the caret
        // is seen at 96. Back at 20, max() raises the slide to -20. The lower edge wins if both
        // can't fit.
        return std::max(std::min(slide, high - to), low - from);
    };
    slide_.x = text.width <= area_.width ? 0 : keep(slide_.x, caret.x, caret.x + caretWidth, area_.x, area_.Right());
    slide_.y = text.height <= area_.height ? 0 : keep(slide_.y, caret.y, caret.Top(), area_.y, area_.Top());
}

void InputField::Paint(Painter& painter) {
    LayOut();
    painter.Draw(Theme::FindPlate(error_ ? "field.error" : IsWriting() ? "field.focus" : "field"), Area());
    // Filled before the text is drawn, so that the letters stay on top, and cut to the area, since
    // a slid text reaches beyond it.
    if (IsWriting())
        for (const TextPicture::Link& selected : picture_.links)
            for (const Rect& area : selected.areas)
                if (const Rect seen = area.Moved(slide_).IntersectWith(area_); seen.width > 0 && seen.height > 0)
                    painter.Fill(seen, Theme::FindColor(selectionColor));
    picture_.DrawWithin(painter, area_, slide_);
    if (IsWriting() && caretShown_) {
        Rect caret = PlaceOf(caret_).Moved(slide_);
        caret.width = caretWidth;
        painter.Fill(caret, Theme::FindColor(caretColor));
    }
    if (!picture_.complete) Repaint();
}

// The text goes through SetText(), which filters by the kind and limit set at that moment.
ELEMENT(InputField)
    .Like("Graphic")
    .Value("kind", &InputField::kind)
    .Value("limit", &InputField::characterLimit)
    .Value("writing", &InputField::writesAtOnce)
    .Value("text", &InputField::SetText)
    .Value("error", &InputField::ShowError)
    .Value("placeholder", &InputField::SetPlaceholder);

}  // namespace Corvane
