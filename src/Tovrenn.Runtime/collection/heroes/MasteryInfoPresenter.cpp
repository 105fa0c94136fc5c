// Explains mastery and the experience boosters, page by page. It can only be closed on the last page.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/PopupMasteryInfo.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// The fake view needs only an amount, since OnCreated already opens the first page.
FAKE_PRESENTER(PopupMasteryInfo, [](PopupMasteryInfo& view) { view.SetAmount(1); })

class MasteryInfoPresenter : public PopupPresenter<PopupMasteryInfo> {
public:
    static constexpr const char* XPBOOSTER_ACHV = "XPBooster";

    explicit MasteryInfoPresenter(const ScreenContext& context) : PopupPresenter(context) {}

protected:
    void OnViewOpened() override {
        const GAchievement* achievement = StaticDataManager::GetAchievementByName(XPBOOSTER_ACHV);
        // Shows the amount of the achievement's first reward, or 0 if the achievement is unknown
        // or has no rewards.
        view->SetAmount(achievement && !achievement->rewards.empty() ? achievement->rewards.front().amount : 0);
        view->SetActivePage(0);
        // Input is switched off first, so a second tap can't send the request again. The popup
        // stays open until the request calls back, and WhileAlive ties that callback to the
        // presenter's lifetime.
        untilClosed += view->onClose.Connect([this] {
            view->SetInteractable(false);
            Session().questManager()->SetAchievementCompleted(XPBOOSTER_ACHV, WhileAlive([this] { Stop(); }));
        });
    }
};

// The slot receives the closed callback; the presenter itself knows nothing of it.
void ShowMasteryInfo(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<MasteryInfoPresenter>(context), std::move(closed));
}

}  // namespace Korrund
