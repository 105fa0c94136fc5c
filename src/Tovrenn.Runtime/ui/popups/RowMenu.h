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

// What can be done with a member, a message or a friend: a bubble of buttons beside his row.
//
//     ShowRowMenu(tooltip_, Context(), {.entries = {RowMenuEntry::Profile()}, .position = row},
//                 [this](const std::string& word) { if (word == "profile") ShowProfile(); });
struct RowMenuEntry {
    std::string word;  // that it answers, and the name of its button
    std::string sign;  // a picture of "sign/"
    std::string text;
    bool destroys = false;

    static RowMenuEntry Of(std::string word, std::string sign, const std::string& textId);  // of the table "gui"
    static RowMenuEntry Profile() { return Of("profile", "person", "row_menu_profile"); }
    static RowMenuEntry Spectate() { return Of("spectate", "semi-closed-eye", "row_menu_spectate"); }
};

struct RowMenu {
    std::vector<RowMenuEntry> entries;
    std::vector<RowMenuEntry> folded{};  // behind one more button, that shows and hides them
    Corvane::Vec2 position{};            // of the row on the screen
    TooltipOrientation orientation = TooltipOrientation::left;
};

// `answered` gets the word of the button that was pressed, or an empty one.
void ShowRowMenu(Corvane::PopupSlot& slot, const ScreenContext& context, RowMenu menu,
                 std::function<void(const std::string& word)> answered);

}  // namespace Korrund
