#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Graphic.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/Routine.h"
#include "Engine/Text/Typesetter.h"
#include "base/Enum.h"
#include "base/Signal.h"

namespace Corvane {

ENUM(InputKind, Line, Lines, Digits)  // Lines: wraps, and Enter begins a new one

// A text field: a tap starts typing, a double tap selects all, a drag then selects a part; Enter submits. Markup in its
// text isn't interpreted.
class InputField : public Graphic, public KeyTarget {
public:
    InputKind kind = InputKind::Line;
    unsigned characterLimit = 0;  // greatest Length(); 0: 1000, so that no pasted book stops the game
    bool writesAtOnce = false;    // takes the focus each time it is switched on

    const std::string& Text() const { return text_; }
    void SetText(std::string_view text);
    std::size_t Length() const;  // in UTF-16 code units, as the servers count: most emoji have 2

    void SetPlaceholder(std::string_view text);  // seen while the field is empty
    void ShowError(bool error);                  // a red frame: the text can't be used

    bool IsWriting() const { return Input::Focus() == this; }
    void Activate();  // takes the focus, with the caret at the end
    void Deactivate();
    void SelectAll() { Select(0, text_.size()); }  // what is typed next replaces the text

    Signal<const std::string&> onValueChanged;
    Signal<const std::string&> onSubmit;
    Signal<const std::string&> onEndEdit;  // also sent after submitting

    void Paint(Painter& painter) override;
    void Enabled() {
        if (writesAtOnce) Activate();
    }
    void LateUpdate();
    void Disabled() { Deactivate(); }
    void OnPointerDown(PointerEvent& event);
    void OnPointerClick(PointerEvent& event);
    void OnPossibleDrag(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnInput(const InputEvent& event) override;
    void OnFocusLost() override;

private:
    void OnKey(const InputEvent& event);
    void Submit();
    void Insert(std::string_view text);
    void Replace(std::size_t begin, std::size_t end, std::string_view text);
    void Select(std::size_t anchor, std::size_t caret);
    void MoveTo(std::size_t place, bool selects) { Select(selects ? anchor_ : place, place); }

    // Positions in the text are byte offsets, always between whole characters.
    std::size_t SelectedBytes() const;
    std::size_t Beside(int step) const;
    std::size_t BesideOnScreen(int right) const;
    std::size_t PlaceAt(Vec2 point) const;
    std::size_t PlaceUnder(const PointerEvent& event);
    Rect PlaceOf(std::size_t index) const;

    void LayOut();
    void KeepCaretInside();
    Routine Blink();

    std::string text_, placeholder_;
    std::size_t caret_ = 0, anchor_ = 0;  // what lies between them is selected
    bool error_ = false, caretShown_ = false, couldWrite_ = false;
    RoutineHandle blinking_;
    double lastClick_ = -1;

    Rect area_;   // the area that the text was laid out for
    Vec2 slide_;  // offset of a text that is longer than the field, so that the caret is visible
    std::vector<Typesetter::Caret> carets_;
    TextPicture picture_;
    bool laidOut_ = false;
};

}  // namespace Corvane
