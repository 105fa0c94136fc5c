#include "Corvane.Runtime/ui/FakePresenter.h"

#include <map>

#include "Corvane.Runtime/ui/BaseView.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

std::map<std::string_view, FakePresenter::Setup>& FakePresenters() {
    static std::map<std::string_view, FakePresenter::Setup> all;
    return all;
}

}  // namespace

FakePresenter::FakePresenter(std::string_view viewClass, Setup setup) {
    FakePresenters()[viewClass] = std::move(setup);
}

void FakePresenter::PresentScene(const Scene& scene) {
    for (const auto& root : scene.Roots()) {
        auto* view = root->Get<BaseView>();
        if (!view) continue;
        if (const auto fake = FakePresenters().find(view->Class().name); fake != FakePresenters().end())
            fake->second(*view);
        view->Open({});
    }
}

}  // namespace Corvane
