/*
 * Shows quest lists with sliding rows, scrolls to the first new quest, and runs the battle pass
 * bar. SetQuests measures the rows, fills the lists anew and lets SlideFrom move each row from its
 * old height to its new one. Rows are looked up by guid whenever they are needed, because widgets
 * can show other quests after an update. AimAt sets where the counters' rewards come from, so it
 * belongs before CollectQuest.
 */
#include "Tovrenn.Runtime/progression/quests/PopupQuests.h"

#include <cmath>
#include <numbers>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Format.h"

namespace Korrund {

PART(QuestListWidget);
VIEW(PopupQuests);

// --- lists

void PopupQuests::SetQuests(const std::vector<QuestListData>& data) {
    // Heights must be read before Show changes the rows. The guid as key finds a quest again even
    // if another widget shows it.
    std::map<std::string, float> before;
    for (const Line& line : Lines()) before[line.key] = line.height;
    // The running slide holds pointers to rows, so it has to stop before Show. Its shifts are
    // removed only after measuring, so the next slide starts from where the rows were seen.
    sliding_.Stop();
    for (const Line& line : Lines()) line.object->Place().SetShift({});

    lists.Show(data, [this](QuestListWidget& widget, const QuestListData& list) { ShowList(widget, list); });
    // Before the view is open, the rows simply take their places.
    if (IsOpened()) sliding_ = StartRoutine(SlideFrom(std::move(before)));
}

std::vector<PopupQuests::Line> PopupQuests::Lines() {
    const Corvane::Camera* camera = Utilities::GetCanvas(Object())->EventCamera();
    std::vector<Line> lines;
    const auto add = [&](const std::string& key, SceneObject& object) {
        const Vec2 point = Utilities::GetScreenPosition(object);
        // Heights are relative to the content, so scrolling between two measurements doesn't look
        // like a move.
        const auto inside = ScreenToElement(scrollRect->content->Place(), point, camera);
        lines.push_back({key, &object, inside ? inside->y : 0});
    };
    for (std::size_t index = 0; index < lists.Count(); index++) {
        QuestListWidget& list = lists.At(index);
        // List heads have no guid, so their index identifies them.
        add("list " + std::to_string(index), *list.listHead);
        for (std::size_t row = 0; row < list.quests.Count(); row++)
            add(list.quests.At(row).Quest().guid, list.quests.At(row).Object());
    }
    return lines;
}

// Rows whose place has changed move there, which closes the gap of a removed quest.
Routine PopupQuests::SlideFrom(std::map<std::string, float> heights) {
    constexpr float seconds = 0.25f;
    // Without this, Lines would measure places from before the update.
    Layout::Rebuild(*scrollRect->content);
    const std::vector<Line> lines = Lines();
    for (float time = 0;; time += Clock::DeltaTime()) {
        // Falls from 1 to 0, fast at first. A row that was at -300 and belongs at -200 is shifted
        // by -100 at the start, by -25 after 0.125 s, and by 0 at the end. Rows without an earlier
        // height stay where they are.
        const float left = std::pow(std::max(0.0f, 1 - time / seconds), 2.0f);
        for (const Line& line : lines)
            if (const auto before = heights.find(line.key); before != heights.end())
                line.object->Place().SetShift({0, (before->second - line.height) * left, 0});
        // Checked after the shifts are set, so that the last pass puts each row exactly in its
        // place.
        if (left == 0) break;
        co_await NextFrame();
    }
}

void PopupQuests::ShowList(QuestListWidget& list, const QuestListData& data) {
    list.listName->SetId("quests", data.descriptionId);
    list.listTime->SetEnd(data.endTime);
    list.heroHint->SetActive(data.descriptionId.starts_with("heroes"));
    list.emptyHint->SetActive(data.quests.empty());
    // Each handler keeps its own copy of the quest, since `data` may be gone when the player taps.
    list.quests.Show(data.quests, [this](QuestWidget& row, const QuestRowData& quest, Subscriptions& whileShown) {
        row.SetData(quest);
        whileShown += row.onCollectReward.Connect([this, quest] { onCollectQuestReward(quest); });
        whileShown += row.onSkipQuest.Connect([this, quest] { onSkipQuest(quest); });
        whileShown += row.onShowReward.Connect([this, quest] { onShowRewardInfo(quest); });
        whileShown += row.onShowInfo.Connect([this](Vec2 at, const std::string& id) { onShowTextInfo(at, id); });
    });
}

// Goes through the lists from top to bottom and returns the first match, or null. The pointer
// shouldn't be kept beyond the next SetQuests.
QuestWidget* PopupQuests::FindRow(const std::function<bool(const QuestRowData&)>& isWanted) {
    for (std::size_t list = 0; list < lists.Count(); list++) {
        Rows<QuestWidget>& rows = lists.At(list).quests;
        for (std::size_t row = 0; row < rows.Count(); row++)
            if (isWanted(rows.At(row).Quest())) return &rows.At(row);
    }
    return nullptr;
}

QuestWidget* PopupQuests::RowOf(const std::string& guid) {
    return FindRow([&](const QuestRowData& quest) { return quest.guid == guid; });
}

void PopupQuests::UpdateScrolling() {
    Layout::Rebuild(*scrollRect->content);
    // 1 is the top of the list, from where ScrollToFirstNew starts.
    scrollRect->SetNormalizedPosition({0, 1});
    StartRoutine(ScrollToFirstNew());
}

Routine PopupQuests::ScrollToFirstNew() {
    co_await NextFrame();
    // std::function accepts a pointer to a data member and reads isNew from each quest.
    const QuestWidget* row = FindRow(&QuestRowData::isNew);
    if (!row) co_return;
    const Rect content = Utilities::RectTransformToScreenSpace(*scrollRect->content);
    const float window = Utilities::RectTransformToScreenSpace(scrollRect->Object()).height;
    // The distance that can be scrolled. If the content fits into the window there is nothing to
    // do, and the division by `hidden` below would fail at zero.
    const float hidden = content.height - window;
    if (hidden <= 0) co_return;

    const float depth = content.y + content.height - Utilities::GetScreenPosition(row->Object()).y;
    // Aims to bring the row to the middle of the window. With content 2000 high, a window of 800
    // and a row 1000 deep, (1000 - 400) / 1200 = 0.5, so the target is 0.5. The clamp keeps rows
    // near either end from scrolling too far.
    const float target = 1 - std::clamp((depth - window / 2) / hidden, 0.0f, 1.0f);
    const float seconds = std::clamp(target * hidden / window, 0.05f, 2.0f);
    // A row in the upper half of the first window has target 1 and needs no scrolling.
    for (float t = 0; t < 1 && target < 1;) {
        co_await NextFrame();
        t = std::min(t + Clock::DeltaTime() / seconds, 1.0f);
        // The sine slows the movement towards its end: at half the time, 71% of the way is done.
        scrollRect->SetNormalizedPosition({0, std::lerp(1.0f, target, std::sin(t * std::numbers::pi_v<float> / 2))});
    }
}

// --- battle pass

void PopupQuests::SetHasPass(bool has) {
    SceneObject& bar = tooltipTierBtn->Object();
    // The offsets below change by a difference, so a repeated call with the same value would move
    // the list's edge by another 156. The button's active state tells whether the room has been
    // made.
    if (bar.IsActiveSelf() == has) return;
    bar.SetActive(has);
    constexpr float room = 156;
    Transform& list = scrollRect->Object().Place();
    list.SetOffsets(list.OffsetMin(), list.OffsetMax() + Vec2{0, has ? -room : room});
}

void PopupQuests::SetBattlepass(EntityId warpass, int tokens, Time end) {
    battlepassEnd->SetEta(end);
    battlepassCollector->JumpTo(tokens);
    ShowPassStep(warpass, tokens);
    auto& bar = *battlepassCollector->Object().Get<LimitedCollector>();
    // When the bar fills up, its range moves on to the step that the current value belongs to, so
    // one collected amount can run through several steps.
    bar.onFull = [this, warpass, &bar] {
        ShowPassStep(warpass, static_cast<int>(bar.GetValue()));
        bar.Refresh();  // without this, a whole step in the next frame wouldn't call onFull again
    };
}

void PopupQuests::ShowPassStep(EntityId warpass, int tokens) {
    const auto* pass = StaticDataManager::GetEntityComponent<GWarPass>(warpass);
    // For an unknown pass the bar and its labels keep what they show.
    if (!pass) return;
    const WarPassStepInfo step = pass->GetStepInfo(tokens);
    auto& bar = *battlepassCollector->Object().Get<LimitedCollector>();
    bar.SetOffset(step.currentStepTokens);
    bar.SetLimit(step.nextStepTokens);

    progressBarState->SetState(step.maxed ? "chest" : "freemium");
    battlepassNextLevel->SetText(Format("{0:N0}", step.currentStep + 2));  // the next step, counted from 1
    // Steps beyond the reward table count as chest levels: step 33 with 30 rewards and 10 levels
    // shows "3/10".
    if (const GWarChest* chest = pass->GetWarChest())
        battlepassChestLevel->SetText(
            Format("{0}/{1}", step.currentStep - std::ssize(pass->GetRewardTable()), std::ssize(chest->levels)));
}

// --- collecting

void PopupQuests::AimAt(const std::string& guid) {
    const QuestWidget* row = RowOf(guid);
    if (!row) return;
    const Vec2 point = row->GetRewardScreenPosition();
    // A source is given as a share of the screen: (960, 270) on 1920 x 1080 becomes (0.5, 0.25).
    // All three counters get it, whichever of them the reward goes to.
    for (FlyingCounter* counter : {gold.Get(), gems.Get(), battlepassCollector.Get()})
        counter->source = {point.x / static_cast<float>(Screen::Width()),
                           point.y / static_cast<float>(Screen::Height())};
}

void PopupQuests::CollectQuest(const std::string& guid, std::function<void()> collected) {
    QuestWidget* row = RowOf(guid);
    // If the row has gone, `collected` is still called, so the caller can go on.
    if (!row) return collected();
    // Read the tokens before the row starts to collect; a quest without tokens leaves the pass
    // counter alone.
    if (const int tokens = row->Quest().rewardData.Tokens(); tokens > 0) battlepassCollector->Fly(tokens);
    row->CollectReward(std::move(collected));
}

FAKE_PRESENTER(PopupQuests, [](PopupQuests& view) {
    const Time now = PluginManager::ServerTime();
    // The samples cover a new quest, quests that can be rerolled, a list without an end time and a
    // heroes list without quests, which shows both of its hints.
    QuestListData today{.descriptionId = "daily_name", .endTime = now.AddSeconds(19'200)};
    today.quests = {QuestModel::Sample(9600, 5), QuestModel::Sample(9610, 12), QuestModel::Sample(9612, 0)};
    today.quests[1].rerollable = today.quests[2].rerollable = today.quests[2].isNew = true;
    view.SetQuests({today,
                    {.descriptionId = "weekly_name", .quests = {QuestModel::Sample(9624, 11)}},
                    {.descriptionId = "heroes_name", .endTime = now.AddSeconds(190'000)}});
    view.SetBattlepass(9403, 35, now.AddSeconds(570'000));
    view.gold->JumpTo(12'480);
    view.gems->JumpTo(945);
})

}  // namespace Korrund
