#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

// One card of a chest: it flies out face down and turns over when tapped. The template ChestCard.
class ChestCardWidget : public Component {
public:
    Ref<SceneObject> flyTx, turning, back;
    Ref<Image> face, sign, glow;
    Ref<Label> cardAmount;
    Ref<LimitedCollector> collector;  // number of copies that the player owns
    Ref<Button> flipBtn;
    PARTS(flyTx, turning, back, face, sign, glow, cardAmount, collector, flipBtn)

    Signal<> onFlip;  // sent when the card starts to turn

    void SetReward(const UIRewardItem& item);  // the card is face down, and invisible until it flies out
    void Fly(Vec2 screenSource);
    void Flip();     // later calls do nothing
    void SpeedUp();  // speeds up the turning

    EntityId Id() const { return item_.id; }
    bool IsFaceDown() const { return side_ == Side::Down; }
    bool IsFlipped() const { return side_ == Side::Up; }

    void Created();

private:
    enum class Side { Down, Turning, Up };

    Routine Flying(Vec2 screenSource);
    Routine Turning();
    void ShowFace(bool shown);

    UIRewardItem item_;
    Side side_ = Side::Down;
    float speed_ = 1;
    Subscription click_;
};

}  // namespace Korrund
