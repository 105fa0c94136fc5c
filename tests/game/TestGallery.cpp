#include <gtest/gtest.h>

#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "base/Files.h"
#include "bench/Allocations.h"

namespace Korrund {
namespace {

// The fullest pages must be drawn with few draw calls, and nothing may be repainted while they are still.
TEST(Gallery, CostsLittle) {
    Window::Open({.headless = true});
    SceneFiles::SetFolder(ProgramFolder() / "content");
    Scenes::SetBuilder(SceneFiles::Build);
    SceneObject& page = *Scenes::Load("Gallery", LoadMode::Add).Roots()[0];
    page.FindBelow("light")->SetActive(false);  // the light of one chest is animated
    auto& scroll = *page.GetInChildren<ScrollArea>();
    const auto show = [&](float position, int frames) {
        scroll.SetNormalizedPosition({0, position});
        while (frames--) Engine::Frame(0.001f);
        return Drawing::LastFrame().drawCalls;
    };
    for (const float position : {1.0f, 0.3f, 0.0f}) {
        show(position, 30);  // only a few new letters are rendered each frame
        show(0.5f, 1);
        const int drawCalls = show(position, 1);  // repaints the whole screen
        EXPECT_GT(drawCalls, 5) << position;
        EXPECT_LE(drawCalls, 30) << position;
        show(position, 3);
        const std::size_t before = Allocations();
        for (int i = 0; i < 5; i++) Engine::Frame(0.001f);
        EXPECT_EQ(Allocations(), before) << position;
        EXPECT_EQ(Drawing::LastFrame().drawCalls, 0) << position;
    }
    Engine::Reset();
    Window::Close();
}

}  // namespace
}  // namespace Korrund
