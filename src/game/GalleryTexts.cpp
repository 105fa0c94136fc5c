/*
 * Fills a page with three text fields and a table of labels that show the text styles in use.
 * AddGalleryTexts is the entry: it creates the fields in different states, then goes through the
 * table and makes one label for each row. Both kinds get their rectangle from Add, which turns
 * positions measured from the upper left corner into anchored offsets. The labels are independent
 * of each other, so a sample is added by adding a row.
 */
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"
#include "game/Gallery.h"

namespace Korrund {
namespace {

using enum Corvane::TextAlign;

// A row gives style, text and rectangle, and may add alignment and colour. The samples of pressed
// buttons are 8 lower than their neighbours: the first "Collect" is at y 68, the pressed one at
// 76. The texts may contain markup for sprites and sizes.
constexpr struct {
    std::string_view style, text;
    float x, y, width, height;  // from the upper left corner
    Corvane::TextAlign align = Center;
    std::string_view color = {};  // empty: that of the style
} texts[] = {
    {"d6", "Buttons: ready, pressed, off", 36, 22, 600, 30, Start, "#8fc4c4"},
    {"button.primary", "Collect", 36, 68, 224, 112},
    {"button.primary", "Collect", 294, 76, 224, 112},
    {"button.off", "Collect", 553, 68, 224, 112},
    {"button.primary", "<sprite=6> 120", 811, 68, 233, 112},
    {"button.secondary", "Invite", 36, 212, 200, 112},
    {"button.secondary", "Invite", 262, 220, 200, 112},
    {"button.danger", "Leave", 488, 212, 200, 112},
    {"button.danger", "Leave", 714, 220, 200, 112},
    {"button.quiet", "Later", 36, 356, 187, 112},
    {"button.quiet", "Later", 250, 364, 187, 112},
    {"bar", "35/50", 552, 375, 230, 40},
    {"bar", "11/25", 802, 375, 230, 40},
    {"d5.inked", "12,480 <sprite=5>  <size=80%>x</size>3 <sprite=2>  7 <sprite=4>", 552, 460, 490, 46},

    {"d6", "Segments, badges, chips", 36, 506, 600, 30, Start, "#8fc4c4"},
    {"segment.on", "Clan", 44, 559, 168, 78},
    {"segment", "Friends", 224, 559, 168, 84},
    {"segment", "Top 200", 400, 559, 168, 84},
    {"badge", "3", 595, 577, 50, 46},
    {"badge", "24", 663, 577, 66, 46},
    {"badge.new", "New", 749, 577, 90, 46},
    {"chip", "2h 41m", 912, 575, 116, 52},

    {"d6", "Tabs, rows, fields, toggles on paper", 36, 676, 700, 30, Start, "#8fc4c4"},
    {"tab.on", "Members", 66, 718, 309, 104},
    {"tab", "Requests", 395, 730, 209, 92},
    {"tab", "Rewards", 704, 730, 309, 92},
    {"row.paper", "<size=120%>1</size>", 84, 858, 54, 94},
    {"row.paper", "Osric", 266, 864, 300, 42, Start},
    {"t3", "Leader · online", 266, 908, 400, 37, Start, "on-paper-2"},
    {"row.paper", "3,912", 850, 858, 146, 94, End},
    {"row.me", "<size=120%>2</size>", 84, 996, 54, 94},
    {"row.me", "Mira", 266, 1002, 300, 42, Start},
    {"t3", "You", 266, 1046, 400, 37, Start, "#85500f"},
    {"row.me", "2,340", 850, 996, 146, 94, End},
    {"row", "Tamsin", 168, 1300, 300, 42, Start},
    {"t3", "In a match", 168, 1344, 400, 37, Start, "on-dark-2"},

    {"board.title", "Popup", 290, 1474, 500, 90},
    {"sheet", "Boards hang on two straps.", 210, 1660, 660, 60},
    {"button.quiet", "No", 276, 1776, 250, 112},
    {"button.primary", "Yes", 554, 1776, 250, 112},
};

Corvane::SceneObject& Add(Corvane::SceneObject& page, std::string name, float x, float y, float width, float height) {
    Corvane::SceneObject& object = page.AddChild(std::move(name));
    // Both anchors are the page's upper left corner and y points upwards there, so distances
    // downwards become negative. The rectangle 36, 68, 224, 112 gets the offsets (36, -180) and
    // (260, -68).
    object.Place().SetAnchors({0, 1}, {0, 1});
    object.Place().SetOffsets({x, -y - height}, {x + width, -y});
    return object;
}

// The fields share one line and one size, so only x differs.
Corvane::InputField& AddField(Corvane::SceneObject& page, float x) {
    return Add(page, "field", x, 1132, 194, 104).Add<Corvane::InputField>();
}

}  // namespace

void AddGalleryTexts(Corvane::SceneObject& page) {
    // One field is active with a text, one shows an error, and one is empty with a placeholder.
    Corvane::InputField& writing = AddField(page, 60);
    writing.SetText("Mira");
    writing.Activate();
    Corvane::InputField& wrong = AddField(page, 275);
    wrong.SetText("M!ra");
    wrong.ShowError(true);
    AddField(page, 489).SetPlaceholder("Name");
    for (const auto& text : texts) {
        auto& label = Add(page, "text", text.x, text.y, text.width, text.height).Add<Corvane::Label>();
        // The style comes first and the row's own colour last, so that the colour stands over that
        // of the style.
        label.SetStyle(Corvane::TextStyle::Find(text.style));
        label.SetAlign(text.align);
        // Without wrapping, a text wider than its rectangle stays on one line.
        label.SetWrap(false);
        label.SetText(text.text);
        if (!text.color.empty()) label.SetColor(Corvane::Theme::FindColor(text.color));
    }
}

}  // namespace Korrund
