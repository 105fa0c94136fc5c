#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"

namespace Korrund {

// Leads the Collector on its object: the first value is shown at once, a rise flies in from a point of the screen, a
// fall counts down.
//
//     <Panel id="gold" add="Collector FlyingCounter" source="0.5 0.25">
//       <Label id="amountTxt"/> <Image id="target" picture="icon/gold"/> <FlyingReward id="emitter" prototype="true"
//       picture="icon/gold"/>
//     </Panel>
class FlyingCounter : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> emitter;  // prototype of an EmitToCollector
    Corvane::Ref<Corvane::SceneObject> target;   // where they fly to
    PARTS(emitter, target)

    Corvane::Vec2 source{0.5f, 0.5f};  // where they come from, in parts of the screen from its lower left corner
    // For an owner that has to time the flights: gets each rise, and calls Fly sooner or later.
    std::function<void(int rise)> onRise;

    void Set(int value);
    void JumpTo(int value);  // without any motion; what still flies is part of it
    int Jumps() const { return jumps_; }
    const std::optional<int>& Value() const { return value_; }  // as it was set last, however far the counting is

    // What is shown grows by that much as it arrives.
    void Fly(int quantity, std::function<void()> arrived = {});
    Corvane::Collector& GetCollector() const;

private:
    std::optional<int> value_;
    int jumps_ = 0;
    std::vector<Corvane::Ref<Corvane::EmitToCollector>> flights_;  // some may have arrived
};

}  // namespace Korrund
