#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {

class PopupTooltipDeck : public PopupTooltip {
public:
    std::vector<Ref<Button>> deckButtons;
    Ref<Button> linkBtn, clanBtn;
    Ref<SceneObject> sharingGroup;
    PARTS_FROM(PopupTooltip, deckButtons, linkBtn, clanBtn, sharingGroup)
};
VIEW(PopupTooltipDeck);

// Lets the player choose the deck to overwrite; with `showSharing` also a way of sharing. It closes with his choice;
// the back key closes it without one.
class DeckTooltipPresenter : public Presenter<PopupTooltipDeck> {
public:
    DeckTooltipPresenter(IViewManager& views, bool showSharing, Vec2 screenPosition);

    int SelectedDeck = -1;
    bool Link = false, Clan = false;

protected:
    void OnPresent() override;
    void Setup() override;
    void OnViewOpened() override;

private:
    const bool showSharing_;
    const Vec2 position_;
};

}  // namespace Korrund
