/*
 * Shows a card's rendered picture and its level on a small tile.
 */
#include "Tovrenn.Runtime/ui/cards/ProfilCardWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "base/Format.h"

namespace Korrund {

void ProfilCardWidget::SetCard(EntityId cardId, int cardLevel) {
    // The parent is switched, so that whatever surrounds the number disappears with it; level 0
    // reads as 1.
    level->Object().Parent()->SetActive(cardLevel >= 0);
    level->SetText(Format(Localisation::GetLocaleText("gui", "card_level_short"), cardLevel + 1));
    cardImage->SetSprite(CardRenderer::GetCard(cardId));
}

ELEMENT(ProfilCardWidget);

}  // namespace Korrund
