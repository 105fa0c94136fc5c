/*
 * Shows a newly won tower skin by handing its asset id to the shared picture reveal.
 */
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/ui/rewards/PictureReveal.h"

namespace Korrund {

// Adds nothing to PictureReveal; the separate type gives this popup its own view.
class PopupNewTowerSkin : public PictureReveal {};
VIEW(PopupNewTowerSkin);
FAKE_PRESENTER(PopupNewTowerSkin, [](PopupNewTowerSkin& view) { view.SetItem("SideTower01"); })

void ShowNewTowerSkin(PopupSlot& slot, const ScreenContext& context, std::string assetId) {
    slot.Show(std::make_shared<PictureRevealPresenter<PopupNewTowerSkin>>(context, std::move(assetId)));
}

}  // namespace Korrund
