#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// A small card in a player's deck, which can be tapped: the template ProfilCard.
class ProfilCardWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> button;
    Corvane::Ref<Corvane::Image> cardImage;
    Corvane::Ref<Corvane::Label> level;
    PARTS(button, cardImage, level)

    void SetCard(EntityId cardId, int cardLevel);  // level from 0; -1 hides it
};

}  // namespace Korrund
