/*
 * Shows and hides the pages by the alpha of their CanvasGroup and then tells the listeners.
 */
#include "Tovrenn.Runtime/collection/card/CardPages.h"

#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void CardPage::OnEnterScreen() {
    isVisible = true;
    Object().GetOrAdd<CanvasGroup>().alpha = 1;
    onEnterScreen();
}

void CardPage::OnExitScreen() {
    isVisible = false;
    Object().GetOrAdd<CanvasGroup>().alpha = 0;
    onExitScreen();
}

void PreviewPage::OnEnterScreen() {
    CardPage::OnEnterScreen();
    // The base call comes first, so the page is visible and its listeners have run before the
    // match starts.
    Play(true);
}

void PreviewPage::OnExitScreen() {
    CardPage::OnExitScreen();
    Play(false);
}

void PreviewPage::Play(bool plays) {
    preview->SetEnabled(plays);
}

ELEMENT(CardPage);
ELEMENT(PreviewPage);

}  // namespace Korrund
