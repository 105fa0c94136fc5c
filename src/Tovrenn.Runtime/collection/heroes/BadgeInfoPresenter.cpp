// An enlarged view of a badge of the mastery road.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/ui/MatchPreview.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Shows a badge's picture and name with a preview of the hero at a given mastery level. SetBadge
// and SetPreview fill separate parts and can be called in either order.
class PopupBadgeInfo : public AnimatorView {
public:
    Ref<Image> badgeImage;
    Ref<LocalizeText> badgeName;
    Ref<SceneObject> previewParent;
    Ref<MatchPreview> preview;
    PARTS(badgeImage, badgeName, previewParent, preview)

    void SetPreview(IAssetLoader& loader, const std::string& scene, EntityId heroId, std::uint32_t masteryLevel) {
        // Both overrides are in place before SetPreview starts the scene with them.
        preview->OverrideHeroId = heroId;
        preview->OverrideMasteryLevel = masteryLevel;
        preview->Clear();
        preview->SetPreview(loader, scene);
        // An empty scene name hides the whole preview area, though the preview has still been
        // cleared and set.
        previewParent->SetActive(!scene.empty());
    }

    void SetBadge(const std::string& assetId, SpritePtr picture) {
        // The name is looked up in the table "item", so "mastery_badge_3" becomes
        // "mastery_badge_3_name".
        badgeName->SetId("item", assetId + "_name");
        // Without a picture the image is hidden. The test has to come before the next line, which
        // moves the picture away.
        badgeImage->Object().SetActive(picture != nullptr);
        badgeImage->SetSprite(std::move(picture));
    }
};
VIEW(PopupBadgeInfo);

FAKE_PRESENTER(PopupBadgeInfo, [](PopupBadgeInfo& view) {
    view.SetBadge("mastery_badge_3", Pictures::Find("badge/mastery_badge_3"));
    view.SetPreview(ContentLoader(), "badge", 0, 30);
})

class BadgeInfoPresenter : public PopupPresenter<PopupBadgeInfo> {
public:
    BadgeInfoPresenter(const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                       std::string badgeAssetId)
        : PopupPresenter(context),
          heroId_(heroId),
          masteryLevel_(masteryLevel),
          badgeAssetId_(std::move(badgeAssetId)) {
        // OnViewOpened looks the badge up in this map, so it is requested in the constructor and
        // the callback just keeps it.
        AddDependantOperation(
            ContentInstancier::GetAssetMap<AssetMap>("visual_rewards", [this](auto map) { badgeMap_ = map; }));
    }

protected:
    void OnViewOpened() override {
        view->SetBadge(badgeAssetId_, PictureIn(badgeMap_, badgeAssetId_));
        // A step at level 4 is previewed at level 5.
        view->SetPreview(ContentLoader(), "badge", heroId_, masteryLevel_ + 1);  // worn from the next level on
    }

private:
    const EntityId heroId_;  // the hero who wears the badge, and the level of its step on the mastery road
    const std::uint32_t masteryLevel_;
    const std::string badgeAssetId_;
    std::shared_ptr<const AssetMap> badgeMap_;
};

void ShowBadgeInfo(PopupSlot& slot, const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                   std::string badgeAssetId) {
    slot.Show(std::make_shared<BadgeInfoPresenter>(context, heroId, masteryLevel, std::move(badgeAssetId)));
}

}  // namespace Korrund
