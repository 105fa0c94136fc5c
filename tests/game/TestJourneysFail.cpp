// Checks on small scenes which steps succeed and which fail.

#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/Selectable.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneDocuments.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/Label.h"
#include "base/DebugLogger.h"
#include "game/StepsRunner.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// Writes the player's actions into the label "told".
class Witness : public Component {
public:
    void Update() {
        if (Input::RightClicked()) Tell("right click");
        if (Input::KeyPressed(KeyOf('3'))) Tell("key 3");
    }
    void AppPaused(bool paused) { Tell(paused ? "paused" : "resumed"); }
    // Replaces the earlier text, so steps see only the last thing told. Needs a label "told" below
    // its object, which `Try` adds.
    void Tell(const std::string& text) { Object().FindBelow("told")->Get<Label>()->SetText(text); }
};
// Reports a click on its button by the text of the label in the same row, so a case can tell which
// of several equal buttons was hit.
class TellsItsRow : public Component {
public:
    void Created() {
        clicks_ = Object().Get<PlainButton>()->onClick.Connect([this] {
            Object().GetInParents<Witness>()->Tell("bought " + Object().Parent()->GetInChildren<Label>()->Text());
        });
    }

private:
    // Kept as a member so that the connection lasts beyond `Created`.
    Subscription clicks_;
};
// Moves one unit in each frame and so never comes to rest, which excuses the button on it from
// being off the screen.
class Drifts : public Component {
public:
    void Update() { Object().Place().SetShift(Object().Place().Shift() + Vec3{1, 0, 0}); }
};
class EndsTheGame : public Component {
public:
    void OnPointerClick(PointerEvent&) { Engine::Quit(); }
};
// Lets the XML below name these classes in `add`.
ELEMENT(Witness);
ELEMENT(TellsItsRow);
ELEMENT(Drifts);
ELEMENT(EndsTheGame);

struct StepsCase {
    std::string elements, steps;
    std::string failure;  // part of the expected error; empty: the steps succeed
};

// Builds a view from the elements, runs the steps on it to the end and compares the runner's
// status and error output with the case. The resets at the end keep one case from affecting the
// next.
void Try(const StepsCase& one) {
    SCOPED_TRACE(one.elements + "\n" + one.steps);
    Screen::SetSize(1080, 1920);
    SceneFiles::SetFolder(Places::Content());
    const auto content = std::make_shared<ResourcesLoader>(Places::Content());
    const auto texts =
        Localisation::Init(SystemLanguage::English, std::make_unique<XmlLocalizerFactory>(content, "texts/"));
    // The texts load in frames of no duration, so no game time passes before they are ready.
    for (texts->Run(); !texts->Done();) Engine::Frame(0);
    SceneObject& view = Scenes::Persistent().AddObject("View");
    view.SetActive(false);
    const std::string xml =
        R"(<Canvas add="Witness"><Label name="told" top="0" height="50"/>)" + one.elements + "</Canvas>";
    SceneFiles::RecipeOf(SceneDocument::Parse("test", xml))(view);
    view.SetActive(true);
    Engine::Frame(0.1f);

    // Must begin before the runner is added, or an early message could escape it.
    testing::internal::CaptureStderr();
    // The loop below ends only when a quit is requested, so the runner has to ask for one on
    // success and failure alike.
    auto& runner = Scenes::Persistent().AddObject("Steps").Add<StepsRunner>("test", ParseSteps(one.steps));
    while (!Engine::QuitRequested()) Engine::Frame(0.1f);
    const std::string said = testing::internal::GetCapturedStderr();
    EXPECT_EQ(runner.Status(), one.failure.empty() ? 0 : 1) << said;
    EXPECT_THAT(said, testing::HasSubstr(one.failure));
    Engine::Reset();
    Localisation::Reset();
    DebugLogger::Reset();
}

// Two rows are visible at a time; the button of the last row is disabled.
std::string ListOfFourRows() {
    std::string rows;
    // "Frog King" stands before "Frog" to show that an exact name wins over an earlier partial
    // match, while "King" alone still finds the first row.
    for (const std::string name : {"Frog King", "Heron", "Frog", "Owl"})
        rows += R"(<Object name="rows" add="LayoutElement" preferred="-1 200"><Label width="400" left="0" text=")" +
                name + R"("/><Button name="buy" right="0" width="200" add="RaycastTarget TellsItsRow" interactable=")" +
                (name == "Owl" ? "false" : "true") + R"("/></Object>)";
    return R"(<ScrollArea width="800" height="400" content="all" add="RectMask">
                <Object name="all" top="0" height="800" add="VerticalGroup" expandWidth="true">)" +
           rows + "</Object></ScrollArea>";
}

TEST(StepsOnScenes, FindWhatTheyNameAndNothingElse) {
    // Quoted text matches whole words only: "15,000" is found, but "5,000", "15" and "old" are
    // not. After an equals sign the whole text must agree.
    const std::string gold = R"(<Label name="gold" text="15,000 gold"/>)", list = ListOfFourRows();
    const std::string button = R"(<TextButton name="go" text="Set off"/>)";
    // An error carries the number of the failed step, so test:3 also shows that the two before it
    // passed. Text scrolled out of the list is neither seen nor gone, while text with alpha 0
    // counts as gone. An unknown name fails even for gone, which catches misspellings. A press
    // released over another element isn't a click. Indices start at 0, so rows[4] lies beyond the
    // four rows.
    const StepsCase cases[] = {
        {gold, "see \"15,000\"\nsee gold = \"15,000 gold\"\ngone \"5,000\"\ngone \"15\"\ngone \"old\"", ""},
        {gold, R"(see "5,000")", "there is no"},
        {gold, R"(see gold = "15,000")", R"(says "15,000 gold")"},
        {gold, "gone gold", "still there"},
        {gold, "gone PopupMessage\ngone glod", "test:2: gone glod: nothing has been named glod"},
        {gold, "see gold[x]", "names nothing"},
        {R"(<Object add="CanvasGroup" alpha="0">)" + gold + "</Object>", "gone gold\nsee gold", "isn't seen"},
        {list, "tap rows[2]/buy\nsee told = \"bought Frog\"\ntap rows[0]/buy\nsee told = \"bought Frog King\"", ""},
        {list, "tap rows[\"Frog\"]/buy\nsee told = \"bought Frog\"\ntap rows[\"King\"]/buy\nsee \"bought Frog King\"",
         ""},
        {list, "scroll \"Owl\"\nsee rows[3]/buy is grey\ntap rows[3]/buy",
         "test:3: tap rows[3]/buy: View/ScrollArea/all/rows/buy is grey"},
        {list, R"(see "Owl")", "isn't seen"},
        {list, R"(gone "Owl")", "still there"},
        {list, "tap rows[4]/buy", "there is no"},
        {list, "press rows[0]/buy\nmove told\nrelease\ngone \"bought\"\npress rows[0]/buy\nrelease\nsee \"bought\"",
         ""},
        {button + R"(<Panel name="cover"/>)", R"(tap "Set off")", "lies under View/cover"},
        {R"(<Switch name="music"/>)", "see music is off\ntap music\nsee music is off", "test:3"},
        {button,
         "rightclick go\nsee \"right click\"\nkey 3\nsee \"key 3\"\npause\nsee \"paused\"\nresume\nsee \"resumed\"",
         ""},
        {R"(<Panel name="exit" add="EndsTheGame"/>)", "tap exit\nsee exit", "the game has ended"},
        {R"(<Panel name="exit" add="EndsTheGame"/>)", "wander 1 40\ntap exit\nends", ""},
        {gold, "ends", "the game goes on"},
        {gold, "wander 1 40", "nothing has taken input"},
    };
    for (const StepsCase& one : cases) Try(one);
}

TEST(StepsOnScenes, FailOnTheFaultsOfAScreen) {
    const std::string tooLong = R"(width="200" height="40" text="Far too many words for so little room")";
    const std::string offScreen = R"(name="go" text="Go" bottom="-60")";
    // A cut is excused by meant="cut" on an element above the label, but not by meant="overflow".
    // Text that may not wrap and is wider than its panel is an overflow, not a cut. An id belongs
    // in loc; given as text it is reported. The button high, moved by 20, still overlaps low and
    // so hides it.
    const std::pair<std::string, std::string> cases[] = {
        {R"(<Label loc="gui:ok"/><Image picture="icon/gold" width="50" height="50"/>)" + ListOfFourRows(), ""},
        {R"(<Label loc="gui:no_such_row"/>)", "shows the id \"no_such_row\""},
        {R"(<Label text="gui:ok"/>)", "(id)"},
        {R"(<Image picture="icon/glod"/>)", "lacks the picture icon/glod"},
        {"<Label " + tooLong + "/>", "(cut)"},
        {R"(<Object meant="cut"><Label )" + tooLong + "/></Object>", ""},
        {R"(<Label meant="overflow" )" + tooLong + "/>", "(cut)"},
        {R"(<Object add="RectMask" width="100"><Label width="300" align="Center" text="Too wide for it"/></Object>)",
         "(cut)"},
        {R"(<Panel width="220" height="60"><Label fit="Free" wrap="false" )" + tooLong + "/></Panel>", "(overflow)"},
        {"<TextButton " + offScreen + "/>", "go is off the screen"},
        {R"(<Object add="Drifts"><TextButton )" + offScreen + "/></Object>", ""},
        {R"(<TextButton name="low" text="Low"/><TextButton name="high" text="High" x="20"/>)",
         "low lies under View/high"},
    };
    // The step only waits for the view, so a failure comes from the runner's own look at the
    // screen.
    for (const auto& [elements, failure] : cases) Try({elements, "wait View", failure});
}

}  // namespace
}  // namespace Korrund
