// The list of the game's avatars that the player may wear. It only returns his choice; the code that opened it applies
// it.

#include <algorithm>
#include <utility>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// The player's own avatars, the free ones, and for players of the beta also its avatars; without duplicates.
std::vector<std::string> AvatarsFor(IPlayerManager& player) {
    std::vector<std::string> ids;
    const auto add = [&ids](const std::string& id) {
        // Keeps the first occurrence, so the order stays owned, free, beta.
        if (!std::ranges::count(ids, id)) ids.push_back(id);
    };
    for (const EntityId owned : player.GetAvatars())
        if (const GItem* item = StaticDataManager::GetEntityComponent<GItem>(owned)) add(item->assetId);
    const GInitialTransaction& economy = *StaticDataManager::GetInitialTransaction();
    for (const GAvatar& free : economy.FreeAvatars) add(free.Avatar);
    // Only accounts created strictly before the end of the beta qualify; cmp_less compares by
    // value even if the two types differ in signedness.
    if (std::cmp_less(player.GetCreationDate().milliseconds, economy.betaEndDate))
        for (const GAvatar& beta : economy.BetaAvatars) add(beta.Avatar);
    return ids;
}

}  // namespace

// Turns a click on an avatar into its position in the list of icons, which is all that the
// presenter learns of it.
class PopupAvatar : public AnimatorView {
public:
    Rows<Avatar> avatars;  // each avatar is also a button
    PARTS(avatars)

    Signal<std::size_t> onAvatarSelected;

    void SetIcons(const std::vector<SpritePtr>& icons) {
        // Captured by reference, so the rows must be filled before SetIcons returns. Each handler
        // stores its own copy: the first row reports 0, the second 1.
        std::size_t count = 0;
        avatars.Show(icons, [&](Avatar& avatar, const SpritePtr& icon, Subscriptions& whileShown) {
            avatar.SetSprite(icon);
            whileShown += avatar.Object().Get<PlainButton>()->onClick.Connect(
                [this, index = count++] { onAvatarSelected(index); });
        });
    }
};
VIEW(PopupAvatar);

// Fills the view straight from the static data, with no regard to what a player owns.
FAKE_PRESENTER(PopupAvatar, [](PopupAvatar& view) {
    std::vector<SpritePtr> icons;
    for (const GAvatar& any : StaticDataManager::GetInitialTransaction()->AvailAvatars)
        icons.push_back(Pictures::Find("avatar/" + any.Avatar));
    view.SetIcons(icons);
})

class AvatarPresenter : public PopupPresenter<PopupAvatar> {
public:
    AvatarPresenter(const ScreenContext& context, std::string defaultId)
        : PopupPresenter(context), AvatarId(std::move(defaultId)) {
        AddDependantOperation(
            ContentInstancier::GetAssetMap<AssetMap>("avatars", [this](auto map) { avatarMap_ = map; }));
    }

    // Holds the default until a click replaces it, so a popup closed without a choice reports the
    // default.
    std::string AvatarId;

protected:
    void OnViewOpened() override {
        const std::vector<std::string> ids = AvatarsFor(*Session().playerManager());
        std::vector<SpritePtr> icons;
        for (const std::string& id : ids) {
            // An id without an entry still gets a null picture. Skipping it would shift the later
            // icons against ids, and a click would then choose the wrong avatar.
            const AssetMap::ItemConfig* entry = avatarMap_ ? avatarMap_->GetItemConfig(id) : nullptr;
            icons.push_back(entry ? entry->Picture() : nullptr);
        }
        view->SetIcons(icons);
        // The handler outlives this method, so it holds a copy of ids. Its index matches because
        // icons was built from the same list in the same order.
        untilClosed += view->onAvatarSelected.Connect([this, ids](std::size_t index) {
            AvatarId = ids.at(index);
            Stop();
        });
    }

private:
    std::shared_ptr<const AssetMap> avatarMap_;
};

void ShowAvatarChoice(PopupSlot& slot, const ScreenContext& context, std::string defaultId,
                      std::function<void(const std::string&)> closed) {
    // AvatarId is read when the callback runs, not when the popup is shown, so it includes the
    // player's click.
    slot.Show(std::make_shared<AvatarPresenter>(context, std::move(defaultId)),
              [closed = std::move(closed)](AvatarPresenter& asked) { closed(asked.AvatarId); });
}

}  // namespace Korrund
