/*
 * Fills, advances, renews and pays the quest lists in a player's document. HeldQuests joins one
 * list with its rules for the length of a call and makes the changes to its quests. It keeps
 * references, so the document's vector of lists must not grow or shrink while one is in use.
 * RenewQuests drops and adds whole lists, lets each renew itself and returns when it must run
 * again. AdvanceQuests and AssignQuest call it first to work on current quests, while CollectQuest
 * and ExchangeQuest look up the list by a quest's guid.
 */
#include "clientdll/economy/Quests.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/Population.h"

namespace Korrund {

// Taking a name out of `lists` doesn't take that list from players who have it: RenewQuests drops
// a list only when its GQuestList is gone.
struct QuestNumbers {
    static constexpr auto Section = "quests";
    std::vector<std::string> lists;  // names of the lists that every player has, in display order
    FIELDS(QuestNumbers, lists)
};
RECORD(QuestNumbers)

namespace {

template <class Rules>
const Rules& QuestRulesOf(EntityId id) {
    const auto* rules = StaticDataManager::GetEntityComponent<Rules>(id);
    if (!rules) throw Error(std::to_string(id) + " is no quest, or no list of quests");
    return *rules;
}

bool Lists(const std::vector<QuestEntry>& entries, EntityId quest) {
    return std::ranges::count(entries, quest, &QuestEntry::Quest) > 0;
}

// One list of one player, with its rules.
class HeldQuests {
public:
    // Throws when the list's id has no GQuestList, which is why RenewQuests removes such lists
    // before it makes a HeldQuests.
    HeldQuests(World& world, const PlayerDoc& player, QuestList& list)
        : world_(world), player_(player), list_(list), rules_(QuestRulesOf<GQuestList>(list.id)) {}

    // The initial quests are placed without a look at `activeQuests` or CanDo. Fill then uses the
    // room that is left, if there is any.
    void Begin() {
        for (const QuestEntry& entry : rules_.initialQuests) PlaceOf(entry.Quest).push_back(Start(entry.Quest));
        Fill();
    }

    // Returns when it must run next.
    Time Renew() {
        // A list with linear quests alone has nothing to draw from, and its quests follow each
        // other in Remove, so no timer is needed.
        if (rules_.conditionalQuests.empty() && rules_.heroQuests.empty()) return Never;
        const double now = world_.Now().Seconds();
        // In seconds; 0 means that no timer runs.
        double& next = list_.next.epoch_time;
        if (rules_.refreshAllQuest) RefreshAll(now, next);
        ReplaceWhatRanOut();
        // Runs after the replacement, so that it sees the places for which no other quest was
        // found and starts the cooldown for them.
        if (!rules_.refreshAllQuest) Refill(now, next);

        // The extra millisecond puts the run past `next`, so that rounding in the conversion can't
        // make it come too early and find the timer still running.
        Time due = next > 0 ? Time::FromSeconds(next).AddMilliseconds(1) : Never;
        for (const QuestData& quest : list_.conditional) due = std::min(due, RunsOutAt(quest));
        return due;
    }

    // Adds the counted times to the quests with that action and stops at the number asked:
    // progress 8 of 10 with 5 more times gives 10, not 13. A quest that belongs to a hero counts
    // only what has this hero as its subject. Quests without data are passed over.
    void Advance(const Counted& counted) {
        for (std::vector<QuestData>* quests : {&list_.conditional, &list_.linear.quests})
            for (QuestData& quest : *quests) {
                const auto* asked = StaticDataManager::GetEntityComponent<GQuest>(quest.id);
                const EntityId hero = HeroOfQuest(rules_, quest.id);
                if (asked && asked->action == ActionId(counted.action) && (!IsSet(hero) || hero == counted.subject))
                    quest.progress = std::min(Balance(quest.progress, counted.times), asked->actionCount);
            }
    }

    // `collected` must be a copy and not an element of the list, as its id is still read after the
    // element is erased.
    void Remove(const QuestData& collected) {
        std::vector<QuestData>& quests = PlaceOf(collected.id);
        std::erase_if(quests, [&](const QuestData& quest) { return quest.guid == collected.guid; });
        const EntityId next = QuestRulesOf<GQuest>(collected.id).next;
        // The successor goes to the same place as the collected quest. One that he already holds
        // isn't started twice.
        if (IsSet(next) && !Holds(next)) quests.push_back(Start(next));
        // Starts the cooldown for the freed place, if none runs yet.
        Renew();
    }

    // Only conditional quests can be exchanged. The old one is still held during the draw, so it
    // can't come back as its own replacement. The new one takes over its position and begins
    // without progress, and the cooldown isn't touched.
    void Exchange(std::string_view guid) {
        const auto quest = std::ranges::find(list_.conditional, guid, &QuestData::guid);
        if (quest == list_.conditional.end()) throw Refusal("this quest can't be exchanged");
        const std::optional<QuestData> other = Draw();
        if (!other) throw Refusal("there is no other quest for the player");
        *quest = *other;
    }

    // Returns false when the list's rules don't contain the quest, so that the caller can try the
    // next list.
    bool Assign(EntityId id) {
        const bool isLinear = Lists(rules_.linearQuests, id);
        if (!isLinear && !Lists(rules_.conditionalQuests, id) && !IsSet(HeroOfQuest(rules_, id))) return false;
        std::vector<QuestData>& quests = PlaceOf(id);
        // Erased before the check for room: a quest that he already has makes its own place free,
        // and no other has to go.
        std::erase_if(quests, [&](const QuestData& quest) { return quest.id == id; });
        // Drops the last quest of the same kind. If the other kind takes up the whole room, the
        // list holds one quest more than `activeQuests` for a while.
        if (!HasRoom() && !quests.empty()) quests.pop_back();
        quests.insert(quests.begin(), Start(id));
        return true;
    }

private:
    // What isn't listed as linear counts as conditional, and so do the quests of heroes.
    std::vector<QuestData>& PlaceOf(EntityId quest) {
        return Lists(rules_.linearQuests, quest) ? list_.linear.quests : list_.conditional;
    }
    bool Holds(EntityId quest) const { return std::ranges::count(QuestsOf(list_), quest, &QuestData::id) > 0; }
    // Both kinds share the limit: with `activeQuests` 3, one linear and two conditional quests
    // leave no room.
    bool HasRoom() const {
        return std::ssize(list_.conditional) + std::ssize(list_.linear.quests) < rules_.activeQuests;
    }
    // Each start gets a new guid, so a guid stands for one run of a quest, and a request with an
    // old one doesn't reach a later run. The start is cut to whole seconds.
    QuestData Start(EntityId quest) { return {world_.RandomId(), quest, 0, {std::floor(world_.Now().Seconds())}}; }

    // Never for a finished quest, which waits to be collected, for one without an end, and in
    // lists that refresh as a whole.
    Time RunsOutAt(const QuestData& quest) const {
        return rules_.refreshAllQuest || IsFinished(quest) || EndOf(quest) == Time() ? Never : EndOf(quest);
    }

    // A hero's quest needs the card of that hero, and donating skulls needs a clan. A quest
    // without data can't be done.
    bool CanDo(EntityId quest) const {
        const auto* asked = StaticDataManager::GetEntityComponent<GQuest>(quest);
        const EntityId hero = HeroOfQuest(rules_, quest);
        if (!asked || (IsSet(hero) && std::ranges::count(player_.cards, hero, &CardData::entity) == 0)) return false;
        return asked->action != ActionId(Action::DonateSkulls) || (player_.clan && !player_.clan->id.empty());
    }

    // Draws a quest that the player can do and doesn't have.
    std::optional<QuestData> Draw() {
        // Conditional and hero quests form one pool; a quest that stands in both is in it twice.
        std::vector<EntityId> pool;
        for (const QuestEntry& entry : rules_.conditionalQuests) pool.push_back(entry.Quest);
        for (const HeroQuestList& hero : rules_.heroQuests)
            for (const HeroQuestEntry& entry : hero.quests) pool.push_back(entry.quest);
        std::erase_if(pool, [&](EntityId quest) { return Holds(quest) || !CanDo(quest); });
        return pool.empty() ? std::nullopt : std::optional(Start(world_.Dice().OneOf(pool)));
    }

    // False means either that the list is full or that no quest suits the player.
    bool AddOne() {
        const std::optional<QuestData> quest = HasRoom() ? Draw() : std::nullopt;
        if (quest) list_.conditional.push_back(*quest);
        return quest.has_value();
    }
    // Comes to an end because each added quest takes up room and also leaves the pool, since Draw
    // skips quests that he holds.
    void Fill() {
        while (AddOne()) continue;
    }

    // Replaces quests that have expired or that the player can no longer do.
    void ReplaceWhatRanOut() {
        const auto ranOut = [&](const QuestData& quest) {
            // A finished quest stays even if he has since left his clan and couldn't do it now.
            return RunsOutAt(quest) <= world_.Now() || (!IsFinished(quest) && !CanDo(quest.id));
        };
        // The old quests are erased first and aren't held any more, so one that ran out can be
        // drawn again.
        for (auto count = std::erase_if(list_.conditional, ranOut); count > 0; count--) AddOne();
    }

    void RefreshAll(double now, double& next) {
        // Without a positive cooldown there is no rhythm to follow, and the division below would
        // have no meaning.
        if (rules_.cooldown <= 0) return;
        if (next == 0) next = std::floor(now) + rules_.cooldown;
        if (next > now) return;
        // Finished quests stay and keep their places until they are collected, so Fill draws fewer
        // new ones.
        std::erase_if(list_.conditional, [](const QuestData& quest) { return !IsFinished(quest); });
        Fill();
        // Jumps over the refreshes that he missed and keeps the rhythm. With a cooldown of 100,
        // `next` 500 and now 730, it adds (2 + 1) * 100, which gives 800.
        next += (std::floor((now - next) / rules_.cooldown) + 1) * rules_.cooldown;
    }

    // Adds one quest for each cooldown that has passed.
    void Refill(double now, double& next) {
        // Each further step counts from the old `next`, not from now, so no waiting time is lost:
        // with a cooldown of 100, `next` 500 and now 650, two quests are added and `next` becomes
        // 700.
        if (next == 0) next = std::floor(now) + rules_.cooldown;
        while (next <= now && AddOne()) next += rules_.cooldown;
        // there was no suitable quest: tries again after another cooldown
        if (next <= now) next = std::floor(now) + rules_.cooldown;
        // A full list stops the timer, so that the next free place waits a whole cooldown. A
        // cooldown of 0 ends here too, and leaves no timer that is due at once.
        if (!HasRoom() || next <= now) next = 0;
    }

    World& world_;
    const PlayerDoc& player_;
    QuestList& list_;
    const GQuestList& rules_;
};

Time RenewQuests(World& world, Player& player) {
    PlayerDoc& document = player.document;
    if (FindInhabitant(world, document.dbid)) return Never;
    // Must come before the loops below, since a list without rules makes the constructor of
    // HeldQuests throw.
    std::erase_if(document.quests, [&](const QuestList& list) {
        const bool isGone = !StaticDataManager::GetEntityComponent<GQuestList>(list.id);
        if (isGone)
            world.warn(document.name + " loses a list of quests that no longer exists: " + std::to_string(list.id));
        return isGone;
    });
    for (const std::string& name : ServerNumbers<QuestNumbers>().lists) {
        const EntityId id = StaticDataManager::GetEntityIdFromName(name);
        if (std::ranges::count(document.quests, id, &QuestList::id) > 0) continue;
        // The list is put into the document first, because HeldQuests works on it in place.
        document.quests.emplace_back().id = id;
        HeldQuests(world, document, document.quests.back()).Begin();
    }
    Time due = Never;
    for (QuestList& list : document.quests) due = std::min(due, HeldQuests(world, document, list).Renew());
    return due;
}
CATCH_UP(RenewQuests)

void AdvanceQuests(World& world, Player& player, const Counted& counted) {
    RenewQuests(world, player);  // he may have been away, with expired quests
    for (QuestList& list : player.document.quests) HeldQuests(world, player.document, list).Advance(counted);
}
ON_COUNT(AdvanceQuests)

HeldQuests ListWith(World& world, PlayerDoc& player, std::string_view guid) {
    // Passing a span of one list shows which list holds the guid. The result refers to that list
    // in the document.
    for (QuestList& list : player.quests)
        if (FindQuest({&list, 1}, guid)) return {world, player, list};
    throw Refusal("the player doesn't have this quest");
}

// The rewards of a quest. Some quests pay new accounts more, instead of their first reward.
std::vector<RewardItem> RewardsOfQuest(const GQuest& quest, double accountSeconds) {
    std::vector<RewardItem> items;
    for (const GQuestReward& reward : quest.rewards)
        items.push_back({reward.item, static_cast<std::uint32_t>(reward.amount)});
    const auto* boosted = dynamic_cast<const GConditionalRewardQuest*>(&quest);
    // Only the first reward is replaced, the others stay. An account whose age equals
    // `maxAccountDuration` already gets the normal one.
    if (boosted && !items.empty() && accountSeconds < boosted->maxAccountDuration)
        items.front() = {boosted->item, static_cast<std::uint32_t>(boosted->amount)};
    return items;
}

}  // namespace

RewardResult CollectQuest(World& world, Player& player, std::string_view guid) {
    PlayerDoc& document = player.document;
    HeldQuests list = ListWith(world, document, guid);
    // A copy, because Remove erases the original. ListWith has thrown if there is no such quest,
    // so the pointer is set here.
    const QuestData quest = *FindQuest(document.quests, guid).quest;
    if (!IsFinished(quest)) throw Refusal("the quest isn't finished");
    list.Remove(quest);
    // `created` is in milliseconds, the clock's value in seconds: created at 1,000,000 and
    // collected at 87,400 gives an age of 86,400 seconds.
    const double age = world.Now().Seconds() - static_cast<double>(document.created) / 1000;
    const std::vector<RewardItem> items = RewardsOfQuest(QuestRulesOf<GQuest>(quest.id), age);
    // The first reward is named as the source, or the quest itself when it pays nothing.
    return Give(world, player, items.empty() ? quest.id : items.front().id, items);
}

void ExchangeQuest(World& world, Player& player, std::string_view guid) {
    ListWith(world, player.document, guid).Exchange(guid);
}

// Renewing first gives him the lists that he lacks, so that the quest finds its place. The first
// list whose rules contain it takes it.
void AssignQuest(World& world, Player& player, EntityId quest) {
    RenewQuests(world, player);
    for (QuestList& list : player.document.quests)
        if (HeldQuests(world, player.document, list).Assign(quest)) return;
    throw Error("no list has that quest");
}

}  // namespace Korrund
