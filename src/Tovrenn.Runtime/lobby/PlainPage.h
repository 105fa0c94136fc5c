#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// Fills a tab of the lobby whose own page is missing. It tells who the player is, and has the ways to keep his account
// or to find the one that he had.
class PlainPage : public BasePage {
public:
    Corvane::Ref<Corvane::Label> playerName;
    Corvane::Ref<Corvane::Button> secureButton, restoreButton;
    PARTS(playerName, secureButton, restoreButton)

    static PlainPage& Make(Corvane::SceneObject& parent, std::string name);
    // Until the subscriptions end.
    void Connect(const ScreenContext& context, Corvane::PopupSlot& popup, Corvane::Subscriptions& subscriptions);
};
VIEW(PlainPage);

}  // namespace Korrund
