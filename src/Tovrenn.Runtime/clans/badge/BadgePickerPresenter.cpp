// The list of frames or symbols for a badge. Locked ones show the clan level that they need.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/clans/badge/BadgeScreens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

// One cell of the list. It keeps a material of its own, because a frame is coloured through the
// material, while a symbol is a plain picture with a tint.
class SymbolButton : public Component {
public:
    Ref<Button> button;
    Ref<Image> image;
    Ref<Graphic> ground;  // makes a dark symbol visible
    Ref<SceneObject> lockGroup;
    Ref<LocalizeText> levelInfo;
    PARTS(button, image, ground, lockGroup, levelInfo)

    void Show(BadgePartKind kind, const BadgePart& part, const ClanLogoConfiguration& colors) {
        const bool isFrame = kind == BadgePartKind::Frame;
        if (isFrame) ColorBadgeFrame(mat_, colors);
        const Color tint = isFrame ? Color() : UIConfiguration::GetColor(colors.symbolColor);
        button->Object().SetName(part.item.id);
        // Without a material the symbol shows in its tint, and a cell that held a frame before
        // loses the frame's colours.
        image->SetMaterial(isFrame ? mat_ : nullptr);
        // Locked parts are drawn faintly but stay visible, so the player sees what he can still
        // unlock.
        image->SetColor(tint.WithAlpha(part.locked ? 0.4f : 1));
        image->SetSprite(part.item.Picture());
        ground->Object().SetActive(!isFrame);
        ground->SetColor(UIConfiguration::GetColor(colors.innerColor));
        lockGroup->SetActive(part.locked);
        // Levels count from 0 in the data and from 1 on the screen: a part of level 4 shows 5.
        levelInfo->SetIdWithArgs("gui", "clan_asset_lock", {part.level + 1});
    }

private:
    MaterialPtr mat_;
};
PART(SymbolButton);

// Shows the cells and reports each click, also on a locked part. Whether the part may be taken is
// decided by the presenter.
class PopupClanBadgePicker : public AnimatorView {
public:
    Ref<LocalizeText> title;
    Rows<SymbolButton> icons;
    PARTS(title, icons)
    Signal<const BadgePart&> onSymbolSelected;

    void SetIcons(BadgePartKind kind, const std::vector<BadgePart>& parts, const ClanLogoConfiguration& colors) {
        title->SetId("gui", kind == BadgePartKind::Frame ? "clan_badge_frame" : "clan_badge_symbol");
        icons.Show(parts, [&](SymbolButton& cell, const BadgePart& part, Subscriptions& whileShown) {
            cell.Show(kind, part, colors);
            // The handler holds its own copy of the part, so a later click doesn't depend on the
            // vector that was passed in.
            whileShown += cell.button->onClick.Connect([this, part] { onSymbolSelected(part); });
        });
    }
};
VIEW(PopupClanBadgePicker);

FAKE_PRESENTER(PopupClanBadgePicker, [](PopupClanBadgePicker& view) {
    std::vector<BadgePart> parts;
    // Sample data as a clan of level 1 would see it: symbols of levels 0 and 1 are free, higher
    // ones locked. The colours are symbol 3 on inner colour 0.
    for (const auto& [id, level] : StaticDataManager::GetBadgeSymbolsUnlockLevel())
        parts.push_back({{id, "clan-symbol/" + id}, level, level > 1});
    view.SetIcons(BadgePartKind::Symbol, parts, {3, 0, 0});
})

class BadgePickerPresenter : public PopupPresenter<PopupClanBadgePicker> {
public:
    BadgePickerPresenter(const ScreenContext& context, BadgePartKind kind, std::vector<BadgePart> parts,
                         ClanLogoConfiguration colors)
        : PopupPresenter(context), kind_(kind), parts_(std::move(parts)), colors_(colors) {}
    // Stays empty when the popup closes without a choice, which is how ShowBadgePicker tells the
    // two cases apart.
    std::optional<std::string> chosen;

private:
    void OnViewOpened() override {
        view->SetIcons(kind_, parts_, colors_);
        untilClosed += view->onSymbolSelected.Connect([this](const BadgePart& part) {
            // A locked part only brings up a message with the level it needs, again counted from
            // 1. The popup stays open, so the player can choose another.
            if (part.locked)
                return FloatingAlert::ShowError(
                    Format(Localisation::GetLocaleText("gui", "clan_level_requiered"), part.level + 1));
            // Must be set before Stop, because the callback in ShowBadgePicker reads it when the
            // popup has closed.
            chosen = part.item.id;
            Stop();
        });
    }

    const BadgePartKind kind_;
    const std::vector<BadgePart> parts_;
    const ClanLogoConfiguration colors_;
};

// The presenter gets the finished list, including the locked flags, and doesn't check levels
// itself. The result travels back through the presenter's `chosen`, so the caller hears nothing if
// the player just closes the popup.
void ShowBadgePicker(PopupSlot& slot, const ScreenContext& context, BadgePartKind kind, std::vector<BadgePart> parts,
                     ClanLogoConfiguration colors, std::function<void(const std::string&)> chosen) {
    slot.Show(std::make_shared<BadgePickerPresenter>(context, kind, std::move(parts), colors),
              [chosen = std::move(chosen)](BadgePickerPresenter& asked) {
                  if (asked.chosen) chosen(*asked.chosen);
              });
}

}  // namespace Korrund
