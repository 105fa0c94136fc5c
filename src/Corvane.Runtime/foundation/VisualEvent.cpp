/*
 * Hashes the event's name once at construction, then passes that number to the handlers found from
 * the target downwards whenever it is executed.
 */
#include "Corvane.Runtime/foundation/VisualEvent.h"

#include "Corvane.Runtime/state/NameHash.h"

namespace Corvane {

VisualEvent::VisualEvent(SceneObject& target, std::string_view eventName)
    : target_(&target), eventHash_(GenerateNameHash(eventName)) {}

void VisualEvent::Execute() const {
    if (!target_) return;
    for (IVisualEventHandler* handler : target_->GetAllInChildren<IVisualEventHandler>())
        handler->OnVisualEvent(eventHash_);
}

}  // namespace Corvane
