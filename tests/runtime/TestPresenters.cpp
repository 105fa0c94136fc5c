/*
 * Checks how stacked screens hide one another, and when the page beneath them is seen again. The
 * fixture opens one page, and the tests put presenters of different kinds over it and count
 * frames, because a popup hides the page only once its background picture is ready. Further tests
 * cover the drawing order of figures inside a view and the cancelling of a flow.
 */
#include "Corvane.Runtime/ui/SetRenderOffset.h"
#include "Engine/Drawing/Renderer.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIFlow.h"
#include "tests/ui-framework/ViewFixture.h"

namespace Korrund {
namespace {

template <template <class> class Kind>
class Shown : public Kind<Screens::TestView<2>> {
public:
    explicit Shown(IViewManager& views) : Kind<Screens::TestView<2>>(views) {}
};

class Backdrops : public Screens {
protected:
    Owned<TestPresenter<1>> page = Present<1>();

    template <class Presenter>
    Owned<Presenter> Open() {
        auto presenter = std::make_shared<Presenter>(views);
        // Running the presenter and letting three frames pass beforehand makes the frames counted
        // by a test start at Present.
        presenter->Run();
        Frames(3);
        presenter->Present();
        return presenter;
    }
};

TEST_F(Backdrops, APopupIsVisibleOnceItsBackgroundIsReady) {
    const auto popup = Open<Shown<PopupPresenter>>();
    EXPECT_FALSE(popup->View()->IsSeen());
    EXPECT_TRUE(page->View()->IsSeen());
    const Owned error = Present<3>();  // opened before the popup has its background picture
    Frames(2);
    EXPECT_TRUE(popup->View()->IsSeen());
    EXPECT_FALSE(page->View()->IsSeen());
    EXPECT_TRUE(error->View()->IsSeen());
    EXPECT_NE(popup->View()->Object().FindBelow("ScreenBackground"), nullptr);

    error->Stop();
    popup->Stop();
    Frames(1);
    EXPECT_TRUE(page->View()->IsSeen());
    EXPECT_EQ(popup->View()->Object().FindBelow("ScreenBackground"), nullptr);

    popup->Present();
    // A picture that arrived after Stop would hide the page with nothing left to show it again.
    popup->Stop();  // before the background picture is taken
    Frames(3);
    EXPECT_TRUE(page->View()->IsSeen());
}

TEST_F(Backdrops, FullScreensHideAllBelowAtOnce) {
    const auto full = Open<Shown<FullScreenPresenter>>();
    // No frames are run, so hiding must happen within Present and showing again within Stop.
    EXPECT_FALSE(page->View()->IsSeen());
    full->Stop();
    EXPECT_TRUE(page->View()->IsSeen());

    const auto blurred = Open<Shown<BlurObserverPresenter>>();
    EXPECT_TRUE(blurred->View()->IsSeen());
    EXPECT_FALSE(page->View()->IsSeen());
    blurred->Stop();
    EXPECT_TRUE(page->View()->IsSeen());
    EXPECT_NE(blurred->View()->Object().OwnScene().Roots().size(), 1u);  // the background is still fading out
    Frames(60);
    EXPECT_EQ(blurred->View()->Object().OwnScene().Roots().size(), 1u);
}

TEST_F(Backdrops, FiguresInAViewStayInFrontOfIt) {
    SceneObject& figure = page->View()->Object().AddChild("figure");
    const auto& renderer = figure.AddChild("body").Add<SpriteRenderer>();
    figure.Add<SetRenderOffset>();
    // The figure is drawn one step in front of its view, so 20 gives 21. The renderer sits on a
    // child, so the offset has to reach below the object that carries it.
    EXPECT_EQ(renderer.SortingOrder(), 11);
    page->View()->SetSortingOrder(20);
    Frames(1);
    EXPECT_EQ(renderer.SortingOrder(), 21);
}

TEST_F(Backdrops, AFlowIsCancelledWithoutAnAnswer) {
    struct Flow : UIFlow {
        using UIFlow::FlowFailed;
        using UIFlow::UIFlow;
        // Keeps the token of the latest start, so the test can tell one run from the next.
        void OnStart(std::stop_token started) override { token = std::move(started); }
        std::stop_token token;
    } flow(views);
    std::string answer;
    const auto run = [&] {
        flow.Execute([&] { answer += "done "; }, [&](const std::string& error) { answer += error; });
    };
    // Without a run there is nothing to cancel, and Cancel says so.
    EXPECT_FALSE(flow.Cancel());
    run();
    const std::stop_token first = flow.token;
    EXPECT_TRUE(flow.Cancel());
    run();
    EXPECT_TRUE(first.stop_requested());
    EXPECT_FALSE(flow.token.stop_requested());
    flow.FlowFailed("TIMEOUT");
    // Neither the cancelled run nor the second start has added to the answer.
    EXPECT_EQ(answer, "TIMEOUT");
    flow.Dispose();
    // After Dispose a call of Execute starts nothing.
    run();
    EXPECT_FALSE(flow.IsRunning());
}

}  // namespace
}  // namespace Korrund
