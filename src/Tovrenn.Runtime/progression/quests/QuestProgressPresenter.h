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
    Corvane::SpritePtr icon{};
    std::string locId{};  // in the table "quests"
    int from = 0, to = 0, max = 0;
    int tokens = 0;  // that the quest will bring
};

// A banner that tells of progress. Its animator says when the gauge counts.
class QuestProgressNotification : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LimitedCollector> collector;
    Corvane::Ref<Corvane::Label> description, tokenAmount;
    Corvane::Ref<Corvane::Image> questIcon;
    PARTS(collector, description, tokenAmount, questIcon)

    void SetQuestData(const QuestNotification& notification);
    void Collect() { collector->Collect(static_cast<float>(progressQuantity_)); }
    MESSAGES(Collect)

private:
    int progressQuantity_ = 0;
};

// Lies above the other screens and takes no input. Each routine shows one banner, and ends when that has left.
class QuestProgressView : public Corvane::AnimatorView {
public:
    Corvane::Ref<QuestProgressNotification> progressBanner;
    Corvane::Ref<Corvane::SceneObject> duelBanner;
    Corvane::Ref<Corvane::LocalizeText> duelText;
    Corvane::Ref<Corvane::SceneObject> banners;
    PARTS(progressBanner, duelBanner, duelText, banners)

    Corvane::Routine NotifyQuestProgress(QuestNotification notification);
    Corvane::Routine NotifyMatchRequest(std::string playerName);
    void SetAtFoot(bool atFoot);  // of the screen, and smaller
    void Hide() override {}

private:
    void OnCreated() override { allowBackButton = false; }
    Corvane::Routine Pass(Corvane::SceneObject* banner);
};

// In the lobby and in a match: a banner whenever a quest or a tournament moves on, or a friend asks for a duel. One at
// a time, each from the progress that this device showed last.
class QuestProgressPresenter : public ObserverPresenter<QuestProgressView> {
public:
    // While the player `seesFriends`, he needs no banner of their requests.
    explicit QuestProgressPresenter(const ScreenContext& context, std::function<bool()> seesFriends = {});

    void GiveWayToResult();  // its stars are where the banners were

private:
    void Setup() override;
    void OnViewOpened() override;

    void OnQuestChanged(const QuestData& quest);
    void OnTournamentChanged(const TournamentData& tournament);
    void OnFriendsChanged();
    void Enqueue(const QuestData& entry);

    Corvane::Routine ShowNotifications();
    Corvane::Routine ShowProgress(QuestData entry);
    Corvane::Routine ShowMatchRequest(std::string friendId);
    int ShownProgress(const std::string& guid) const;
    void SaveProgress(const std::string& guid, int progress);

    const std::function<bool()> seesFriends_;
    QuestModel model_;
    std::deque<QuestData> notifications_;          // one for each guid; a tournament's is its type
    std::deque<std::string> matchNotifications_;   // ids of friends
    std::map<std::string, std::string> requests_;  // what each friend was seen to ask for
    Corvane::Owned<Corvane::LoadingOperation> iconLoading_;
};

}  // namespace Korrund
