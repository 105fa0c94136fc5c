#pragma once

#include <deque>
#include <map>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

struct GTournament;

struct QuestNotification {
    SpritePtr icon{};
    std::string locId{};  // id in the table "quests"
    int from = 0, to = 0, max = 0;
    int tokens = 0;            // tokens that the quest will give
    std::string tournament{};  // id in the table "enum"; empty for a quest
};

// A banner that shows a quest's progress. Its animator starts the counting.
class QuestProgressNotification : public Component {
public:
    Ref<LimitedCollector> collector;
    Ref<Label> description, tokenAmount;
    Ref<Image> questIcon;
    PARTS(collector, description, tokenAmount, questIcon)

    void SetQuestData(const QuestNotification& notification);
    void Collect() { collector->Collect(progressQuantity_); }
    MESSAGES(Collect)

private:
    int progressQuantity_ = 0;
};

// Lies above all other screens and accepts no input. Each routine shows one banner, and ends when the banner has left.
class QuestProgressView : public AnimatorView {
public:
    Ref<QuestProgressNotification> progressBanner;
    Ref<SceneObject> duelBanner;
    Ref<LocalizeText> duelText;
    Ref<SceneObject> banners;
    PARTS(progressBanner, duelBanner, duelText, banners)

    Routine NotifyQuestProgress(QuestNotification notification);
    Routine NotifyMatchRequest(std::string playerName);
    void SetAtFoot(bool atFoot);  // shows the banners smaller, at the bottom of the screen
    void Hide() override {}

private:
    void OnCreated() override { allowBackButton = false; }
    Routine Pass(SceneObject* banner);

    bool isAtFoot_ = false;
};

// Used in the lobby and in matches. Shows a banner for each progress of a quest or tournament, and for a friend's
// request for a duel, one at a time. Each banner starts with the progress that this device showed last.
class QuestProgressPresenter : public ObserverPresenter<QuestProgressView> {
public:
    // While `seesFriends` returns true, friends' requests need no banner.
    explicit QuestProgressPresenter(const ScreenContext& context, std::function<bool()> seesFriends = {});

    void GiveWayToResult();  // moves the banners to the bottom, because the result's stars need their place

private:
    void Setup() override;
    void OnViewOpened() override;

    void OnQuestChanged(const QuestData& quest);
    void OnTournamentChanged(const TournamentData& tournament);
    void OnFriendsChanged();
    void Enqueue(const QuestData& entry);

    Routine ShowNotifications();
    Routine ShowProgress(QuestData entry);
    Routine ShowMatchRequest(std::string friendId);
    int ShownProgress(const std::string& guid) const;
    void SaveProgress(const std::string& guid, int progress);

    const std::function<bool()> seesFriends_;
    QuestModel model_;
    std::deque<QuestData> notifications_;          // one for each guid; a tournament's guid is its type
    std::deque<std::string> matchNotifications_;   // ids of friends
    std::map<std::string, std::string> requests_;  // last known request of each friend
    Owned<LoadingOperation> iconLoading_;
};

}  // namespace Korrund
