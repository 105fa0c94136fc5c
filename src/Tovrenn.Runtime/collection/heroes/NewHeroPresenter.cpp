// Reveals a new hero or skin of the player.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/PopupNewHero.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"

namespace Korrund {

// The null class sign hides the class image here.
FAKE_PRESENTER(PopupNewHero, [](PopupNewHero& view) {
    view.SetItem("ghost");
    view.SetHero("ghost", nullptr, true);
})

class NewHeroPresenter : public PictureRevealPresenter<PopupNewHero> {
public:
    NewHeroPresenter(const ScreenContext& context, std::string assetId, bool isSkin)
        : PictureRevealPresenter(context, std::move(assetId)), isSkin_(isSkin) {
        // OnViewOpened takes the class sign from this map, so it is requested at construction.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>("stats", [this](auto map) { statsMap_ = map; }));
    }

protected:
    void OnViewOpened() override {
        // The base class handles its part of the reveal first, then the hero's details are added.
        PictureRevealPresenter::OnViewOpened();
        // The sign's key is the asset id plus "_class", as in "ghost_class". The mission notice is
        // turned on for a hero and off for a skin.
        view->SetHero(AssetId(), PictureIn(statsMap_, AssetId() + "_class"), !isSkin_);
    }

private:
    const bool isSkin_;
    std::shared_ptr<const AssetMap> statsMap_;
};

void ShowNewHero(PopupSlot& slot, const ScreenContext& context, std::string assetId, bool isSkin,
                 std::function<void()> closed) {
    slot.Show(std::make_shared<NewHeroPresenter>(context, std::move(assetId), isSkin), std::move(closed));
}

}  // namespace Korrund
