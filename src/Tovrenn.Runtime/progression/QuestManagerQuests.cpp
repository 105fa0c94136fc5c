/*
 * Reads quests from the document and sends the requests that collect or replace them. Besides the
 * document it uses the lists saved in the player's preferences: UpdateLocalData stores the present
 * lists there, and GetNewQuestCount compares the document with the stored ones. Special quest
 * lists are left out of that count and of the token quests, but not of the other lookups.
 */
#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/QuestManager.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Flattens the lists into one vector of copies, in the order of the lists.
std::vector<QuestData> OrdinaryQuests(std::span<const QuestList> lists) {
    std::vector<QuestData> quests;
    for (const QuestList& list : lists)
        if (!IsSpecialQuestList(list.id)) std::ranges::copy(QuestsOf(list), std::back_inserter(quests));
    return quests;
}

void LogQuestAnswer(const QuestData& quest, const Verdict& verdict) {
    Params parameters{{AnalyticsManager::ParameterItemId, std::to_string(quest.id)}};
    // Seconds from the quest's own time to the server's present time; the device's clock plays no
    // part.
    const double duration = PluginManager::ServerTime().Seconds() - quest.time.epoch_time;
    if (verdict) AnalyticsManager::LogEvent("quest_consumed", parameters.Set("duration", duration));
    // Only an explicit refusal counts as a failed collection. Any other unsuccessful verdict logs
    // nothing.
    if (verdict.kind == Verdict::Refused) AnalyticsManager::LogEvent("quest_consume_failed", parameters);
}

}  // namespace

std::vector<QuestList> QuestManager::GetActiveQuests() {
    return Document().quests;
}

// Gives an empty vector both for an unknown list and for a list without linear quests.
std::vector<QuestData> QuestManager::GetLinearQuests(EntityId listId) {
    const auto list = std::ranges::find(Document().quests, listId, &QuestList::id);
    return list == Document().quests.end() ? std::vector<QuestData>() : list->linear.quests;
}

const QuestData* QuestManager::GetQuest(const std::string& guid) {
    return FindQuest(Document().quests, guid).quest;
}

EntityId QuestManager::GetQuestListIDForQuest(const std::string& guid) {
    const FoundQuest found = FindQuest(Document().quests, guid);
    return found ? found.list->id : NoEntity;
}

// Finds the earliest scheduled time, with 0 meaning none. For the times 0, 500 and 300 it skips
// the 0, takes 500, then replaces it with 300.
double QuestManager::GetNextQuestTime() {
    double first = 0;
    for (const QuestList& list : Document().quests)
        if (const double next = list.next.epoch_time; next > 0 && (first == 0 || next < first)) first = next;
    return first;
}

bool QuestManager::AreQuestSlotsFull() {
    const auto waitsForQuest = [](const QuestList& list) {
        // A list waits if it holds fewer quests than its rules allow and has a next time set. With
        // 2 quests of 3 and a next time of 900 it waits, so the slots aren't full; with a next
        // time of 0 it doesn't. A list without rules never waits.
        const auto* rules = StaticDataManager::GetEntityComponent<GQuestList>(list.id);
        return rules && std::ssize(QuestsOf(list)) < rules->activeQuests && list.next.epoch_time > 0;
    };
    // Without the first check a document with no lists would count as full, since none_of is true
    // for an empty range.
    return !Document().quests.empty() && std::ranges::none_of(Document().quests, waitsForQuest);
}

std::vector<std::string> QuestManager::GetTokenQuestsToCollect() {
    std::vector<std::string> guids;
    for (const QuestData& quest : OrdinaryQuests(Document().quests)) {
        if (!IsFinished(quest)) continue;
        const auto& rewards = StaticDataManager::GetEntityComponent<GQuest>(quest.id)->rewards;
        // Only the first reward decides: a quest that gives tokens as its second reward isn't
        // reported.
        if (!rewards.empty() && rewards.front().item == StaticDataManager::BTokenId) guids.push_back(quest.guid);
    }
    return guids;
}

void QuestManager::ConsumeQuestWithReward(const std::string& guid, Rewarded result) {
    const QuestData* held = GetQuest(guid);
    const auto quest = held ? std::optional(*held) : std::nullopt;  // a copy: the response arrives after its removal
    subscriptions_ += Send(Requests::ConsumeQuest, {guid}, [this, quest, result](const Verdict& verdict) {
        // An unknown guid is still sent to the servers; only the logging is skipped, as there is
        // no quest to describe.
        if (quest) LogQuestAnswer(*quest, verdict);
        ExpectReward(verdict, {.source = "quest", .result = result});
    });
}

Time QuestManager::GetNextFreeReroll() {
    return NextFreeReroll(Document());
}

// The callback doesn't capture `this`, and `result` may be empty.
void QuestManager::RerollQuest(const std::string& guid, bool pay, std::function<void(bool)> result) {
    subscriptions_ += Send(Requests::SkipQuest, {guid, pay}, [result](const Verdict& verdict) {
        if (result) result(static_cast<bool>(verdict));
    });
}

void QuestManager::UpdateLocalData() {
    const std::vector<QuestList>& lists = Document().quests;
    // With no lists in the document, going on would overwrite the saved ones and drop the progress
    // shown for quests.
    if (lists.empty()) return;
    PlayerPrefsManager& prefs = *playerSession->prefsManager();
    prefs.SetActiveQuests(lists);
    // A tournament that has fewer points than were shown is a new one, and its banner starts at 0.
    std::erase_if(prefs.questProgress(), [&](const QuestProgressState& shown) {
        // The `guid` of a progress entry holds either a quest's guid or a tournament's type, so
        // both are searched. With 40 points shown, a tournament at 55 keeps its entry, and one at
        // 10 loses it.
        const auto tournament = std::ranges::find(Document().tournaments, shown.guid, &TournamentData::type);
        const bool isRunning = tournament != Document().tournaments.end() && tournament->points >= shown.progress;
        return !isRunning && !FindQuest(lists, shown.guid);
    });
}

// Counts the ordinary quests whose guid isn't among the saved ones: with a and b saved and b, c
// and d in the document, it returns 2.
int QuestManager::GetNewQuestCount() {
    const std::vector<QuestData> seen = OrdinaryQuests(playerSession->prefsManager()->activeQuests());
    // With nothing saved to compare with, every quest would look new, so none is reported.
    if (seen.empty()) return 0;
    const auto isNew = [&](const QuestData& quest) {
        return std::ranges::count(seen, quest.guid, &QuestData::guid) == 0;
    };
    return static_cast<int>(std::ranges::count_if(OrdinaryQuests(Document().quests), isNew));
}

}  // namespace Korrund
