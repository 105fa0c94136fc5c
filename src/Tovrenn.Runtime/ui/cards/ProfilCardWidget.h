#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// A small card in a player's deck, which can be tapped: the template ProfilCard.
class ProfilCardWidget : public Component {
public:
    Ref<Button> button;
    Ref<Image> cardImage;
    Ref<Label> level;
    PARTS(button, cardImage, level)

    void SetCard(EntityId cardId, int cardLevel);  // level from 0; -1 hides it
};

}  // namespace Korrund
