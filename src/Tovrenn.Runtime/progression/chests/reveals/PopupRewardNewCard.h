#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

namespace Korrund {

// Announces a card that the player didn't have: it grows to the middle of the screen, and returns to its place.
class PopupRewardNewCard : public RevealView {
public:
    Ref<Image> card, light;
    Ref<SceneObject> words;
    Ref<LocalizeText> cardName;
    PARTS(card, light, words, cardName)

    void Begin(EntityId cardId, Vec2 sourcePos);

private:
    Routine Course(Vec2 sourcePos);
    void ShowCardAt(float way, Vec2 sourcePos);  // `way`: 0 at its source, 1 in the middle
};

}  // namespace Korrund
