/*
 * Sends a message to the given object first and then to each parent in turn until one handles it;
 * otherwise a warning is logged.
 */
#include "Engine/SceneFile/SceneEvent.h"

#include "Engine/SceneObject.h"
#include "base/DebugLogger.h"

namespace Corvane {

void SceneEvent::CallAbove(SceneObject& from, std::string message) {
    calls_ += Connect([&from, message = std::move(message)] {
        for (SceneObject* object = &from; object; object = object->Parent())
            if (object->Send(message)) return;
        LOG_WARNING(from.Name() + ": no object above it handles " + message);
    });
}

}  // namespace Corvane
