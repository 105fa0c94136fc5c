#include "Tovrenn.Runtime/ui/cards/CardView.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"

namespace Korrund {

void CardView::Created() {
    if (adjustSize) Object().Place().SetSize({CardRenderer::CardWidth, CardRenderer::CardHeight});
    if (cardId != 0) DisplayCard(cardId);
}

void CardView::DisplayCard(EntityId id) {
    if (!markDestroy_) Object().Get<Image>()->SetSprite(CardRenderer::GetCard(id));
}

void CardView::DisplayPlayerCard(const MetaCard& card, CardState state) {
    if (!markDestroy_) Object().Get<Image>()->SetSprite(CardRenderer::GetPlayerCard(card, state));
}

ELEMENT(CardView).With<Image>().Value("adjustSize", &CardView::adjustSize).Value("cardId", &CardView::cardId);

}  // namespace Korrund
