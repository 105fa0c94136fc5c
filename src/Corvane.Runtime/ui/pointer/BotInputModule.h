#pragma once

#include <array>
#include <list>
#include <memory>

#include "Engine/Input/PointerEvent.h"

namespace Corvane {

// Fingers for an automated player, up to five at once. They do what real ones do, and a red flash shows where they
// press. Call Update() once a frame, and Dispose() at the end: until then lost drags don't end by themselves.
class BotInputModule {
public:
    BotInputModule();
    ~BotInputModule() { Dispose(); }
    BotInputModule(const BotInputModule&) = delete;
    void Dispose();

    void PressAt(Vec2 position);                        // a tap
    void DragDrop(Vec2 from, Vec2 to, float duration);  // real seconds
    void Update();                                      // moves the fingers of all drags

private:
    static constexpr int fingers = 5;  // their pointer ids are 1 to 5

    struct Drag {
        Vec2 from, to;
        float duration, timer = 0;
        PointerEvent* event = nullptr;  // null: not pressed yet
    };
    PointerEvent* TakeFinger(Vec2 position);  // null when all are in use
    void Lift(PointerEvent& event);
    bool Step(Drag& drag);  // returns false when the drag has ended
    void ShowPress(Vec2 position);

    std::array<std::unique_ptr<PointerEvent>, fingers> events_;
    std::list<Drag> drags_;
    Ref<SceneObject> flashes_;
    bool disposed_ = false;
};

}  // namespace Corvane
