/*
 * Refreshes the label about once per second of real time with the difference between the end time
 * and the servers' clock, and reports when that moment has passed.
 */
#include "Tovrenn.Runtime/ui/Countdown.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {

void Countdown::SetEta(Time eta) {
    eta_ = eta;
    reached_ = false;
    sinceRefresh_ = 1;  // the text is updated in the next frame
}

void Countdown::Enabled() {
    sinceRefresh_ = 1;
}

void Countdown::Update() {
    sinceRefresh_ += Clock::RealDeltaTime();
    if (sinceRefresh_ < 1) return;
    sinceRefresh_ = 0;
    const std::int64_t left = eta_ - PluginManager::ServerTime();
    if (auto* label = Object().Get<Label>()) label->SetText(UIConfiguration::GetFormatedTimeSpan(left));
    // At exactly 0 nothing is reported yet. The exchange runs only for a negative rest, so
    // reached_ isn't set too early.
    if (left >= 0 || std::exchange(reached_, true)) return;
    if (onTimeReached) onTimeReached();
}

ELEMENT(Countdown);

}  // namespace Korrund
