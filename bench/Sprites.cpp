// 5,000 sprites that move each frame: the engine's frames, compared with SDL's own renderer for the same sprites. Both
// draw offscreen with the same driver.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <cmath>

#include "Engine/Camera.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "bench/Allocations.h"

namespace Corvane {
namespace {

constexpr int spriteCount = 5000, side = 8;  // pixels

// Position of sprite `i` in that frame.
Vec2 Way(int i, int frame) {
    // Depends only on the sprite and the frame, so both benchmarks draw the same places. Each
    // sprite is 0.37 radians ahead of the one before it, and all advance by 0.01 a frame.
    const float turn = static_cast<float>(i) * 0.37f + static_cast<float>(frame) * 0.01f;
    // x stays between 40 and 1040 and y between 60 and 1860, so no sprite of 8 pixels leaves an
    // area of 1080 by 1920.
    return {540 + 500 * std::cos(turn), 960 + 900 * std::sin(turn * 1.3f)};
}

void MovingSprites(benchmark::State& state) {
    Window::Open({.headless = true});
    Camera& camera = Scenes::Persistent().AddObject("camera").Add<Camera>();
    // 960 units above and below the center make 1920, the height of the SDL window in the other
    // benchmark.
    camera.halfHeight = 960;
    camera.Object().Place().SetLocalPosition({540, 960, -10});
    // All objects share this one sprite.
    const SpritePtr sprite = MakeSprite(Picture::StandIn(), "sprite");
    std::vector<SceneObject*> objects;
    for (int i = 0; i < spriteCount; i++) {
        SceneObject& object = Scenes::Persistent().AddObject("sprite");
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.SetSprite(sprite);
        renderer.SetSize({side, side});
        objects.push_back(&object);
    }
    // The first frame with all the new objects runs before the allocations are counted.
    Engine::Frame(0.016f);
    int frame = 0;
    const std::size_t before = Allocations();
    for (auto _ : state) {
        frame++;
        for (int i = 0; i < spriteCount; i++) {
            const Vec2 at = Way(i, frame);
            objects[static_cast<std::size_t>(i)]->Place().SetLocalPosition({at.x, at.y, 0});
        }
        Engine::Frame(0.016f);
    }
    // Describes the last measured frame only, and is read before the engine is reset.
    state.counters["draw calls"] = Drawing::LastFrame().drawCalls;
    state.counters["allocations a frame"] =
        static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations());
    Engine::Reset();
    Window::Close();
}
BENCHMARK(MovingSprites)->Unit(benchmark::kMicrosecond);

// Does the same work with SDL alone. The renderer is created without waiting for the display's
// refresh, which would otherwise set the frame time.
void MovingSpritesWithSdl(benchmark::State& state) {
    // Must come before SDL_Init, which chooses the video driver. The override priority also wins
    // over the environment variable for it.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 1080, 1920, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer) return state.SkipWithError(SDL_GetError());
    const Picture picture = Picture::StandIn();
    // ABGR8888 names the order within a 32-bit number; on a little-endian machine the bytes lie as
    // red, green, blue, alpha.
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, picture.width, picture.height);
    // The last argument is the length of a row in bytes, at 4 bytes a pixel.
    SDL_UpdateTexture(texture, nullptr, picture.pixels.data(), picture.width * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    int frame = 0;
    for (auto _ : state) {
        frame++;
        SDL_RenderClear(renderer);
        for (int i = 0; i < spriteCount; i++) {
            const Vec2 at = Way(i, frame);
            // Way gives the center with y growing upward, while SDL wants the upper left corner
            // with y growing downward. The center (540, 960) becomes the corner (536, 956).
            const SDL_FRect area{at.x - side / 2.0f, 1920 - at.y - side / 2.0f, side, side};
            SDL_RenderCopyF(renderer, texture, nullptr, &area);
        }
        SDL_RenderPresent(renderer);
    }
    // Released in reverse order of creation, because the texture belongs to the renderer and the
    // renderer to the window.
    SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
BENCHMARK(MovingSpritesWithSdl)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Corvane
