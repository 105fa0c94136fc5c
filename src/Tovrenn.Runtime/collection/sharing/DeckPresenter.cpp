// Shows a deck that another player has shared by a link.

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/sharing/DeckCopy.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

// Shows a shared deck as it was read: the hero's picture, one widget per card and the average
// energy. SetDeck fills all of it in one call, so the view keeps no deck of its own.
class PopupDeck : public AnimatorView {
public:
    Ref<Button> copyDeckButton;
    Ref<HeroPortraitWidget> deckHeroImage;
    Ref<Label> deckEnergy;
    std::vector<Ref<CardView>> cardWidgets;
    PARTS(copyDeckButton, deckHeroImage, deckEnergy, cardWidgets)

    void SetDeck(std::span<const EntityId> deck) {
        // The first id is the hero's and the rest are cards. The deck must therefore not be empty,
        // and it needs at least one card for the average below.
        deckHeroImage->SetHeroData(HeroData::Of(deck.front()));
        const std::span cards = deck.subspan(1);
        for (std::size_t i = 0; i < cardWidgets.size(); i++) {
            // Widgets past the last card are hidden. Cards past the last widget get no picture but
            // still count in the average.
            cardWidgets[i]->Object().SetActive(i < cards.size());
            if (i < cards.size()) cardWidgets[i]->DisplayCard(cards[i]);
        }
        int energy = 0;
        for (const EntityId id : cards) energy += StaticDataManager::GetEntityComponent<GCard>(id)->commandPoints;
        // Both sides are made floats first, as whole numbers would lose the decimals: 29 energy
        // over 8 cards is 3.625, not 3.
        deckEnergy->SetText(Format("{0:N1}", static_cast<float>(energy) / static_cast<float>(cards.size())));
    }
};
VIEW(PopupDeck);

FAKE_PRESENTER(PopupDeck,
               [](PopupDeck& view) { view.SetDeck(ReadDeckText("791;9;34;82;238;45;1003;1008;1014").value()); })

class DeckPresenter : public PopupPresenter<PopupDeck> {
public:
    DeckPresenter(const ScreenContext& context, std::vector<EntityId> deck)
        : PopupPresenter(context), deck_(std::move(deck)) {}

protected:
    void OnViewOpened() override {
        view->SetDeck(deck_);
        untilClosed += view->copyDeckButton->onClick.Connect([this] { OnCopyDeck(); });
    }

private:
    void OnCopyDeck() {
        // The chooser is placed at the button that was pressed, and is offered the same deck_ that
        // the view shows.
        OfferDeckCopy(chooser_, Context(), deck_, Utilities::GetScreenPosition(view->copyDeckButton->Object()));
    }

    const std::vector<EntityId> deck_;
    PopupSlot chooser_{*this};
};

// Text that can't be read as a deck opens no popup but gives an alert. `closed` is passed on to
// the slot in the first case and called right here in the second, so a caller that waits for it
// goes on either way. It may be empty.
void ShowSharedDeck(PopupSlot& slot, const ScreenContext& context, const std::string& rawData,
                    std::function<void()> closed) {
    if (auto deck = ReadDeckText(rawData))
        return slot.Show(std::make_shared<DeckPresenter>(context, std::move(*deck)), std::move(closed));
    FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "lobby_deck_invalid"));
    if (closed) closed();
}

}  // namespace Korrund
