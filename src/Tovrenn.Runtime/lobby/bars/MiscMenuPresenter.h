#pragma once

#include "Tovrenn.Runtime/lobby/bars/MiscMenu.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Whether a reward for joining one of the game's communities is still to be had.
bool HasCommunityRewards(IQuestManager& quests);

// The side menu. It closes when an entry is chosen, and what that opens lives on with it: so a lobby keeps one for its
// whole visit.
class MiscMenuPresenter : public ScreenPresenter<MiscMenu> {
public:
    explicit MiscMenuPresenter(const ScreenContext& context) : ScreenPresenter(context) {}

    Corvane::Signal<> onNews;  // they were opened

    void PresentBelow(const Corvane::SceneObject& button, bool hasNews);

protected:
    void Setup() override;
    void OnViewOpened() override;

private:
    void ShowEntries();
    void OnNews();
    void Offer(Corvane::Signal<>& entry, std::function<void()> open);

    Corvane::PopupSlot popup_{*this};
};

}  // namespace Korrund
