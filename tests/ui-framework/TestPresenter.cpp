/*
 * Tests presenters, which load a view, open it on a stack of views and call back when they end.
 * Most tests start with Present or Run, let frames load the view, and then compare the recorded
 * events, the active view, and which views are seen or can be used. Ending a presenter hands focus
 * and input to the view below. Owned handles dispose their presenter when they are cleared, even
 * if another shared pointer still holds it. The last tests cover PopupSlot, which ties a popup to
 * its parent.
 */
#include "Engine/Drawing/Texture.h"
#include "base/DebugLogger.h"
#include "tests/ui-framework/ViewFixture.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

// Gives state changes a duration, so that a stopped view is still closing when the next call
// comes. The view does not own it, so the tests unregister it before it goes out of scope.
struct SlowMotion : IStateBehaviour {
    float GetDuration(int) override { return 0.1f; }
    void OnEnterState(int) override {}
    void OnExitState(int) override {}
};

TEST_F(Screens, AViewOpensAndClosesInThisOrder) {
    const Owned below = Present<1>();
    TakeEvents();

    const Owned presenter = std::make_shared<TestPresenter<2>>(views);
    presenter->Present([] { events.push_back("finished"); });
    EXPECT_FALSE(below->View()->Interactable());  // disabled at once, before the other view is loaded
    Frames(3);
    EXPECT_THAT(TakeEvents(),
                ElementsAre("setup", "TestView<1> lost focus", "TestView<2> focus", "TestView<2> open", "opened"));
    EXPECT_EQ(presenter->View()->SortingOrder(), 20);
    EXPECT_TRUE(presenter->View()->Interactable());

    Subscription focus = views.ListenViewChanges([&](const Ref<IView>& active) {
        EXPECT_EQ(active, below->View().Get());
        EXPECT_TRUE(below->View()->Interactable());  // enabled before it gets the focus
        EXPECT_FALSE(presenter->IsPresenting());
    });
    views.Quit();
    // The focus has moved before the caller hears of the end, so a callback can rely on the view
    // below being active.
    EXPECT_THAT(TakeEvents(), ElementsAre("closed", "TestView<2> lost focus", "TestView<1> focus", "finished"));
    // The listener expects the lower view to be the active one, so it has to end before the
    // presenter opens again.
    focus.End();

    presenter->Present([] { events.push_back("finished again"); });
    // No frames are needed this time, because the view is already loaded.
    EXPECT_THAT(TakeEvents(), testing::Contains("opened"));
    presenter->Stop();
    EXPECT_EQ(events.back(), "finished again");
}

TEST_F(Screens, ALateCallbackReachesNoPresenterThatIsDisposed) {
    struct Asking : TestPresenter<1> {
        using TestPresenter::TestPresenter, TestPresenter::WhileAlive;
    };
    Owned presenter = std::make_shared<Asking>(views);
    int heard = 0;
    const std::function<void(int)> answer = presenter->WhileAlive([&](int value) { heard += value; });
    answer(1);
    auto kept = presenter.Shared();
    presenter = nullptr;
    // Clearing the handle disposes the presenter, although `kept` still holds the object. From
    // then on the answer is dropped, and it stays harmless after the object itself is gone, so
    // only the 1 is counted.
    answer(10);
    kept = nullptr;
    answer(100);
    EXPECT_EQ(heard, 1);
}

// However a presentation ends, its callback is called once.
TEST_F(Screens, TheCallerIsToldOnce) {
    int finished = 0;
    const auto count = [&] { finished++; };
    const auto make = [&] { return std::make_shared<TestPresenter<1>>(views); };

    const Owned stopped = make();
    stopped->Present(count);
    stopped->Present(count);  // ignored while it is already presented
    stopped->Stop();
    // The callback comes at once, before the view is loaded. The loading still goes on and ends
    // with "setup", but nothing opens.
    EXPECT_EQ(finished, 1);
    Frames(3);
    EXPECT_EQ(TakeEvents(), std::vector<std::string>{"setup"});  // the view was never opened

    Owned disposed = make();
    disposed->Present(count);
    Frames(3);
    const auto kept = disposed.Shared();
    disposed = nullptr;
    EXPECT_EQ(finished, 2);
    EXPECT_THAT(events, testing::Contains("closed"));
    kept->Present(count);  // presenting again after the end works
    EXPECT_EQ(finished, 3);

    std::string error;
    // The handler writes to a local string, so the logger is reset before the test ends.
    DebugLogger::AddExceptionHandler([&](const std::exception& exception) { error = exception.what(); });
    // There is no such view in the scene. A failed load must still call back, or the caller would
    // wait without end.
    struct Unknown : TestView<9> {};
    struct Failing : Presenter<Unknown> {
        explicit Failing(IViewManager& views) : Presenter(views) {}
    };
    const Owned failing = std::make_shared<Failing>(views);
    failing->Present(count);
    Frames(3);
    DebugLogger::Reset();
    EXPECT_EQ(finished, 4);
    EXPECT_EQ(error, "Error : RequestViewOperation: View type not found on the scene root");
}

TEST_F(Screens, OnePresenterMayTakeOverTheViewThatAnotherOneCloses) {
    SlowMotion slow;
    const Owned below = Present<2>();
    const Owned first = Present<1>([] { events.push_back("first finished"); });
    first->HideOtherViews();
    first->View()->RegisterBehaviour(slow);
    first->Stop();
    // Closing now takes 0.1, so the presenter is still busy when the second one asks for the same
    // view.
    EXPECT_TRUE(first->IsPresenting());

    TakeEvents();
    const Owned second = std::make_shared<TestPresenter<1>>(views);
    second->Present();
    // Taking over the view ends the first presenter at once, without waiting for its closing
    // movement.
    EXPECT_THAT(events, testing::Contains("first finished"));
    Frames(20);
    EXPECT_EQ(views.ActiveView(), second->View().Get());
    EXPECT_TRUE(below->View()->IsSeen());  // was hidden by the first one
    EXPECT_FALSE(below->View()->Interactable());
    views.Quit();
    // The slow behaviour is still registered, so this close needs frames as well.
    Frames(20);
    EXPECT_FALSE(second->IsPresenting());
    EXPECT_EQ(views.ActiveView(), below->View().Get());
    EXPECT_TRUE(below->View()->Interactable());
    first->View()->UnregisterBehaviour(slow);
}

// The end of a message may open another screen, at the moment when the next message has taken over its view.
TEST_F(Screens, AFinishedCallbackMayDisposeTheNextPresenter) {
    SlowMotion slow;
    Owned<TestPresenter<1>> second = std::make_shared<TestPresenter<1>>(views);
    second->Run();
    // Present on the second presenter takes over the view, which finishes the first one, whose
    // callback then disposes the second in the middle of its own Present. The view has to be
    // closed all the same.
    const Owned first = Present<1>([&] { second = nullptr; });
    first->View()->RegisterBehaviour(slow);
    first->Stop();
    second->Present();
    EXPECT_FALSE(second);
    EXPECT_FALSE(first->View()->IsOpened());  // otherwise it would stay open for ever
    first->View()->UnregisterBehaviour(slow);
}

TEST_F(Screens, ViewsAreBlockedAsLongAsOneAboveIsOpen) {
    const Owned a = Present<1>();
    const Owned b = Present<2>();
    const Owned c = Present<3>();
    a->Stop();
    // Closing the lowest view changes nothing for b, as c is still above it.
    EXPECT_FALSE(b->View()->Interactable());
    c->Stop();
    EXPECT_TRUE(b->View()->Interactable());

    a->Present();  // a is now above b
    EXPECT_FALSE(b->View()->Interactable());
    b->Stop();
    EXPECT_TRUE(a->View()->Interactable());
}

TEST_F(Screens, AViewHidesOnlyWhatLiesBelow) {
    const Owned page = Present<1>();
    const Owned popup = Present<2>();
    const Owned error = Present<3>();
    popup->HideOtherViews();  // the background picture was taken late, after `error` had opened
    EXPECT_FALSE(page->View()->IsSeen());
    EXPECT_TRUE(error->View()->IsSeen());

    error->HideOtherViews();
    error->Stop();
    EXPECT_TRUE(popup->View()->IsSeen());
    // The page was hidden by the popup, not by the error, so it stays hidden until the popup
    // closes too.
    EXPECT_FALSE(page->View()->IsSeen());
    popup->Stop();
    EXPECT_TRUE(page->View()->IsSeen());
}

TEST_F(Screens, AViewBesideTheStackIsHiddenHoweverHighItLies) {
    const Owned hint = std::make_shared<TestPresenter<1>>(views);
    hint->shouldStack = false;
    hint->Present();
    const Owned popup = Present<2>();
    hint->View()->SetSortingOrder(1000);
    popup->HideOtherViews();
    // A view outside the stack counts as lying below, even with a sorting order of 1000.
    EXPECT_FALSE(hint->View()->IsSeen());
    popup->Stop();
    EXPECT_TRUE(hint->View()->IsSeen());
}

TEST_F(Screens, AViewIsSeenThroughItsCameraInTheShapeOfItsTexture) {
    const Owned page = Present<1>();
    auto& camera = Scenes::Persistent().AddObject("preview").Add<Camera>();
    camera.target = std::make_shared<Texture>(Texture::Kind::Target, 200, 100);
    page->View()->SetCamera(&camera);
    const Transform& place = page->View()->Object().Place();
    const Vec3 corner = camera.WorldToScreenPoint(place.ToWorld({place.GetRect().Right(), place.GetRect().Top(), 0}));
    EXPECT_EQ(page->View()->Object().Get<Canvas>()->EventCamera(), &camera);
    // The top right corner of the view falls on the corner of the 200 by 100 texture, so the view
    // takes its shape from the camera's target and not from the screen.
    EXPECT_NEAR(corner.x, 200, 0.1);
    EXPECT_NEAR(corner.y, 100, 0.1);
}

TEST_F(Screens, ARunsOnPopupStaysOpenAfterItsParentHasClosed) {
    struct Purchase : TestPresenter<1> {
        using TestPresenter::TestPresenter;
        // Records the moment of disposal, which has to wait for the popup that runs on.
        void OnDisposing() override { TestPresenter::OnDisposing(), events.push_back("purchase disposed"); }
        PopupSlot reveal{*this, PopupSlot::RunsOn};
    };
    PopupSlot slot;
    const auto purchase = std::make_shared<Purchase>(views);
    const auto reveal = std::make_shared<TestPresenter<2>>(views);
    slot.Show(purchase);
    Frames(3);
    purchase->reveal.Show(reveal, [] { events.push_back("revealed"); });
    purchase->Stop();
    slot.Show(std::make_shared<TestPresenter<3>>(views));
    Frames(5);
    EXPECT_TRUE(reveal->IsPresenting());
    // Events so far are dropped, so "purchase disposed" can only come from the end of the popup:
    // the slot had kept the closed parent until then.
    TakeEvents();
    reveal->Stop();
    Frames(1);
    EXPECT_THAT(events, testing::IsSupersetOf({"revealed", "purchase disposed"}));
    EXPECT_FALSE(slot.IsFinishing());
}

TEST_F(Screens, AViewThatGoesWithItsSceneIsReplaced) {
    const Owned page = Present<1>();
    const Owned popup = Present<2>();
    popup->HideOtherViews();
    Scenes::Unload(popup->View()->Object().OwnScene());

    const Owned again = std::make_shared<TestPresenter<2>>(views);  // in the same frame
    Frames(1);
    // The popup's view went with its scene, which ends the popup and also shows the page that it
    // had hidden.
    EXPECT_FALSE(popup->IsPresenting());
    EXPECT_EQ(views.ActiveView(), page->View().Get());
    EXPECT_TRUE(page->View()->IsSeen());

    again->Present();
    Frames(3);
    EXPECT_TRUE(again->IsPresenting());
    EXPECT_EQ(views.ActiveView(), again->View().Get());
}

TEST_F(Screens, APresenterMayPresentItselfAsSoonAsItsViewIsThere) {
    struct Eager : TestPresenter<1> {
        using TestPresenter::TestPresenter;
        // Run calls this once the view is loaded. The view must still open just once, though
        // Present comes from inside the setup.
        void Setup() override { Present(); }
    };
    const Owned eager = std::make_shared<Eager>(views);
    eager->Run();
    Frames(3);
    EXPECT_EQ(std::ranges::count(TakeEvents(), "opened"), 1);
}

TEST_F(Screens, APresenterMayStandOutsideTheStack) {
    const Owned page = Present<1>();
    const Owned banner = std::make_shared<TestPresenter<2>>(views);
    banner->shouldStack = banner->closeOnStop = false;
    banner->Present();
    Frames(3);
    EXPECT_EQ(banner->View()->SortingOrder(), 20);
    // The banner lies above the page but takes neither its input nor its focus.
    EXPECT_TRUE(page->View()->Interactable());
    EXPECT_EQ(views.ActiveView(), page->View().Get());
    banner->Stop();
    // With closeOnStop off, Stop leaves the view open and the presenter presenting.
    EXPECT_TRUE(banner->IsPresenting());
}

TEST_F(Screens, APopupSlotHoldsOnePopupAndCallsBackWhileItsParentIsOpen) {
    struct Parent : TestPresenter<1> {
        using TestPresenter<1>::TestPresenter;
        PopupSlot question{*this};
    };
    const Owned parent = std::make_shared<Parent>(views);
    parent->Present();
    int answers = 0;
    const auto ask = [&] {
        auto asked = std::make_shared<TestPresenter<2>>(views);
        parent->question.Show(asked, [&](TestPresenter<2>&) { answers++; });
        Frames(3);
        return asked;
    };
    const auto first = ask(), second = ask();
    EXPECT_FALSE(first->IsPresenting());
    EXPECT_TRUE(second->IsPresenting());
    // The second popup replaced the first, and being replaced does not count as an answer.
    EXPECT_EQ(answers, 0);
    second->Stop();
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(parent->question.IsEmpty());

    const auto third = ask();
    parent->Stop();
    third->Stop();
    // The parent closed first, so the answer of its popup no longer reaches it.
    EXPECT_EQ(answers, 1);

    parent->Present();
    const auto last = ask();
    // A closed parent would silence the callback too, so without this check the last count would
    // prove nothing about quitting.
    ASSERT_TRUE(parent->IsPresenting());
    Engine::Quit();
    last->Stop();
    EXPECT_EQ(answers, 1) << "the end of the program closes it";
}

}  // namespace
}  // namespace Corvane
