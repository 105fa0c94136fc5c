// The step behind tools/screens.

#include <algorithm>
#include <cstdio>
#include <set>

#include "Corvane.Runtime/ui/BaseView.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "base/Error.h"
#include "game/SceneViewer.h"
#include "game/Steps.h"
#include "game/inspect/ViewCheck.h"

namespace Korrund {
namespace {

// The shorter time is also the interval between two looks at a scene.
constexpr double shortestOpening = 0.3, longestOpening = 4;  // seconds; some views never take input

// Only an animation that can finish counts. One that loops, stands still or has no length would
// hold up every picture until the longest time is over.
bool IsMoving(const Animator& animator) {
    const AnimatorState state = animator.State();
    return animator.IsActive() && !state.loops && state.speed > 0 && state.length > 0 && state.normalizedTime < 1;
}

// A root without a view, or with a closed one, needs no input to count as opened, but its
// animators must still have come to rest.
bool HasOpened(const Scene& scene) {
    return std::ranges::all_of(scene.Roots(), [](const auto& root) {
        const auto* view = root->template Get<BaseView>();
        return (!view || !view->IsOpened() || view->Interactable()) &&
               std::ranges::none_of(root->template GetAllInChildren<Animator>(),
                                    [](const Animator* animator) { return IsMoving(*animator); });
    });
}

// Keeps the textures of a scene, which the next one would otherwise decode again.
void KeepPictures(const Scene& scene, std::set<TexturePtr>& kept) {
    for (const auto& root : scene.Roots())
        for (const Image* image : root->GetAllInChildren<Image>())
            if (image->GetSprite()) kept.insert(image->GetSprite()->texture);
}

// The pointers must stay valid until this routine ends; Screens awaits it, so its own `kept` does.
Routine LookAtScene(SceneViewer* viewer, std::string name, std::string file, std::set<TexturePtr>* kept) {
    const Ref<Scene> scene = &viewer->Show(name);
    const double end = Clock::RealTime() + longestOpening;
    // Waits at least once, then looks again every 0.3 seconds. A view that never takes input is
    // given up at the first look after 4 seconds, at about 4.2. The scene may go away meanwhile,
    // so it is tested after each wait.
    do co_await RealSeconds(shortestOpening);
    while (scene && !HasOpened(*scene) && Clock::RealTime() < end);
    if (scene) KeepPictures(*scene, *kept);
    // The picture comes before the check, which may throw, so a faulty screen leaves its picture
    // too.
    co_await SaveShot(file);
    co_await CheckViews();
}

// screens ENDING [SCENE…]: under --view, opens these scenes or all, checks each, and saves its picture as SCENE +
// ENDING. Faults are reported after the last one.
Routine Screens(Step step) {
    SceneViewer* viewer = Scenes::FindComponent<SceneViewer>();
    if (!viewer) throw Error("this step needs the option --view");
    std::function<bool()> ready = [viewer] { return viewer->IsReady(); };
    co_await WaitUntil(std::move(ready), "the texts didn't load");
    std::vector<std::string> names(step.words.begin() + 1, step.words.end());
    if (names.empty()) names = SceneFiles::Names();
    std::string faulty;
    std::set<TexturePtr> kept;
    // The try stands inside the loop, so an Error costs only its own scene and the next one
    // follows. Other exceptions leave the loop and fail the step at once.
    for (const std::string& name : names) try {
            const std::string file = name + step.words[0];
            std::printf("       %s\n", file.c_str());
            co_await LookAtScene(viewer, name, file, &kept);
        } catch (const Error& error) {
            std::fprintf(stderr, "%s%s: %s\n", name.c_str(), step.words[0].c_str(), error.what());
            faulty += " " + name;
        }
    // Each name brings its own leading space: faults in A and C give "with faults: A C".
    if (!faulty.empty()) throw Error("with faults:" + faulty);
}
STEP("screens", 1, 1000, Screens)

}  // namespace
}  // namespace Korrund
