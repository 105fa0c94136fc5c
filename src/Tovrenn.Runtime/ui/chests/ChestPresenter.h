#pragma once

#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"

namespace Korrund {

void ShowChances();  // opens the web page with the odds, if the remote settings have its address

// Base of the presenters that show the contents of a chest.
class ChestPresenter : public PopupObserverPresenter<PopupChestInfo> {
protected:
    using PopupObserverPresenter::PopupObserverPresenter;

    void SetChestData(EntityId chestId, PopupChestInfo::EChestType type);  // call it when the view opens
};

}  // namespace Korrund
