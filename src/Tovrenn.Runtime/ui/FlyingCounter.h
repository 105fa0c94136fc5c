#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"

namespace Korrund {

// Controls the Collector on its object: the first value is shown at once, an increase flies in from a point of the
// screen, and a decrease is counted down.
//
//     <Panel id="gold" add="Collector FlyingCounter" source="0.5 0.25">
//       <Label id="amountTxt"/> <Image id="target" picture="icon/gold"/>
//       <FlyingReward id="emitter" prototype="true" picture="icon/gold"/>
//     </Panel>
class FlyingCounter : public Component {
public:
    Ref<SceneObject> emitter;  // prototype of an EmitToCollector
    Ref<SceneObject> target;   // target of the flying rewards
    PARTS(emitter, target)

    Vec2 source{0.5f, 0.5f};  // their starting point, as fractions of the screen from its lower left corner
    // Replaces the automatic flight. It gets each increase, and must call Fly() at some time.
    std::function<void(int rise)> onRise;

    void Set(int value);
    void JumpTo(int value);  // without animation; rewards that are still flying are included in `value`
    int Jumps() const { return jumps_; }
    const std::optional<int>& Value() const { return value_; }  // last value set, even while counting

    // The displayed value increases by `quantity` when the rewards arrive.
    void Fly(int quantity, std::function<void()> arrived = {});
    Collector& GetCollector() const;

private:
    std::optional<int> value_;
    int jumps_ = 0;
    std::vector<Ref<EmitToCollector>> flights_;  // may include flights that have ended
};

}  // namespace Korrund
