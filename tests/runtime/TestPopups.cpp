/*
 * Drives the popup presenters and the loading screen through a real view manager and the game's
 * own scenes, and checks what the player would see. Most tests open presenters through a fixture
 * helper, which presents them and runs a second of frames, then read labels, buttons and places
 * from the view. The tests run the engine's frames themselves, so an effect that needs frames must
 * be waited for before it is checked. Where no frames are run in between, the check also demands
 * that the effect comes at once.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"
#include "Tovrenn.Runtime/ui/popups/NetworkInfoPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "base/Files.h"

namespace Korrund {
namespace {

// Uses the game's own scenes without texts, so that each label shows its id.
class Popups : public testing::Test {
protected:
    // The loader and the views are already constructed when this body runs. The folder and the
    // builder must be set before a presenter is opened, and the tooltip test gives its targets and
    // limits in the pixels of this screen size.
    Popups() {
        Localisation::Reset();
        Screen::SetSize(1080, 1920);
        SceneFiles::SetFolder(ProgramFolder() / "content");
        Scenes::SetBuilder(SceneFiles::Build);
    }
    // The views are disposed while the engine still has its scenes, and only then is the engine
    // reset.
    ~Popups() override {
        views.Dispose();
        Engine::Reset();
        SceneFiles::SetFolder({});
    }

    // Runs whole frames of 0.02 seconds, so Pass(1) is about fifty of them, and a shorter
    // remainder still gets a full frame.
    static void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.02f) Engine::Frame(0.02f);
    }
    // The second of frames lets the view open fully, so a test can use it right away. The caller
    // holds the presenter.
    template <class P, class... Args>
    Owned<P> Open(Args&&... args) {
        auto presenter = std::make_shared<P>(views, std::forward<Args>(args)...);
        presenter->Present();
        Pass(1);
        return presenter;
    }

    // Must stand before the views: they are built from it and are destroyed before it.
    ResourcesLoader loader{"."};
    ViewManager views{loader};
};

TEST_F(Popups, AnAnswerCountsForOneQuestion) {
    const Owned question = Open<QueryPresenter>("Leave?");
    EXPECT_EQ(question->View()->text->Text(), "Leave?");
    // Calls the handler directly, so neither input nor the place of the button matters here.
    question->View()->yesButton->onClick();
    Pass(1);
    EXPECT_FALSE(question->IsPresenting());
    EXPECT_TRUE(question->HasAnswered && question->Result);

    // The second round ends through Quit without a click, so a yes kept from the first round would
    // show in one of the two flags.
    question->Present();
    Pass(1);
    views.Quit();
    Pass(1);
    EXPECT_FALSE(question->IsPresenting());
    EXPECT_FALSE(question->HasAnswered || question->Result);
}

TEST_F(Popups, AMessageShowsItsOwnTextAgainAfterAnother) {
    const Owned first = Open<MessagePresenter>("first", "https://mirevale.example/help");
    // The button belongs to the link in the second argument. The next message has no link, so a
    // state left over from this one would be noticed there.
    EXPECT_TRUE(first->View()->btnInfo->Object().IsActive());
    first->Stop();
    Pass(1);
    const Owned second = Open<MessagePresenter>("second");
    EXPECT_FALSE(second->View()->btnInfo->Object().IsActive());
    // The first message is stopped here: its new text has to wait for its next opening and must
    // not reach the view of the second.
    first->SetMessage("later");
    EXPECT_EQ(second->View()->text->Text(), "second");
    second->Stop();
    Pass(1);
    first->Present();
    // No frame has run since Present, so the text must be set within that call.
    EXPECT_EQ(first->View()->text->Text(), "later");
}

// Both messages share one view: it shows the newer text, and closing it ends both.
TEST_F(Popups, AMessageMayComeWhileAnotherOneIsOpen) {
    const Owned question = Open<QueryPresenter>("Leave?");
    // Declarators are initialised from left to right, so the second message is the newer one.
    const Owned first = Open<MessagePresenter>("first"), second = Open<MessagePresenter>("second");
    EXPECT_EQ(second->View()->text->Text(), "second");
    // Opening the shared view for another message must not add a further background.
    EXPECT_EQ(second->View()->Object().GetAllInChildren<ScreenBackground>().size(), 1u);
    EXPECT_TRUE(second->View()->Interactable());
    EXPECT_TRUE(CanvasGroup::Of(second->View()->Object()).alpha > 0);
    views.Quit();
    Pass(1);
    EXPECT_FALSE(first->IsPresenting() || second->IsPresenting());
    // One Quit must go no further than the messages: the question opened before them has to be
    // visible, interactable and the active view afterwards.
    EXPECT_TRUE(question->View()->Interactable());
    EXPECT_TRUE(CanvasGroup::Of(question->View()->Object()).alpha > 0);
    EXPECT_EQ(views.ActiveView(), question->View().Get());
}

TEST_F(Popups, AVeryLongMessageLeavesItsButtonOnTheScreen) {
    // The text has no space to break at. The y axis points up, so a position above 0 means that
    // the button was not pushed out at the lower edge.
    const Owned message = Open<MessagePresenter>(std::string(5000, 'W'));
    EXPECT_GT(message->View()->Object().FindBelow("okBtn")->Place().Position().y, 0);
}

TEST_F(Popups, ErrorsAreToldInWords) {
    const auto a = std::make_shared<Error>("A"), b = std::make_shared<Error>("B");
    // An aggregate puts each of its errors on a line of its own. The code 17 of the sign-in error
    // is not told, and a generic exception text that would tell the player nothing becomes
    // UNKNOWN_ERROR.
    EXPECT_EQ(ExceptionPresenter::FormatException(AggregateError({a, b})), "A\nB\n");
    EXPECT_EQ(ExceptionPresenter::FormatException(SignInError(17, "no network")), "no network\n");
    EXPECT_EQ(ExceptionPresenter::FormatException(Error("Exception of type 'Pond' was thrown.")), "UNKNOWN_ERROR");
}

TEST_F(Popups, TheLoadingScreenOutlivesOtherScenes) {
    class Loading : public Presenter<LoadingScreen> {
    public:
        explicit Loading(IViewManager& views) : Presenter(views) {}
    };
    const Owned loading = Open<Loading>();
    // Loading with Replace would take the view along if it belonged to one of the replaced scenes.
    Scenes::Load("PopupHint", LoadMode::Replace);
    Pass(0.1f);
    ASSERT_TRUE(loading->View());
    // A half goes to the even number: 12.5 shows 12 and 37.5 shows 38. These fractions are exact
    // in binary, so no rounding error decides the result.
    for (const auto& [progress, shown] : {std::pair{0.125f, "12%"}, {0.375f, "38%"}, {1.0f, "100%"}}) {
        loading->View()->SetProgression(progress);
        EXPECT_EQ(loading->View()->procent->Text(), shown);
    }
    views.Quit();
    // Quit closes questions and messages, but a loading screen has to stay.
    EXPECT_TRUE(loading->IsPresenting());
}

// The tooltip stays on the screen, and the tip of its arrow at the target.
TEST_F(Popups, ATooltipPointsAtItsTargetAtEveryEdge) {
    using enum TooltipOrientation;
    struct Case {
        Vec2 target;
        TooltipOrientation wanted;
        Vec2 way;  // direction from the target to the bubble
    };
    // A side without room is given up for the opposite one: top at y 1910 goes below the target,
    // left at x 20 goes to its right. At (1060, 960) the bubble stays below but has to move
    // sideways to fit.
    const Case cases[] = {{{540, 960}, auto_, {0, -1}}, {{540, 20}, auto_, {0, 1}},     {{540, 960}, top, {0, 1}},
                          {{540, 1910}, top, {0, -1}},  {{1060, 960}, bottom, {0, -1}}, {{20, 960}, left, {1, 0}},
                          {{1060, 30}, right, {-1, 0}}};
    for (const auto& [target, wanted, way] : cases) {
        const TooltipData data{.locTable = "gui", .locId = "a few words", .position = target, .orientation = wanted};
        const Owned tooltip = Open<TooltipPresenter>(data);
        const Transform& bubble = tooltip->View()->content->Object().Place();
        // The rectangle is relative to the bubble's own position, so it is moved there before it
        // is compared with the screen.
        const Rect area = bubble.GetRect().Moved({bubble.Position().x, bubble.Position().y});
        EXPECT_TRUE(area.x >= -1 && area.y >= -1 && area.Right() <= 1081 && area.Top() <= 1921) << target.x;
        // The edge facing the target must touch it: for the way (0, 1) that is the lower edge, for
        // (-1, 0) the right one.
        if (way.x == 0)
            EXPECT_NEAR(way.y > 0 ? area.y : area.Top(), target.y, 1);
        else
            EXPECT_NEAR(way.x > 0 ? area.x : area.Right(), target.x, 1);
        const Vec3 tip = tooltip->View()->arrow->Place().Position();
        EXPECT_NEAR(tip.x, target.x, 1);
        EXPECT_NEAR(tip.y, target.y, 1);
    }
}

TEST_F(Popups, ATooltipShowsItsOwnTextAgainAfterAnother) {
    const auto open = [&](const char* text, Vec2 target) {
        return Open<TooltipPresenter>(TooltipData{.locTable = "gui", .locId = text, .position = target});
    };
    const Owned first = open("first", {300, 900});
    first->Stop();
    Pass(1);
    const Owned second = open("second", {800, 900});
    second->Stop();
    Pass(1);
    // Another text and a target at x 800 were shown in between, so Present must bring back both
    // the text and the arrow at x 300 without waiting for a frame.
    first->Present();
    EXPECT_EQ(first->View()->tip->Object().Get<Label>()->Text(), "first");
    EXPECT_NEAR(first->View()->arrow->Place().Position().x, 300, 1);
}

TEST_F(Popups, ARefusedRequestMakesThePlayerWaitForTheFirstOne) {
    const Owned page = Open<MessagePresenter>("page");
    const Owned network = Open<NetworkInfoPresenter>();
    // The network presenter alone must not block the page; only a waiting request does.
    EXPECT_TRUE(page->View()->Interactable());
    const auto request = std::make_shared<RPCRequest>();
    // The callback is called by hand, twice with the same request, so a single completion has to
    // end the waiting.
    RPCManager::onRPCWait()(*request);
    RPCManager::onRPCWait()(*request);
    EXPECT_TRUE(network->View()->loading->IsActive());
    EXPECT_FALSE(page->View()->Interactable());
    Pass(1);
    // The flag is all that tells of the end, and the presenter has to notice it in the following
    // frames.
    request->IsCompleted = true;
    Pass(0.1f);
    EXPECT_FALSE(network->View()->loading->IsActive());
    EXPECT_TRUE(page->View()->Interactable());
    EXPECT_EQ(views.ActiveView(), page->View().Get());
    // The callback is static and would otherwise outlive the views of this test.
    RPCManager::Reset();
}

}  // namespace
}  // namespace Korrund
