/*
 * Builds a still page that shows the plates of the theme side by side, in their normal, pressed
 * and switched states. Page turns coordinates counted from the upper left corner into anchored
 * panels under one root object, and BuildGallery places everything with fixed numbers on a width
 * of 1080. Plates that overlap are added from back to front, beginning with the ground, so their
 * order has to be kept.
 */
#include "game/Gallery.h"

#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Scenes.h"

namespace Korrund {
namespace {

using Corvane::Plate;
using Corvane::Theme;

// Lays plates out from the upper left corner, as the pages of the theme do.
class Page {
public:
    explicit Page(Corvane::SceneObject& root) : root_(root) {}

    void Add(const Plate& plate, float x, float y, float width, float height, Corvane::Color tint = {}) {
        Corvane::SceneObject& object = root_.AddChild("plate");
        object.Place().SetAnchors({0, 1}, {0, 1});
        // Offsets grow upwards from the upper edge, so y is negated: a plate at y 68 with height
        // 124 reaches from -192 to -68.
        object.Place().SetOffsets({x, -y - height}, {x + width, -y});
        auto& panel = object.Add<Corvane::Panel>();
        panel.SetPlate(plate);
        panel.SetColor(tint);
    }
    void Add(std::string_view name, float x, float y, float width, float height) {
        Add(Theme::FindPlate(name), x, y, width, height);
    }
    void AddPressed(std::string_view name, float x, float y, float width, float height) {
        // The plate moves down and loses the same amount of height, so its lower edge stays where
        // that of the unpressed plate is.
        Add(Theme::Pressed(Theme::FindPlate(name)), x, y + Theme::pressDepth, width, height - Theme::pressDepth,
            Theme::pressedTint);
    }
    void AddBar(std::string_view fill, float x, float y, float width, float height, float value) {
        Plate well = Theme::FindPlate("bar"), full = Theme::FindPlate(fill);
        // Both plates are copies, so the rounding for this height leaves the theme as it is.
        well.radius = full.radius = height / 2;
        Add(well, x, y, width, height);
        // The fill is at least as wide as it is high, which leaves room for both round ends. At
        // width 230 and height 40, a value of 0.7 gives 161, and 0 still gives a disc of 40.
        Add(full, x, y, std::max(width * value, height), height);
    }

private:
    Corvane::SceneObject& root_;
};

}  // namespace

void BuildGallery(Corvane::Scene& scene) {
    Corvane::SceneObject& root = scene.AddObject("Gallery");
    root.Add<Corvane::Canvas>().FitToScreen();
    Corvane::SceneObject& ground = root.AddChild("ground");
    ground.Place().Fill();
    ground.Add<Corvane::Panel>().SetPlate({.top = Theme::FindColor("deep"), .bottom = Theme::FindColor("deep")});

    Page page(root);
    page.Add(Theme::Lit(Theme::FindPlate("button.primary")), 36, 68, 224, 124);
    page.AddPressed("button.primary", 294, 68, 224, 124);
    page.Add("button.off", 553, 68, 224, 124);
    page.Add("button.primary", 811, 68, 233, 124);

    page.Add("button.secondary", 36, 212, 200, 124);
    page.AddPressed("button.secondary", 262, 212, 200, 124);
    page.Add("button.danger", 488, 212, 200, 124);
    page.AddPressed("button.danger", 714, 212, 200, 124);
    page.Add("icon-button", 940, 222, 104, 104);

    page.Add("button.quiet", 36, 356, 187, 124);
    page.AddPressed("button.quiet", 250, 356, 187, 124);

    Plate segment = Theme::FindPlate("well");
    segment.radius = 30;
    page.Add(segment, 36, 551, 540, 100);
    // Lies 8 inside the well on the left, above and below: 551 + 8 = 559, and 559 + 84 + 8 = 651.
    page.Add("segment.on", 44, 559, 168, 84);
    page.Add("badge", 595, 577, 50, 48);
    page.Add("badge", 663, 577, 66, 48);
    page.Add("badge.new", 749, 577, 90, 48);
    page.Add("chip", 859, 575, 185, 52);

    // All three tabs end at 822, where the sheet begins; the chosen one is 12 higher.
    page.Add("tab.on", 66, 718, 309, 104);
    page.Add("tab", 385, 730, 309, 92);
    page.Add("tab", 704, 730, 309, 92);
    page.Add("sheet", 36, 822, 1008, 438);
    page.Add("row.paper", 60, 846, 960, 124);
    page.Add("row.me", 60, 984, 960, 124);
    page.Add("toggle.on", 704, 1146, 148, 76);
    page.Add("knob.on", 784, 1154, 60, 60);
    page.Add("toggle", 872, 1146, 148, 76);
    page.Add("knob", 880, 1154, 60, 60);
    page.Add("row", 36, 1282, 1008, 124);

    page.Add("board.body", 150, 1624, 780, 214);
    page.Add("sheet", 170, 1644, 740, 162);
    page.Add("board.title", 260, 1464, 560, 110);
    page.Add("strap", 360, 1552, 26, 84);
    page.Add("strap", 694, 1552, 26, 84);
    page.Add("close", 802, 1460, 88, 88);
    // Both buttons hang over the lower edge of the board, at 1624 + 214 = 1838, by 62, half their
    // height.
    page.Add("button.quiet", 276, 1776, 250, 124);
    page.Add("button.primary", 554, 1776, 250, 124);

    page.AddBar("bar.energy", 552, 375, 230, 40, 0.7f);
    page.AddBar("bar.xp", 802, 375, 230, 40, 0.44f);
    page.AddBar("bar.full", 552, 430, 230, 26, 1);
    page.AddBar("bar.enemy", 802, 430, 230, 26, 0.35f);

    AddGalleryTexts(root);
}

}  // namespace Korrund
