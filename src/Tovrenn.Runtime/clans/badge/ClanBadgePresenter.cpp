// The editor of a badge: colours, frame and symbol, or a random badge.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/clans/badge/BadgeScreens.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// The view holds the selected colours in its three selectors and nothing else of the badge. Frame,
// symbol and the decision to apply are kept by the presenter.
class PopupClanCreateBadge : public AnimatorView {
public:
    Ref<Button> btnApply, btnRandom, btnSymbol, btnBackground;
    Ref<ColorSelectorWidget> frameColorSelector, innerColorSelector, symbolColorSelector;
    Ref<ClanSymbol> preview;
    Ref<SceneObject> pickers;  // the line with btnBackground and btnSymbol
    PARTS(btnApply, btnRandom, btnSymbol, btnBackground, frameColorSelector, innerColorSelector, symbolColorSelector,
          preview, pickers)
    Signal<> onColorChanged;

    ClanLogoConfiguration Colors() const {
        // The order is that of the fields in ClanLogoConfiguration: symbol, inner, frame. All are
        // plain indices, so a swap would compile and mix up the colours.
        return {symbolColorSelector->Index(), innerColorSelector->Index(), frameColorSelector->Index()};
    }
    void SetColors(const ClanLogoConfiguration& colors) {
        symbolColorSelector->SetIndex(colors.symbolColor);
        innerColorSelector->SetIndex(colors.innerColor);
        frameColorSelector->SetIndex(colors.frameColor);
    }

protected:
    void OnCreated() override {
        std::vector<Color> palette;
        // The values go in by palette index, so the index of a selector is the colour's index in
        // the palette. Colors and SetColors depend on that.
        for (int i = 0; i < UIConfiguration::ColorCount; i++) palette.push_back(UIConfiguration::GetColor(i));
        for (const auto& selector : {frameColorSelector, innerColorSelector, symbolColorSelector}) {
            selector->SetValues(palette);
            // The new index is dropped, because the presenter reads all three selectors through
            // Colors anyway.
            selector->onChange = [this](int) { onColorChanged(); };
        }
    }
};
VIEW(PopupClanCreateBadge);

FAKE_PRESENTER(PopupClanCreateBadge, [](PopupClanCreateBadge& view) { view.SetColors({3, 17, 1}); })

class ClanBadgePresenter : public PopupPresenter<PopupClanCreateBadge> {
public:
    ClanBadgePresenter(const ScreenContext& context, BadgeCatalogue catalogue, ClanBadge start)
        : PopupPresenter(context), badge(std::move(start)), catalogue_(std::move(catalogue)) {}

    // The badge as it is now on the screen. ShowBadgeEditor reads it after closing.
    ClanBadge badge;
    // Only btnApply sets this. Closing the popup in another way discards the edits.
    bool Applied = false;

private:
    void OnViewOpened() override {
        // Keeps the ids and takes over all colours from the selectors. Show then writes the same
        // colours back to them.
        untilClosed += view->onColorChanged.Connect([this] { Show({badge.frameId, badge.symbolId, view->Colors()}); });
        untilClosed += view->btnRandom->onClick.Connect([this] { Show(catalogue_.RandomBadge(ClanLevel())); });
        untilClosed += view->btnBackground->onClick.Connect([this] { Pick(BadgePartKind::Frame); });
        untilClosed += view->btnSymbol->onClick.Connect([this] { Pick(BadgePartKind::Symbol); });
        untilClosed += view->btnApply->onClick.Connect([this] { Applied = true, Stop(); });
        view->pickers->SetActive(OwnClanProfile(Session()) != nullptr);
        // Replaces unknown parts at once, so that the editor starts with a badge it can draw, and
        // that badge is also what btnApply would hand over.
        Show(catalogue_.Completed(badge, ClanLevel()));
    }

    int ClanLevel() const {
        const ClanProfilData* clan = OwnClanProfile(Session());
        // A clan that is still being founded counts as level 0, so the random badge uses the parts
        // that are free from the start.
        return clan ? clan->level : 0;
    }

    // Every change of the badge goes through here, which keeps the stored badge, the preview and
    // the selectors in step. The parameter is a copy, so Show(badge) may pass the member that gets
    // overwritten.
    void Show(ClanBadge shown) {
        badge = std::move(shown);
        catalogue_.Draw(*view->preview, badge);
        view->SetColors(badge.colors);
    }

    // Opens the list with the current colours, so the parts look as they would on this badge. The
    // chosen id replaces one part; the other part and the colours stay.
    void Pick(BadgePartKind kind) {
        ShowBadgePicker(picker_, Context(), kind, catalogue_.Parts(kind, ClanLevel()), badge.colors,
                        [this, kind](const std::string& id) {
                            (kind == BadgePartKind::Frame ? badge.frameId : badge.symbolId) = id;
                            Show(badge);
                        });
    }

    // A copy that shares the caller's maps. Nothing here calls Load, so the caller must have
    // finished loading before it opens the editor.
    const BadgeCatalogue catalogue_;
    PopupSlot picker_{*this};
};

void ShowBadgeEditor(PopupSlot& slot, const ScreenContext& context, BadgeCatalogue catalogue, ClanBadge badge,
                     std::function<void(const ClanBadge&)> applied) {
    slot.Show(std::make_shared<ClanBadgePresenter>(context, std::move(catalogue), std::move(badge)),
              [applied = std::move(applied)](ClanBadgePresenter& editor) {
                  if (editor.Applied) applied(editor.badge);
              });
}

}  // namespace Korrund
