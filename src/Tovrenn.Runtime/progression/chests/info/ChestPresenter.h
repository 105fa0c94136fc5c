#pragma once

#include "Tovrenn.Runtime/progression/chests/info/PopupChestInfo.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

void ShowChances();  // opens the page that tells the odds, if the remote settings name one

// Base of all that tell what a chest can hold.
class ChestPresenter : public PopupObserverPresenter<PopupChestInfo> {
protected:
    using PopupObserverPresenter::PopupObserverPresenter;

    void SetChestData(EntityId chestId, PopupChestInfo::EChestType type);  // as the view opens
};

}  // namespace Korrund
