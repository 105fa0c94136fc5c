#pragma once

#include "Tovrenn.Runtime/lobby/bars/MiscMenu.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Whether the player can still earn a reward for joining one of the external communities.
bool HasCommunityRewards(IQuestManager& quests);

// The side menu. It closes when an entry is chosen. It owns the popups that its entries open, so the lobby keeps one
// menu for the whole visit.
class MiscMenuPresenter : public ScreenPresenter<MiscMenu> {
public:
    explicit MiscMenuPresenter(const ScreenContext& context) : ScreenPresenter(context) {}

    Signal<> onNews;  // the player has opened the news

    void PresentBelow(const SceneObject& button, bool hasNews);

protected:
    void Setup() override;
    void OnViewOpened() override;

private:
    void ShowEntries();
    void OnNews();
    void Offer(Signal<>& entry, std::function<void()> open);

    PopupSlot popup_{*this};
};

}  // namespace Korrund
