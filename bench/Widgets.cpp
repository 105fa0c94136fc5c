// A page of 300 widgets: panels with a text and a picture each.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Fonts.h"
#include "Engine/Text/Label.h"
#include "bench/Allocations.h"
#include "tests/Places.h"

namespace Corvane {
namespace {

// Opens the window and the fonts, builds the page, and takes the engine and window down again at
// the end of each benchmark. 100 rows with a picture and a label each make the 300 widgets.
struct Page {
    Page() {
        Window::Open({.headless = true});
        Fonts::Open({Places::Fonts()});
        Canvas& canvas = Scenes::Persistent().AddObject("page").Add<Canvas>();
        canvas.FitToScreen();
        // Must remain the first child of the page, because WidgetsAllDrawn finds it by its index.
        SceneObject& ground = canvas.Object().AddChild("ground");
        ground.Place().Fill();
        ground.Add<Panel>().SetPlate({.top = Theme::FindColor("deep"), .bottom = Theme::FindColor("deep")});
        const SpritePtr sprite = MakeSprite(Picture::StandIn(), "sprite");
        for (int i = 0; i < 100; i++) {
            SceneObject& row = Add(canvas.Object(), static_cast<float>(i % 5) * 212 + 12,
                                   static_cast<float>(i / 5) * 94 + 16, 196, 76);
            // Each third row, starting with row 0, gets the button's plate, so the page mixes two
            // plates.
            row.Add<Panel>().SetPlate(Theme::FindPlate(i % 3 ? "row" : "button.primary"));
            Add(row, 10, 14, 48, 48).Add<Image>().SetSprite(sprite);
            Label& label = Add(row, 66, 10, 126, 56).Add<Label>();
            label.SetText("Row " + std::to_string(i));
            // The scene owns the labels, so these pointers are valid only until the engine is
            // reset.
            labels.push_back(&label);
        }
        // Two frames run before anything is measured, which keeps the first showing of the page
        // out of the counts.
        Engine::Frame(0.016f);
        Engine::Frame(0.016f);
    }
    ~Page() {
        Engine::Reset();
        Window::Close();
    }
    // Both anchors lie in the same corner of the parent, so the offsets are simply the two corners
    // of the widget. The picture in a row spans 14 to 62 of its 76 units and is thus centered in
    // height.
    static SceneObject& Add(SceneObject& under, float x, float y, float width, float height) {
        SceneObject& object = under.AddChild("widget");
        object.Place().SetAnchors({0, 0}, {0, 0});
        object.Place().SetOffsets({x, y}, {x + width, y + height});
        return object;
    }

    std::vector<Label*> labels;
};

// The first two counters describe the last frame alone, while the allocations are an average over
// all iterations. The caller must take its reading after the page is built, or the setup would be
// counted too.
void Count(benchmark::State& state, std::size_t before) {
    state.counters["draw calls"] = Drawing::LastFrame().drawCalls;
    state.counters["paintings"] = Drawing::LastFrame().paintings;
    state.counters["allocations a frame"] =
        static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations());
}

// Nothing changes between the frames, so this is the base cost of a page at rest.
void WidgetsStill(benchmark::State& state) {
    Page page;
    const std::size_t before = Allocations();
    for (auto _ : state) Engine::Frame(0.016f);
    Count(state, before);
}
BENCHMARK(WidgetsStill)->Unit(benchmark::kMicrosecond);

void WidgetsOneLabelChanges(benchmark::State& state) {
    Page page;
    const std::size_t before = Allocations();
    int number = 0;
    for (auto _ : state) {
        // The text differs from the one before in each frame and repeats after 1,000 frames, while
        // the other 99 labels stay as they are.
        page.labels[42]->SetText(std::to_string(++number % 1000));
        Engine::Frame(0.016f);
    }
    Count(state, before);
}
BENCHMARK(WidgetsOneLabelChanges)->Unit(benchmark::kMicrosecond);

void WidgetsAllDrawn(benchmark::State& state) {
    Page page;
    const std::size_t before = Allocations();
    bool left = false;
    for (auto _ : state) {
        left = !left;
        // Shifts the ground by one unit and back in turn. It fills the page beneath all the rows,
        // so a change to it affects the whole picture.
        Scenes::Persistent().Roots()[0]->Child(0).Place().SetAnchoredPosition({left ? 1.0f : 0.0f, 0});
        Engine::Frame(0.016f);
        // Waits until the device has finished; otherwise the time would cover little more than
        // handing over the commands.
        glFinish();
    }
    Count(state, before);
}
// Real time is needed because the processor is mostly idle while glFinish waits.
BENCHMARK(WidgetsAllDrawn)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace Corvane
