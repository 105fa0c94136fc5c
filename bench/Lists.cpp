// A scrolling list with 100 and with 10,000 rows. A frame should cost the same in both.
#include <benchmark/benchmark.h>

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Fonts.h"
#include "Engine/Text/Label.h"
#include "bench/Allocations.h"
#include "tests/Places.h"

namespace Corvane {
namespace {

// The label sits in a child that fills the row. The list's delegate looks for it there when it
// writes the rank, so a row without a label would break it.
void MakeRow(SceneObject& row) {
    row.Place().SetSize({1000, 124});
    row.Add<Panel>().SetPlate(Theme::FindPlate("row"));
    SceneObject& text = row.AddChild("text");
    text.Place().Fill();
    text.Add<Label>();
    row.Add<SimplePoolableObject>();
}

// Builds a page with a hidden prototype row and a masked view, then moves the content by hand,
// without any input, and runs one frame per iteration.
void ListScrolls(benchmark::State& state) {
    Window::Open({.headless = true});
    Fonts::Open({Places::Fonts()});
    SceneObject& page = Scenes::Persistent().AddObject("page");
    page.Add<Canvas>();
    SceneObject& prototype = page.AddChild("row");
    prototype.SetActive(false);
    prototype.SetRecipe(MakeRow);
    SceneObject& view = page.AddChild("view");
    // The view stays inactive while its components receive their pointers, count and delegate, and
    // is switched on only when all of them are set.
    view.SetActive(false);
    view.Place().Fill();
    view.Add<RectMask>();
    SceneObject& content = view.AddChild("content");
    // The content hangs from the top edge of the view and has its full width, so its y position is
    // the distance scrolled.
    content.Place().SetAnchors({0, 1}, {1, 1});
    content.Place().SetPivot({0.5f, 1});
    content.Place().SetAnchoredPosition({});
    auto& area = view.Add<ScrollArea>();
    area.content = &content;
    auto& list = view.Add<PoolableList>();
    list.widgetTemplate = &prototype;
    list.list = &content;
    list.view = &view;
    list.maxEntries = static_cast<int>(state.range(0));
    list.initializeDelegate = [](SimplePoolableObject& row, int rank) {
        row.Object().GetInChildren<Label>()->SetText("Rank " + std::to_string(rank));
    };
    view.SetActive(true);
    list.SetEntryCount(list.maxEntries);
    // Runs before the heights are read and the allocations counted, so the first frame of the list
    // isn't part of the result.
    Engine::Frame(0.016f);
    const float end = content.Place().GetRect().height - view.Place().GetRect().height;
    float at = 0;
    const std::size_t before = Allocations();
    for (auto _ : state) {
        // Moves 20 units a frame and jumps back to the top before the end is reached. With end =
        // 50 the positions are 20, 40, 0, 20 and so on; with an end of 20 or less the list stays
        // at 0.
        at = at + 20 < end ? at + 20 : 0;
        content.Place().SetAnchoredPosition({0, at});
        Engine::Frame(0.016f);
    }
    state.counters["allocations a frame"] =
        static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations());
    // The objects go first, while the window still exists.
    Engine::Reset();
    Window::Close();
}
BENCHMARK(ListScrolls)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Corvane
