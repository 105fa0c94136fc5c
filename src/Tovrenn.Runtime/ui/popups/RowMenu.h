#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Corvane {
class PopupSlot;
}

namespace Korrund {

class ScreenContext;

// The menu for a member, a message or a friend: a bubble with buttons beside the row.
//
//     ShowRowMenu(tooltip_, Context(), {.entries = {RowMenuEntry::Profile()}, .position = row},
//                 [this](const std::string& word) { if (word == "profile") ShowProfile(); });
struct RowMenuEntry {
    std::string word;  // the value passed to `answered`, and the name of the button
    std::string sign;  // name of a picture in "sign/"
    std::string text;
    bool destroys = false;

    static RowMenuEntry Of(std::string word, std::string sign, const std::string& textId);  // text of table "gui"
    static RowMenuEntry Profile() { return Of("profile", "person", "row_menu_profile"); }
    static RowMenuEntry Spectate() { return Of("spectate", "semi-closed-eye", "row_menu_spectate"); }
};

struct RowMenu {
    std::vector<RowMenuEntry> entries;
    std::vector<RowMenuEntry> folded{};  // entries that another button shows and hides
    Vec2 position{};                     // position of the row on the screen
    TooltipOrientation orientation = TooltipOrientation::left;
};

// `answered` gets the word of the pressed button, or an empty text.
void ShowRowMenu(PopupSlot& slot, const ScreenContext& context, RowMenu menu,
                 std::function<void(const std::string& word)> answered);

}  // namespace Korrund
