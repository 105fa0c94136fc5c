/*
 * Opens the views at the roots of a scene without their real presenters, after filling each from a
 * setup registered under its class name or, failing that, by showing its list prototypes.
 */
#include "Corvane.Runtime/ui/FakePresenter.h"

#include <map>

#include "Corvane.Runtime/ui/BaseView.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

std::map<std::string_view, FakePresenter::Setup>& FakePresenters() {
    // Created on first use, because setups register from static objects in other source files,
    // whose order of initialization isn't fixed.
    static std::map<std::string_view, FakePresenter::Setup> all;
    return all;
}

// Shows one row of each list, because no presenter fills them.
void ShowPrototypes(SceneObject& object) {
    if (object.GetRecipe()) object.SetActive(true);
    for (std::size_t i = 0; i < object.ChildCount(); i++) ShowPrototypes(object.Child(i));
}

}  // namespace

FakePresenter::FakePresenter(std::string_view viewClass, Setup setup) {
    FakePresenters()[viewClass] = std::move(setup);
}

void FakePresenter::PresentScene(const Scene& scene) {
    for (const auto& root : scene.Roots()) {
        auto* view = root->Get<IView>();
        if (!view) continue;
        auto& component = dynamic_cast<Component&>(*view);
        if (const auto fake = FakePresenters().find(component.Class().name); fake != FakePresenters().end())
            fake->second(component);
        else
            ShowPrototypes(*root);
        view->Open({});
    }
}

}  // namespace Corvane
