/*
 * Turns the time since a start moment into label text, computed about once a second and written
 * only when the whole second has changed.
 */
#include "Corvane.Runtime/ui/widgets/Timer.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "base/Format.h"

namespace Corvane {

void Timer::SetStartTime(Time start) {
    start_ = start;
    Refresh();
}

void Timer::Enabled() {
    // Forgets the shown number, so that the label is written again even for the same second.
    shown_ = -1;
    if (autoStart) start_ = Time::Now();
    Refresh();
}

void Timer::Update() {
    sinceRefresh_ += Clock::DeltaTime();
    if (sinceRefresh_ >= 1) Refresh();
}

void Timer::Refresh() {
    sinceRefresh_ = 0;
    // Milliseconds to whole seconds: 65000 gives 65, which is shown as 01:05.
    const std::int64_t seconds = (Time::Now() - start_) / 1000;
    auto* const label = Object().Get<Label>();
    if (!label || seconds == std::exchange(shown_, seconds)) return;
    label->SetText(seconds > 59 ? Format("{0:00}:{1:00}", seconds / 60, seconds % 60) : Format("{0:00}", seconds));
}

ELEMENT(Timer).Value("autoStart", &Timer::autoStart);

}  // namespace Corvane
