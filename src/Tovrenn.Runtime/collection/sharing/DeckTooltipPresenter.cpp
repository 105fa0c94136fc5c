/*
 * Opens a tooltip at a given point and leaves the player's choice in the public fields
 * SelectedDeck, Link and Clan. A click writes its field first and then stops the presenter, so
 * whoever waits for the end can read the result.
 */
#include "Tovrenn.Runtime/collection/sharing/DeckTooltipPresenter.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"

namespace Korrund {

DeckTooltipPresenter::DeckTooltipPresenter(IViewManager& views, bool showSharing, Vec2 screenPosition)
    : Presenter(views), showSharing_(showSharing), position_(screenPosition) {}

void DeckTooltipPresenter::OnPresent() {
    // Clears the last choice, so that a presenter shown again can't report an old one.
    SelectedDeck = -1;
    Link = Clan = false;
}

void DeckTooltipPresenter::Setup() {
    view->SetOrientation(TooltipOrientation::auto_);
}

void DeckTooltipPresenter::OnViewOpened() {
    view->sharingGroup->SetActive(showSharing_);
    view->SetPosition(position_);
    view->UpdatePosition();
    // `i` is captured by value, so each button keeps its own number, counted from 0: the third one
    // sets SelectedDeck to 2.
    for (std::size_t i = 0; i < view->deckButtons.size(); i++)
        untilClosed += view->deckButtons[i]->onClick.Connect([this, i] { SelectedDeck = static_cast<int>(i), Stop(); });
    untilClosed += view->linkBtn->onClick.Connect([this] { Link = true, Stop(); });
    untilClosed += view->clanBtn->onClick.Connect([this] { Clan = true, Stop(); });
}

FAKE_PRESENTER(PopupTooltipDeck, [](PopupTooltipDeck& view) {
    view.SetPosition({static_cast<float>(Screen::Width()) * 0.7f, static_cast<float>(Screen::Height()) * 0.85f});
})

}  // namespace Korrund
