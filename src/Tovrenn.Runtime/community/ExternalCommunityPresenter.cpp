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

// The way to one community, with what the first visit earns.
class CommunityLink : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> button;
    Corvane::Ref<Corvane::Label> reward;
    Corvane::Ref<Corvane::SceneObject> completed;
    PARTS(button, reward, completed)

    void SetReward(const char* achievementName, bool isCompleted) {
        const GAchievement* achievement = StaticDataManager::GetAchievementByName(achievementName);
        const bool pays = achievement && !achievement->rewards.empty();
        reward->Object().SetActive(pays && !isCompleted);
        completed->SetActive(pays && isCompleted);
        if (pays)
            reward->SetText(
                UIConfiguration::FormatResourceById(achievement->rewards[0].amount, achievement->rewards[0].Item));
    }
};
PART(CommunityLink);

class PopupCommunity : public Corvane::AnimatorView {
public:
    Corvane::Ref<CommunityLink> page, chat;
    PARTS(page, chat)
};
VIEW(PopupCommunity);

FAKE_PRESENTER(PopupCommunity, [](PopupCommunity& view) {
    view.page->SetReward(PageAchievement, false);
    view.chat->SetReward(ChatAchievement, true);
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
            const auto link = Corvane::RemoteConfigManager::GetValue<std::string>("discord_invite_link");
            Visit(link.empty() ? BuildSettings::CommunityChatUrl : link, ChatAchievement);
        });
        Refresh();
    }

    IQuestManager& Quests() const { return *Session().questManager(); }

    void Visit(const std::string& link, const char* achievement) {
        Corvane::System::OpenURL(link);
        Quests().SetAchievementCompleted(achievement, WhileAlive([this] { Refresh(); }));
    }

    void Refresh() {
        if (!view) return;
        view->page->SetReward(PageAchievement, Quests().IsAchievementCompleted(PageAchievement));
        view->chat->SetReward(ChatAchievement, Quests().IsAchievementCompleted(ChatAchievement));
    }
};

}  // namespace

void ShowExternalCommunity(Corvane::PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ExternalCommunityPresenter>(context));
}

}  // namespace Korrund
