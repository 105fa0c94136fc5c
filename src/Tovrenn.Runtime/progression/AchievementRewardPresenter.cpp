/*
 * Shows the rewards of an achievement in a popup, one line for each. The constructor looks up the
 * rewards by the achievement's name and requests the map of item pictures; OnViewOpened then
 * writes the title, the lines and the picture. ShowAchievementReward puts the presenter into the
 * caller's slot.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupReward.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

class AchievementRewardPresenter : public PopupPresenter<PopupReward> {
public:
    AchievementRewardPresenter(const ScreenContext& context, const std::string& name) : PopupPresenter(context) {
        // An unknown name leaves the list empty, and the popup then opens with its title but no
        // lines.
        if (const GAchievement* achievement = StaticDataManager::GetAchievementByName(name))
            rewards_ = achievement->rewards;
        AddDependantOperation(
            ContentInstancier::GetAssetMap<AssetMap>("items", [this](const auto& map) { map_ = map; }));
    }

private:
    void OnViewOpened() override {
        view->SetTitle(Localisation::GetLocaleText("gui", "popup_reward_title"));
        std::string lines;
        for (const AmountTable& row : rewards_)
            lines += UIConfiguration::FormatResourceById(row.amount, row.Item) + "\n";
        view->SetMessage(lines);
        // There is room for one picture, so two or more rewards appear as text only. A single
        // reward that isn't an item has no picture either.
        const auto* only =
            rewards_.size() == 1 ? StaticDataManager::GetEntityComponent<GItem>(rewards_[0].Item) : nullptr;
        view->SetImage(only ? PictureIn(map_, only->assetId) : nullptr);
    }

    std::vector<AmountTable> rewards_;
    std::shared_ptr<const AssetMap> map_;
};

}  // namespace

void ShowAchievementReward(PopupSlot& slot, const ScreenContext& context, const std::string& name,
                           std::function<void()> closed) {
    slot.Show(std::make_shared<AchievementRewardPresenter>(context, name), std::move(closed));
}

}  // namespace Korrund
