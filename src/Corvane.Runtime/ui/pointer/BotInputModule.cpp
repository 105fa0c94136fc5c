/*
 * Turns taps and timed drags into the pointer calls that fingers would cause. A tap presses and
 * lifts within one call, while a drag is queued and advanced one step by each Update(). Both take
 * their event from the same five slots, so running drags can leave none for a tap. While a bot
 * lives, the static Draggable::DROP_INVALID is off, so that draggables don't end a drag because
 * its pointer isn't reported as pressed.
 */
#include "Corvane.Runtime/ui/pointer/BotInputModule.h"

#include <algorithm>
#include <limits>

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

constexpr float flashSeconds = 1, flashSize = 100;

// A red square that fades out and destroys itself.
class PressFlash : public Component {
public:
    void Created() {
        auto& panel = Object().Add<Panel>();
        panel.SetPlate({.top = {}, .bottom = {}});
        // Otherwise the flash would cover the spot and could take the next press there.
        panel.raycastTarget = false;
        Show();
    }
    void Update() {
        elapsed_ += Clock::DeltaTime();
        Show();
        if (elapsed_ >= flashSeconds) Object().Destroy();
    }

private:
    // The alpha falls evenly, for example to 0.75 after a quarter of a second; the minimum keeps
    // it from going below 0 in the last frame.
    void Show() { Object().Get<Panel>()->SetColor({1, 0, 0, 1 - std::min(elapsed_ / flashSeconds, 1.0f)}); }
    float elapsed_ = 0;
};

}  // namespace

BotInputModule::BotInputModule() {
    Draggable::DROP_INVALID = false;
}

void BotInputModule::Dispose() {
    // The destructor calls this again, and a second run could switch DROP_INVALID on while another
    // bot is at work.
    if (std::exchange(disposed_, true)) return;
    // The events are released but not freed: a handler may dispose the bot while PressAt() or
    // Step() still uses one.
    for (const auto& event : events_)
        if (event) Pointers::Release(*event);
    if (flashes_) flashes_->Destroy();
    Draggable::DROP_INVALID = true;
}

PointerEvent* BotInputModule::TakeFinger(Vec2 position) {
    for (int i = 0; i < fingers; i++) {
        std::unique_ptr<PointerEvent>& free = events_[static_cast<std::size_t>(i)];
        if (free) continue;
        free = std::make_unique<PointerEvent>();
        free->pointer = i + 1;
        free->position = position;
        return free.get();
    }
    return nullptr;
}

void BotInputModule::Lift(PointerEvent& event) {
    Pointers::Release(event);
    Pointers::Leave(event);
    // Slot 0 holds pointer id 1. This destroys the event, so the caller must not use it
    // afterwards.
    events_[static_cast<std::size_t>(event.pointer - 1)].reset();
}

void BotInputModule::PressAt(Vec2 position) {
    PointerEvent* event = TakeFinger(position);
    if (!event) return;
    Pointers::Press(*event);
    Lift(*event);
    ShowPress(position);
}

void BotInputModule::DragDrop(Vec2 from, Vec2 to, float duration) {
    drags_.push_back({from, to, duration});
}

void BotInputModule::Update() {
    // Goes from the newest drag to the oldest. After an erase the iterator stands on a drag
    // already stepped, and the next decrement passes it. Drags that a handler adds meanwhile go to
    // the end and wait for the next Update().
    for (auto drag = drags_.end(); drag != drags_.begin() && !disposed_;)  // the pressed object may dispose the bot
        if (!Step(*--drag)) drag = drags_.erase(drag);
}

bool BotInputModule::Step(Drag& drag) {
    if (!drag.event) {
        // With no free finger this returns false, so the drag is dropped and not tried again.
        drag.event = TakeFinger(drag.from);
        if (drag.event) Pointers::Press(*drag.event);
        return drag.event;
    }
    // Tested before the timer advances, so the last move reaches `to` and the finger lifts one
    // frame later. With a duration of 1 and frames of 0.4, the parts are 0.4, 0.8 and 1, then it
    // lifts. A duration of 0 never gets to the division.
    if (drag.timer >= drag.duration) {
        drag.event->delta = {};
        Lift(*drag.event);
        return false;
    }
    drag.timer += Clock::RealDeltaTime();
    const float part = std::clamp(drag.timer / drag.duration, 0.0f, 1.0f);
    Pointers::Move(*drag.event, drag.from + (drag.to - drag.from) * part);
    return true;
}

void BotInputModule::ShowPress(Vec2 position) {
    if (!flashes_) {
        flashes_ = &Scenes::Persistent().AddObject("BotInput");
        auto& canvas = flashes_->Add<Canvas>();
        canvas.sortingOrder = std::numeric_limits<int>::max();
    }
    SceneObject& flash = flashes_->AddChild("press");
    flash.Place().SetSize({flashSize, flashSize});
    // A press beyond the edge still shows: x = -50 flashes at 0.
    flash.Place().SetPosition({std::clamp(position.x, 0.0f, static_cast<float>(System::ScreenWidth())),
                               std::clamp(position.y, 0.0f, static_cast<float>(System::ScreenHeight())), 0});
    flash.Add<PressFlash>();
}

}  // namespace Corvane
