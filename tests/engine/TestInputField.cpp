/*
 * Plays a user at one input field: fed events pass through Input, an engine frame follows, and the
 * tests read the field's text or the string that collects its signals. The fixture lays a 400 ×
 * 104 field on a 1080 × 1920 page, and the tap and drag points count on it lying in the middle,
 * from x 340 to 740. Typed text gets in only once a tap or Activate has begun the writing. Text,
 * caret and selection carry over from step to step, so the lines of a test can't be reordered.
 */
#include <gtest/gtest.h>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/Fonts.h"
#include "Engine/Text/InputField.h"

namespace Corvane {
namespace {

struct List : Component {
    int drags = 0;
    void OnDrag(PointerEvent&) { drags++; }
};

class InputFieldTest : public testing::Test {
protected:
    InputFieldTest() {
        Fonts::Open({"bin/fonts/own"});
        Screen::SetSize(1080, 1920);
        Canvas& canvas = Scenes::Persistent().AddObject("page").Add<Canvas>();
        canvas.FitToScreen();
        SceneObject& object = canvas.Object().AddChild("name");
        object.Place().AddRect();
        object.Place().SetSizeDelta({400, 104});
        field = &object.Add<InputField>();
        subscriptions += field->onSubmit.Connect([this](const std::string& text) { told += "submit " + text + "; "; });
        subscriptions += field->onEndEdit.Connect([this](const std::string& text) { told += "end " + text + "; "; });
    }
    // The body runs before the members are destroyed, so told is still there if ending the scene
    // makes the field speak.
    ~InputFieldTest() override {
        Engine::Reset();
        Fonts::Reset();
    }

    static void Feed(std::initializer_list<InputEvent> events) {
        for (const InputEvent& event : events) Input::Feed(event);
        Engine::Frame(1);
    }
    static void Type(const std::string& text) { Feed({{.kind = InputEvent::Kind::Text, .text = text}}); }
    static void Press(Key key, bool shift = false) {
        Feed({{.kind = InputEvent::Kind::KeyDown, .key = key, .shift = shift}});
    }
    static void Tap(Vec2 point) {
        Feed({{.kind = InputEvent::Kind::Press, .pointer = 1, .point = point},
              {.kind = InputEvent::Kind::Release, .pointer = 1, .point = point}});
    }

    InputField* field;
    Subscriptions subscriptions;
    std::string told;
};

constexpr Vec2 atLeft{380, 960}, outside{540, 200};

TEST_F(InputFieldTest, ATapBeginsAndEnterSubmits) {
    Type("lost");
    Tap(atLeft);
    Type("Mira");
    Press(Key::Enter);
    Type("lost");
    EXPECT_EQ(field->Text(), "Mira");
    Tap(atLeft);  // moves the caret to the start of the text
    // Typed before the first letter, so Mira becomes O Mira. The tap outside then ends the writing
    // without a submit.
    Type("O ");
    Tap(outside);
    EXPECT_EQ(told, "submit Mira; end Mira; end O Mira; ");

    field->Object().Add<CanvasGroup>().interactable = false;  // like a view that is closing
    Tap(atLeft);
    EXPECT_FALSE(field->IsWriting());
}

TEST_F(InputFieldTest, KeysGoByWholeCharacters) {
    field->Activate();
    Type("ab\xCC\x88\xF0\x9F\x91\x8D\xF0\x9F\x8F\xBD");  // a, b with two dots above, a thumb with a skin colour
    // One press takes the thumb and its skin colour together, eight bytes of UTF-8.
    Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "ab\xCC\x88");
    Press(Key::Left);
    Type("-");
    EXPECT_EQ(field->Text(), "a-b\xCC\x88");
    Press(Key::Home);
    Press(Key::Right, true);
    Press(Key::Right, true);
    Type("c");
    EXPECT_EQ(field->Text(), "cb\xCC\x88");
    Press(Key::Delete);
    EXPECT_EQ(field->Text(), "c");

    field->SetText("שלום");
    Press(Key::Home);
    // Hebrew runs from right to left: Home puts the caret at the right edge, Left goes past the
    // first letter, and Delete takes the second.
    Press(Key::Left);
    Press(Key::Delete);
    EXPECT_EQ(field->Text(), "שום");
}

TEST_F(InputFieldTest, ATapGoesByTheTextThatIsThereNow) {
    field->Activate();
    Type("Mira of the fen");
    field->SetText("");  // cleared, for example after sending; the empty field hasn't been drawn yet
    // Feed hands over the tap before its frame, so the long text is the last one drawn. A caret
    // placed by that drawing would lie beyond the end of the empty text.
    Tap({700, 960});
    Type("Jo");
    EXPECT_EQ(field->Text(), "Jo");
}

TEST_F(InputFieldTest, ADragSelectsOnlyWhereThePlayerWrites) {
    List& list = field->Object().Parent()->Add<List>();
    field->SetText("Mira");
    const auto drag = [&] {
        for (const auto& [kind, x] : {std::pair{InputEvent::Kind::Press, 380.f},
                                      {InputEvent::Kind::Move, 500.f},
                                      {InputEvent::Kind::Move, 700.f},
                                      {InputEvent::Kind::Release, 700.f}})
            Feed({{.kind = kind, .pointer = 1, .point = {x, 960}}});
    };
    drag();
    EXPECT_GT(list.drags, 0);
    list.drags = 0;
    field->Activate();
    drag();
    // Replaces the whole of Mira, so the second drag must have selected it.
    Type("Al");
    EXPECT_EQ(field->Text(), "Al");
    EXPECT_EQ(list.drags, 0);
}

TEST_F(InputFieldTest, LettersWithoutCommandAreOnlyWritten) {
    field->Activate();
    // C, A, V and X are the usual letters for copy, select all, paste and cut, but here no event
    // has command set.
    for (const char letter : std::string("Cave Vixen"))
        Feed({{.kind = InputEvent::Kind::KeyDown, .key = KeyOf(letter)},
              {.kind = InputEvent::Kind::Text, .text = {letter}}});
    EXPECT_EQ(field->Text(), "Cave Vixen");
}

TEST_F(InputFieldTest, OnlyWhatTheFieldTakesGetsIn) {
    field->SetText(std::string(13'000, 'a'));
    EXPECT_EQ(field->Length(), 1000u) << "nor does a book";
    field->SetText("");
    field->characterLimit = 5;
    field->Activate();
    // Line break and tab leave one space between them. With it the a is the fifth unit, and nd no
    // longer fits.
    Type("Zoë\n\tand");
    EXPECT_EQ(field->Text(), "Zoë a");
    EXPECT_EQ(field->Length(), 5u);
    // A frog takes two UTF-16 units. Two make four, and a third would pass the limit of five, so
    // it's left out whole rather than cut in half.
    field->SetText("🐸🐸🐸");
    EXPECT_EQ(field->Text(), "🐸🐸") << "a name of three frogs has six units";
    Feed({{.kind = InputEvent::Kind::KeyDown, .key = Key::A, .command = true}});
    Type("Mi");
    EXPECT_EQ(field->Text(), "Mi");
    field->kind = InputKind::Digits;
    field->SetText("1,2b3");
    EXPECT_EQ(field->Text(), "123");
}

}  // namespace
}  // namespace Corvane
