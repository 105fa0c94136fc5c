// Announces the experience boosters to players who started before they existed.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/ui/popups/PopupMail.h"

namespace Korrund {

// The fake view sets only a message and leaves the title as it is.
FAKE_PRESENTER(PopupMail, [](PopupMail& view) { view.SetMessage("The heron has brought you a letter."); })

class PatchXpBoostPresenter : public PopupPresenter<PopupMail> {
public:
    // The notice takes no data beyond the context, because its texts are fixed.
    explicit PatchXpBoostPresenter(const ScreenContext& context) : PopupPresenter(context) {}

protected:
    // Only fills in the two texts, both from the table "gui". Closing is left to the base class.
    void OnViewOpened() override {
        view->SetMessage(Localisation::GetLocaleText("gui", "popup_reward_xpboost"));
        view->SetTitle(Localisation::GetLocaleText("gui", "popup_reward_title"));
    }
};

// The closed callback goes to the slot, not to the presenter.
void ShowXpBoostNotice(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<PatchXpBoostPresenter>(context), std::move(closed));
}

}  // namespace Korrund
