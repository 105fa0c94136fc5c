/*
 * Shows a plain popup whose view and presenter add no behaviour to their base classes;
 * ShowPremiumActivated puts a new presenter into the caller's slot and hands over the callback for
 * its closing.
 */
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupPremiumActivated : public AnimatorView {};
VIEW(PopupPremiumActivated);

// Celebrates the pass that was just bought.
class PremiumActivatedPresenter : public BlurPresenter<PopupPremiumActivated> {
public:
    explicit PremiumActivatedPresenter(const ScreenContext& context) : BlurPresenter(context) {}
};

void ShowPremiumActivated(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<PremiumActivatedPresenter>(context), std::move(closed));
}

}  // namespace Korrund
