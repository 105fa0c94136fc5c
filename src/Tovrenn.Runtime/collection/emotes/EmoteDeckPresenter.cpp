/*
 * Lets the player arrange his emote deck and saves it when the popup closes. The known emotes are
 * split between deck_ and collection_, and EquipEmote moves them between the two. The popup asks
 * for a change through equipEmote and is shown the new state before it gets its answer. The
 * changes stay local until OnViewClosed sends them, and that happens only if something was
 * modified.
 */
#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/emotes/PopupEmoteDeck.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {
namespace {

// The deck is saved when the popup closes, so the response arrives after its presenter is gone.
struct EmoteDeckSaves {
    Subscriptions waiting;
};

void SaveEmoteDeck(const EmoteDeck& deck) {
    std::vector<EntityId> ids;
    // Empty slots are left out, so a deck with emotes in slots 0 and 2 is sent as two ids in a
    // row.
    for (const auto& entry : deck)
        if (entry) ids.push_back(entry->id);
    KeptForTheRun<EmoteDeckSaves>().waiting += Send(Requests::EditEmoteDeck, ids, [](const Outcome<>& outcome) {
        if (!outcome) FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "Failed to save emoteDeck"));
    });
}

}  // namespace

class EmoteDeckPresenter : public BlurPresenter<PopupEmoteDeck> {
public:
    explicit EmoteDeckPresenter(const ScreenContext& context) : BlurPresenter(context) {}

protected:
    void OnViewOpened() override {
        IPlayerManager& player = *Session().playerManager();
        collection_ = KnownEmotes(player, true);
        const std::vector<std::uint64_t> ids = player.GetEmoteDeck();
        // Ids beyond the size of the deck are ignored. An unknown or repeated id isn't found in
        // collection_ and leaves its slot empty.
        for (std::size_t i = 0; i < std::min(ids.size(), deck_.size()); i++) EquipEmote(ids[i], static_cast<int>(i));
        // EquipEmote has set the flag while loading the deck, which must not cause a save.
        hasModification_ = false;
        view->equipEmote = [this](EntityId id, int slot) {
            if (!EquipEmote(id, slot)) return false;
            view->Show(deck_, collection_);
            return true;
        };
        view->Rest();
        view->Show(deck_, collection_);
        view->scrollrect->ScrollToTop();
    }
    void OnViewClosed() override {
        if (view) view->equipEmote = {}, view->Rest();
        if (std::exchange(hasModification_, false)) SaveEmoteDeck(deck_);
    }

private:
    bool EquipEmote(EntityId id, int slot) {
        const auto found = std::ranges::find(collection_, id, &EmoteTileData::id);
        if (found == collection_.end() || slot < 0 || slot >= std::ssize(deck_)) return false;
        // The emote is copied before it is erased, and the replaced one is added last because
        // push_back could invalidate the iterator. With 1, 2, 3 in the list and 9 in slot 0,
        // placing 2 there leaves 1, 3, 9.
        const auto replaced = std::exchange(deck_[static_cast<std::size_t>(slot)], *found);
        collection_.erase(found);
        if (replaced) collection_.push_back(*replaced);
        return hasModification_ = true;
    }

    std::vector<EmoteTileData> collection_;  // the known emotes that aren't in the deck
    EmoteDeck deck_;
    bool hasModification_ = false;
};

void ShowEmoteDeck(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<EmoteDeckPresenter>(context));
}

}  // namespace Korrund
