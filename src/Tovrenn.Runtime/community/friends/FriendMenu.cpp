/*
 * Collects the entries that fit the given player and leaves showing them to ShowRowMenu, which
 * passes the answer on to the caller.
 */
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/RowMenu.h"

namespace Korrund {

void ShowFriendMenu(PopupSlot& slot, const ScreenContext& context, const FriendMenu& menu,
                    std::function<void(const std::string&)> answered) {
    std::vector<RowMenuEntry> entries{RowMenuEntry::Profile()};
    // FriendsTab::OnFriendAction compares the answer with "duel" and "remove", so these words must
    // stay the same in both places.
    if (menu.isFriend && PluginManager::DllState() != "requestmatch")
        entries.push_back(RowMenuEntry::Of("duel", "crossed-swords", "friend_menu_duel"));
    if (menu.canSpectate) entries.push_back(RowMenuEntry::Spectate());
    if (menu.isFriend)
        entries.emplace_back(RowMenuEntry::Of("remove", "trash-can", "friend_menu_remove")).destroys = true;
    ShowRowMenu(slot, context, {.entries = std::move(entries), .position = menu.position}, std::move(answered));
}

}  // namespace Korrund
