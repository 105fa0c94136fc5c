#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/SceneObject.h"

namespace Corvane {

// Answers a named one-shot event with an animation, a sound or a material.
class IVisualEventHandler {
public:
    virtual ~IVisualEventHandler() = default;
    virtual void OnVisualEvent(int eventHash) = 0;
};

class IVisualEventEmitter {
public:
    virtual ~IVisualEventEmitter() = default;
    virtual std::vector<std::string> GetEventNames() const = 0;  // names of all events that it can raise
};

// Sends an event by name to every handler on an object and below it, including those that are switched off.
class VisualEvent {
public:
    VisualEvent(SceneObject& target, std::string_view eventName);
    void Execute() const;

private:
    Ref<SceneObject> target_;
    int eventHash_;
};

}  // namespace Corvane
