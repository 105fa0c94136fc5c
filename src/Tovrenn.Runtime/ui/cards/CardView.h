#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/ui/cards/CardState.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct MetaCard;

// Stands beside an Image and shows the picture of a card. The template CardFace can have any size.
class CardView : public Component {
public:
    bool adjustSize = true;  // sets the size to 300 × 480
    unsigned cardId = 0;     // card that is shown at the start; 0: none

    void DisplayCard(EntityId id);                                  // without level and cost
    void DisplayPlayerCard(const MetaCard& card, CardState state);  // with level and cost

    void Created();
    void Destroyed() { markDestroy_ = true; }

private:
    bool markDestroy_ = false;
};

}  // namespace Korrund
