#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/ui/cards/CardState.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct MetaCard;

// Beside an Image: the face of a card. The template CardFace is one of any size.
class CardView : public Corvane::Component {
public:
    bool adjustSize = true;  // to 300 × 480
    unsigned cardId = 0;     // shown from the start; 0: none

    void DisplayCard(EntityId id);                                  // without level and cost
    void DisplayPlayerCard(const MetaCard& card, CardState state);  // with both

    void Created();
    void Destroyed() { markDestroy_ = true; }

private:
    bool markDestroy_ = false;
};

}  // namespace Korrund
