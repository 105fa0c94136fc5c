/*
 * Fills the chest popup and links its info button to the page with the odds.
 */
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"

#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"

namespace Korrund {

void ShowChances() {
    const auto address = RemoteConfigManager::GetValue<std::string>("help_lootbox");
    if (!address.empty()) System::OpenURL(address);
}

void ChestPresenter::SetChestData(EntityId chestId, PopupChestInfo::EChestType type) {
    view->SetChest(chestId, type);
    // Kept in untilClosed, so that the connection ends with this showing of the popup.
    untilClosed += view->btnInfo->onClick.Connect(ShowChances);
}

}  // namespace Korrund
