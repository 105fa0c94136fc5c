/*
 * Gives tests a view manager with scenes built in code, so that presenters can be run without
 * scene files. Present hands a presenter to the manager and runs frames until the view is there.
 * Views and presenters write what happens to them into one shared list, whose order the tests can
 * compare.
 */
#pragma once

#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"

namespace Corvane {

// Screens whose scenes contain nothing but the view. Their events are recorded in `events`.
class Screens : public testing::Test {
public:
    // Static, because the views are created by the scene builder and have no pointer to the
    // fixture; the constructor therefore clears it for each test.
    static inline std::vector<std::string> events;
    // Empties the list while returning it, so the next call yields only what happened since.
    static std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }

    // Each number creates a view class of its own.
    template <int N>
    class TestView : public AnimatorView {
    public:
        void OnFocus() override { Log("focus"); }
        void OnLostFocus() override { Log("lost focus"); }
        void Open(std::function<void()> finished) override {
            // Logged before the base class runs, so "open" precedes anything that opening causes.
            Log("open");
            AnimatorView::Open(std::move(finished));
        }
        bool IsSeen() const { return CanvasGroup::Of(Object()).alpha > 0; }

    private:
        // The root object bears its scene's name, so an entry reads "TestView<1> open". Presenter
        // entries such as "opened" carry no name.
        void Log(const std::string& what) const { events.push_back(Object().Name() + " " + what); }
    };

    template <int N>
    class TestPresenter : public Presenter<TestView<N>> {
    public:
        explicit TestPresenter(IViewManager& views) : Presenter<TestView<N>>(views) {}
        using PresenterBase::closeOnStop;
        using PresenterBase::HideOtherViews;
        using PresenterBase::shouldStack;

    protected:
        void Setup() override { events.push_back("setup"); }
        void OnViewOpened() override { events.push_back("opened"); }
        void OnViewClosed() override { events.push_back("closed"); }
    };

protected:
    Screens() {
        events.clear();
        SceneFiles::SetFolder({});  // without animations, views open and close at once
        Scenes::SetBuilder([](Scene& scene) {
            SceneObject& root = scene.AddObject(scene.Name());
            AddViewParts(root);
            // The scene name selects the class, so a view with another number needs a line of its
            // own here.
            if (scene.Name() == "TestView<1>") root.Add<TestView<1>>();
            if (scene.Name() == "TestView<2>") root.Add<TestView<2>>();
            if (scene.Name() == "TestView<3>") root.Add<TestView<3>>();
        });
    }
    ~Screens() override {
        // The manager lets go of its views while their scenes still exist; the engine is reset
        // after that.
        views.Dispose();
        Engine::Reset();
    }

    static void Frames(int count) {
        for (int i = 0; i < count; i++) Engine::Frame(0.01f);
    }
    // Presents it, and waits until its view is loaded.
    template <int N>
    std::shared_ptr<TestPresenter<N>> Present(std::function<void()> onFinished = {}) {
        auto presenter = std::make_shared<TestPresenter<N>>(views);
        presenter->Present(std::move(onFinished));
        Frames(3);
        return presenter;
    }

    // Must stay above the manager, which is constructed with it and destroyed before it.
    ResourcesLoader loader{"."};
    ViewManager views{loader};
};

}  // namespace Corvane
