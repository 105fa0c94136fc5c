#pragma once

#include <functional>
#include <string_view>

#include "Engine/Component.h"

namespace Corvane {

class Scene;

// Replaces a view's presenter while the view is designed (./play --view PopupMessage). One line, beside the real
// presenter, sets what only code can set:
//
//     FAKE_PRESENTER(PopupMessage, [](PopupMessage& view) { view.SetMessage("Your tea is ready."); })
class FakePresenter {
public:
    using Setup = std::function<void(Component& view)>;
    FakePresenter(std::string_view viewClass, Setup setup);

    // Opens the views of a scene that was loaded by itself.
    static void PresentScene(const Scene& scene);
};

#define FAKE_PRESENTER(View, ...)                              \
    static const ::Corvane::FakePresenter fakePresenter##View( \
        ::Corvane::TypeName<View>(), [](::Corvane::Component& view) { (__VA_ARGS__)(static_cast<View&>(view)); });

}  // namespace Corvane
