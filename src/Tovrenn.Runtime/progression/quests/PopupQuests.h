#pragma once

#include <map>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

namespace Korrund {

struct GWarPass;

// One list: its name and time, and its quests below.
class QuestListWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> listName;
    Corvane::Ref<TimeLeft> listTime;
    Corvane::Ref<Corvane::SceneObject> listHead, heroHint, emptyHint;
    Corvane::Rows<QuestWidget> quests;
    PARTS(listName, listTime, listHead, heroHint, emptyHint, quests)
};

// The page of the player's quests, below the bar of the battle pass that their tokens fill.
class PopupQuests : public Corvane::AnimatorView {
public:
    Corvane::Ref<FlyingCounter> gold, gems, battlepassCollector;
    Corvane::Ref<Countdown> battlepassEnd;
    Corvane::Ref<Corvane::StateSelector> progressBarState;
    Corvane::Ref<Corvane::Label> battlepassNextLevel, battlepassChestLevel;
    Corvane::Ref<Corvane::Button> tooltipTierBtn;
    Corvane::Ref<Corvane::ScrollArea> scrollRect;
    Corvane::Rows<QuestListWidget> lists;
    PARTS(gold, gems, battlepassCollector, battlepassEnd, progressBarState, battlepassNextLevel, battlepassChestLevel,
          tooltipTierBtn, scrollRect, lists)

    Corvane::Signal<const QuestRowData&> onCollectQuestReward, onSkipQuest, onShowRewardInfo;
    Corvane::Signal<Corvane::Vec2, const std::string&> onShowTextInfo;  // a link: where on the screen, and its id

    void SetQuests(const std::vector<QuestListData>& data);
    void UpdateScrolling();  // from the top to the first quest that is new

    // From now on the bar goes on from step to step by itself, as tokens arrive.
    void SetHasPass(bool has);  // without one the quests take the place of its bar
    void SetBattlepass(EntityId warpass, int tokens, Corvane::Time end);

    void AimAt(const std::string& guid);  // what he gains next comes flying from that quest's reward
    void CollectQuest(const std::string& guid, std::function<void()> collected);

private:
    struct Line {  // the head of a list, or a quest
        std::string key;
        Corvane::Ref<Corvane::SceneObject> object;
        float height;  // within what scrolls
    };

    std::vector<Line> Lines();
    Corvane::Routine SlideFrom(std::map<std::string, float> heights);
    void ShowList(QuestListWidget& list, const QuestListData& data);
    void ShowPassStep(EntityId warpass, int tokens);
    QuestWidget* FindRow(const std::function<bool(const QuestRowData&)>& isWanted);
    QuestWidget* RowOf(const std::string& guid);
    Corvane::Routine ScrollToFirstNew();

    Corvane::RoutineHandle sliding_;
};

}  // namespace Korrund
