#pragma once

#include <map>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

namespace Korrund {

struct GWarPass;

// One list of quests: its name and timer, and its quests below them.
class QuestListWidget : public Component {
public:
    Ref<LocalizeText> listName;
    Ref<TimeLeft> listTime;
    Ref<SceneObject> listHead, heroHint, emptyHint;
    Rows<QuestWidget> quests;
    PARTS(listName, listTime, listHead, heroHint, emptyHint, quests)
};

// The page of the player's quests, below the gauge of the battle pass, which fills with their tokens.
class PopupQuests : public AnimatorView {
public:
    Ref<FlyingCounter> gold, gems, battlepassCollector;
    Ref<Countdown> battlepassEnd;
    Ref<StateSelector> progressBarState;
    Ref<Label> battlepassNextLevel, battlepassChestLevel;
    Ref<Button> tooltipTierBtn;
    Ref<ScrollArea> scrollRect;
    Rows<QuestListWidget> lists;
    PARTS(gold, gems, battlepassCollector, battlepassEnd, progressBarState, battlepassNextLevel, battlepassChestLevel,
          tooltipTierBtn, scrollRect, lists)

    Signal<const QuestRowData&> onCollectQuestReward, onSkipQuest, onShowRewardInfo;
    Signal<Vec2, const std::string&> onShowTextInfo;  // a link's position on the screen, and its id

    void SetQuests(const std::vector<QuestListData>& data);
    void UpdateScrolling();  // scrolls from the top to the first new quest

    // After this call the gauge continues by itself from step to step when tokens arrive.
    void SetHasPass(bool has);  // without a pass, the list of quests also covers the place of the pass's bar
    void SetBattlepass(EntityId warpass, int tokens, Time end);

    void AimAt(const std::string& guid);  // the next rewards fly in from that quest's row
    void CollectQuest(const std::string& guid, std::function<void()> collected);

private:
    struct Line {  // the header of a list, or a quest
        std::string key;
        Ref<SceneObject> object;
        float height;  // position in the scrolled content
    };

    std::vector<Line> Lines();
    Routine SlideFrom(std::map<std::string, float> heights);
    void ShowList(QuestListWidget& list, const QuestListData& data);
    void ShowPassStep(EntityId warpass, int tokens);
    QuestWidget* FindRow(const std::function<bool(const QuestRowData&)>& isWanted);
    QuestWidget* RowOf(const std::string& guid);
    Routine ScrollToFirstNew();

    RoutineHandle sliding_;
};

}  // namespace Korrund
