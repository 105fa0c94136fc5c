/*
 * Turns changes of a value into what the Collector shows. Set remembers the value and passes on
 * only the difference: a decrease goes straight to the Collector, an increase flies first or is
 * left to onRise. JumpTo ends the flights that are still listed and shows its value directly.
 */
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

#include <cmath>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"

namespace Korrund {

void FlyingCounter::Set(int value) {
    if (!value_) return JumpTo(value);
    // The exchange stores the new value and returns the old one: from 100 to 130 the change is 30,
    // from 130 to 90 it is -40.
    const int change = value - *std::exchange(value_, value);
    if (change <= 0)
        GetCollector().Collect(change);
    else if (onRise)
        onRise(change);
    else
        Fly(change);
}

void FlyingCounter::JumpTo(int value) {
    value_ = value;
    jumps_++;
    // The list is emptied first, so a flight that is added while others settle can't disturb this
    // loop. ShowValue comes last and has the final word on the number.
    for (const auto& flight : std::exchange(flights_, {}))
        if (flight) flight->Settle();
    GetCollector().ShowValue(value);
}

void FlyingCounter::Fly(int quantity, std::function<void()> arrived) {
    const auto* canvas = Object().GetInParents<Canvas>();
    if (!canvas || !canvas->Object().IsActive()) {  // the canvas is hidden, so nothing needs to fly
        GetCollector().Collect(quantity);
        if (arrived) arrived();
        return;
    }
    auto& burst = *SimplePoolManager::GetObjectFromPool<EmitToCollector>(*emitter);
    burst.Object().SetParent(&canvas->Object());
    burst.Object().Place().SetLocalScale({1, 1, 1});
    // A source of 0.5 0.25 on a screen of 1920 by 1080 gives the point 960, 270; fractions of a
    // pixel are cut off.
    Utilities::SetAtScreenPosition(burst.Object(), {std::floor(source.x * static_cast<float>(Screen::Width())),
                                                    std::floor(source.y * static_cast<float>(Screen::Height()))});
    std::erase(flights_, &burst);  // the pool may return an object that is still in the list
    flights_.emplace_back(&burst);
    burst.Emit(quantity, &GetCollector(), target->Place().Position(), std::move(arrived));
}

Collector& FlyingCounter::GetCollector() const {
    return *Object().Get<Collector>();
}

ELEMENT(FlyingCounter).Value("source", &FlyingCounter::source);

}  // namespace Korrund
