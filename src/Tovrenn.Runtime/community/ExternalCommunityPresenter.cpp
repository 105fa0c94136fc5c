/*
 * Shows a popup with two external communities, a page and a chat, each with the reward for a first
 * visit. A click opens the link and reports the matching achievement as completed; the callback of
 * that report refreshes both buttons. What a button displays is derived anew on each refresh from
 * the static achievement data and the quest manager, so the popup keeps no state of its own about
 * visits.
 */
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// The button for one external community, with the reward for the first visit.
class CommunityLink : public Component {
public:
    Ref<Button> button;
    Ref<Label> reward;
    Ref<SceneObject> completed;
    PARTS(button, reward, completed)

    void SetReward(int amount, EntityId item, bool isCompleted) {
        // Reward and completed mark exclude each other. An amount of 0 hides the reward, and with
        // isCompleted false as well neither is visible.
        reward->Object().SetActive(amount > 0 && !isCompleted);
        completed->SetActive(isCompleted);
        reward->SetText(UIConfiguration::FormatResourceById(amount, item));
    }
};
PART(CommunityLink);

class PopupCommunity : public AnimatorView {
public:
    Ref<CommunityLink> page, chat;
    PARTS(page, chat)
};
VIEW(PopupCommunity);

// The sample covers both states: the page offers 500 gold, while the chat displays just the
// completed mark, although it is given 20 gems.
FAKE_PRESENTER(PopupCommunity, [](PopupCommunity& view) {
    view.page->SetReward(500, StaticDataManager::GoldId, false);
    view.chat->SetReward(20, StaticDataManager::GemsId, true);
})

namespace {

class ExternalCommunityPresenter : public PopupPresenter<PopupCommunity> {
public:
    explicit ExternalCommunityPresenter(const ScreenContext& context) : PopupPresenter(context) {}

private:
    void OnViewOpened() override {
        untilClosed +=
            view->page->button->onClick.Connect([this] { Visit(BuildSettings::CommunityPageUrl, PageAchievement); });
        untilClosed += view->chat->button->onClick.Connect([this] {
            // The link is read at each click. A configured one wins over the link built into the
            // game, which is used when the value is empty.
            const auto link = RemoteConfigManager::GetValue<std::string>("discord_invite_link");
            Visit(link.empty() ? BuildSettings::CommunityChatUrl : link, ChatAchievement);
        });
        Refresh();
    }

    IQuestManager& Quests() const { return *Session().questManager(); }

    void Visit(const std::string& link, const char* achievement) {
        System::OpenURL(link);
        // Opening the link counts as the visit; nothing waits for the browser. The callback may
        // come later, hence WhileAlive here and the check of the view in Refresh.
        Quests().SetAchievementCompleted(achievement, WhileAlive([this] { Refresh(); }));
    }

    void Refresh() {
        if (!view) return;
        ShowReward(*view->page, PageAchievement);
        ShowReward(*view->chat, ChatAchievement);
    }

    void ShowReward(CommunityLink& link, const char* name) {
        const GAchievement* achievement = StaticDataManager::GetAchievementByName(name);
        // An achievement that is unknown or has no rewards shows neither reward nor mark, even if
        // it is completed.
        if (!achievement || achievement->rewards.empty()) return link.SetReward(0, NoEntity, false);
        // The button has room for one reward, so further entries of the list are not displayed.
        link.SetReward(achievement->rewards[0].amount, achievement->rewards[0].Item,
                       Quests().IsAchievementCompleted(name));
    }
};

}  // namespace

void ShowExternalCommunity(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ExternalCommunityPresenter>(context));
}

}  // namespace Korrund
