#pragma once

#include <string>

#include "base/Signal.h"

namespace Corvane {

class SceneObject;

// An event that a scene file can answer: onClick="Close" calls that message (MESSAGES) of the nearest object upwards
// that has it. Register it with ELEMENT(Button).Value("onClick", SceneEvent::Setter(&Button::onClick)).
class SceneEvent : public Signal<> {
public:
    void CallAbove(SceneObject& from, std::string message);

    template <class T>
    static auto Setter(SceneEvent T::*event) {
        return [event](T& component, const std::string& message) {
            (component.*event).CallAbove(component.Object(), message);
        };
    }

private:
    Subscriptions calls_;
};

}  // namespace Corvane
