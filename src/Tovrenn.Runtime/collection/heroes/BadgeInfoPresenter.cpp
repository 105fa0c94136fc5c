// A badge of the mastery road, seen from close by.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/collection/PictureIn.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupBadgeInfo : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Image> badgeImage;
    Corvane::Ref<Corvane::LocalizeText> badgeName;
    PARTS(badgeImage, badgeName)

    void SetBadge(const std::string& assetId, Corvane::SpritePtr picture) {
        badgeName->SetId("item", assetId + "_name");
        badgeImage->Object().SetActive(picture != nullptr);
        badgeImage->SetSprite(std::move(picture));
    }
};
VIEW(PopupBadgeInfo);

FAKE_PRESENTER(PopupBadgeInfo, [](PopupBadgeInfo& view) {
    view.SetBadge("mastery_badge_3", Corvane::Pictures::Find("badge/mastery_badge_3"));
})

class BadgeInfoPresenter : public PopupPresenter<PopupBadgeInfo> {
public:
    BadgeInfoPresenter(const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                       std::string badgeAssetId)
        : PopupPresenter(context), heroId(heroId), masteryLevel(masteryLevel), badgeAssetId_(std::move(badgeAssetId)) {
        AddDependantOperation(
            ContentInstancier::GetAssetMap<AssetMap>("visual_rewards", [this](auto map) { badgeMap_ = map; }));
    }

    const EntityId heroId;  // who wears it, and from which step of his road on
    const std::uint32_t masteryLevel;

protected:
    void OnViewOpened() override { view->SetBadge(badgeAssetId_, PictureIn(badgeMap_, badgeAssetId_)); }

private:
    const std::string badgeAssetId_;
    std::shared_ptr<const AssetMap> badgeMap_;
};

void ShowBadgeInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                   std::string badgeAssetId) {
    slot.Show(std::make_shared<BadgeInfoPresenter>(context, heroId, masteryLevel, std::move(badgeAssetId)));
}

}  // namespace Korrund
