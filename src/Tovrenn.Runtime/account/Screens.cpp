/*
 * Builds the presenter for each account screen and hands it to the caller's PopupSlot, so that
 * other features needn't include the presenters. Where a screen has a result, a wrapper reads it
 * from the presenter when the popup closes and passes on plain values. The functions return
 * without waiting for the player; what follows belongs in `closed`.
 */
#include "Tovrenn.Runtime/account/Screens.h"

#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"
#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"
#include "Tovrenn.Runtime/account/options/OptionsPresenter.h"
#include "Tovrenn.Runtime/account/profile/EditNamePresenter.h"
#include "Tovrenn.Runtime/account/profile/PlayerNamePresenter.h"
#include "Tovrenn.Runtime/account/profile/RegionPresenter.h"
#include "Tovrenn.Runtime/account/rating/RatingPresenter.h"

namespace Korrund {

void ShowOptions(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<OptionsPresenter>(context));
}

void ShowSecureAccount(PopupSlot& slot, const ScreenContext& context, SecureAccountSettings settings,
                       std::function<void()> closed) {
    // The presenter gets only the views and the wallet manager, not the whole context. The manager
    // is a pointer and may be null.
    slot.Show(std::make_shared<SecureAccountPresenter>(context.Views(), context.Session().web3Manager(), settings),
              std::move(closed));
}

void ShowRestoreAccount(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<RestoreAccountPresenter>(context.Views()));
}

void ShowProfileEdit(PopupSlot& slot, const ScreenContext& context,
                     std::function<void(const std::optional<EditedProfile>&)> closed) {
    // `closed` is called in both cases. Unless the popup is Valid it gets nullopt, so avatar and
    // country of an abandoned edit never reach the caller.
    slot.Show(std::make_shared<PlayerNamePresenter>(context), [closed = std::move(closed)](PlayerNamePresenter& popup) {
        closed(popup.Valid ? std::optional(EditedProfile{popup.avatarId, popup.country}) : std::nullopt);
    });
}

void ShowRename(PopupSlot& slot, const ScreenContext& context, std::string defaultName, std::function<void()> closed) {
    slot.Show(std::make_shared<EditNamePresenter>(context, std::move(defaultName)), std::move(closed));
}

void ShowCountryChoice(PopupSlot& slot, const ScreenContext& context, bool showAny, Country current,
                       std::function<void(Country)> closed) {
    // The presenter starts with `current` and its Country is read at closing, so the callback
    // needs no separate case for a player who chose nothing.
    slot.Show(std::make_shared<RegionPresenter>(context.Views(), showAny, current),
              [closed = std::move(closed)](RegionPresenter& popup) { closed(popup.Country); });
}

void ShowRating(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<RatingPresenter>(context), std::move(closed));
}

}  // namespace Korrund
