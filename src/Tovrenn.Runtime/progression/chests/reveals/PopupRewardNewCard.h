#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

namespace Korrund {

// Announces a card that the player didn't have: it grows to the middle of the screen, and returns to its place.
class PopupRewardNewCard : public RevealView {
public:
    Corvane::Ref<Corvane::Image> card, light;
    Corvane::Ref<Corvane::SceneObject> words;
    Corvane::Ref<Corvane::LocalizeText> cardName;
    PARTS(card, light, words, cardName)

    void Begin(EntityId cardId, Corvane::Vec2 sourcePos);

private:
    Corvane::Routine Course(Corvane::Vec2 sourcePos);
    void ShowCardAt(float way, Corvane::Vec2 sourcePos);  // `way`: 0 at its source, 1 in the middle
};

}  // namespace Korrund
