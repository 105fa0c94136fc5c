/*
 * Simulates players over many days and prints how they get on. PlayCareers gives each player a new
 * BareGame and a Career, whose Play repeats a day: two visits with battles, then rewards,
 * purchases, upgrades and a change of the deck. PlayMatch enters its results in the career's own
 * counts and in the Sums that all careers share. The player's document is fetched anew after
 * requests, because an earlier one is only a snapshot.
 */
#include "game/Careers.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <string>
#include <vector>

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "game/BareGame.h"
#include "game/CareerChoices.h"
#include "game/Options.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

constexpr double Mistakes = 1.0 / 3;  // share of plays with a random card at a random place

void Command(const std::string& command) {
    if (!DllUtil::ExecDevConsoleCmd(command)) throw Error("the world refuses \"" + command + '"');
}

std::string NameOf(EntityId league) {
    const auto* data = Data::GetEntityComponent<GMatchLeague>(league);
    return Data::GetLocaleText("item", data->sceneAssetId + "_name");
}

// Counts wins among matches. The percentage is cut to a whole number, so 2 of 3 gives 66 %, and it
// is 0 % before the first match.
struct Share {
    int won = 0, played = 0;

    void Add(bool isWon) { won += isWon, played++; }
    std::string Text() const { return std::to_string(played ? 100 * won / played : 0) + " %"; }
};

struct FirstMatches {
    static constexpr int Count = 10;
    Share won;
    int withLostTower = 0;
    std::vector<double> times;

    void Print(const char* who) {
        // Without matches there is no median, and won.played would be 0 in the division below:
        // PlayMatch fills both together.
        if (times.empty()) return;
        const auto median = times.begin() + std::ssize(times) / 2;
        // This reorders the times only as far as needed to put the right one in the middle. Of ten
        // times it is the sixth smallest.
        std::ranges::nth_element(times, median);
        std::printf("%s win %s of their first %d matches, which last %.0f s (median), and lose a tower in %d %%\n", who,
                    won.Text().c_str(), Count, *median, 100 * withLostTower / won.played);
    }
};

struct Sums {
    FirstMatches careful, bold;
    std::map<EntityId, Share> later;  // all other matches, by league
};

// The average level of his cards of each rarity, and the share that he has got of all copies they will ever need.
std::string CardsText(const PlayerDoc& me) {
    std::string text;
    for (int rarity = 0; const char* name : {"common", "rare", "epic", "unique"}) {
        double levels = 0, copies = 0, needed = 0;
        int count = 0;
        for (const CardData& card : me.cards) {
            if (Data::GetEntityComponent<GCard>(card.entity)->rarity != rarity) continue;
            levels += card.level, copies += card.amount, count++;
            // The copies already spent on reaching the present level count as owned. If the steps
            // cost 2, 4 and 10 copies, a card at level 2 with 5 copies left has 2 + 4 + 5 = 11 of
            // 16, which is printed as 69 %.
            for (int level = 0; level < Data::GetCardMaxLevel(rarity); level++) {
                const int amount = Data::GetCardUpgradeAmount(card.entity, level);
                needed += amount;
                if (level < static_cast<int>(card.level)) copies += amount;
            }
        }
        char part[50];
        std::snprintf(part, sizeof part, ", %s %.1f (%.0f %%)", name, count ? levels / count : 0,
                      count ? 100 * copies / needed : 0);
        text += part;
        rarity++;
    }
    return text;
}

// A player and his days.
class Career {
public:
    // Needs a running BareGame in the lobby, and keeps references to the options and the sums,
    // which must outlive it. An even seed makes a bold player.
    Career(std::uint32_t seed, const Options& options, Sums& sums)
        : sums_(sums), options_(options), isBold_(seed % 2 == 0) {
        Command("seed " + std::to_string(seed));
        Command("step 1");
        Command("search 0");
        // Completes the guide: the second hero, and a first daily bonus.
        Command("give card_commando");
        Command(R"(player {"dailybonus": {"dayidx": 1}})");
        Command("veteran");
    }

    void Play() {
        const bool isMonth = options_.days <= DaysInMonth;
        std::string news;
        int allUpgrades = 0, idle = 0, longestWait = 0, mostGold = 0;
        for (day_ = 1; day_ <= options_.days; day_++) {
            const Share before = won_;
            const PlayerDoc morning = BareGame::Me();
            const int upgrades = PlayDay();
            const PlayerDoc me = BareGame::Me();
            // A change of league counts as news in either direction, up or down.
            const bool isNew = me.leagueid != morning.leagueid || me.cards.size() > morning.cards.size();
            if (isNew) news += " " + std::to_string(day_);
            idle += upgrades == 0;
            mostGold = std::max(mostGold, me.gold);
            month_.upgrades += upgrades;
            allUpgrades += upgrades;
            if (upgrades > 0 || isNew) lastNews_ = day_;
            // lastNews_ isn't reset with the month, so a wait that began in the month before
            // counts in full: with the last news on day 28, day 31 gives 3.
            month_.longestWait = std::max(month_.longestWait, day_ - lastNews_);
            // Has to come before PrintMonth, which clears the month's own longest wait.
            longestWait = std::max(longestWait, month_.longestWait);
            if (isMonth && options_.careers == 1)
                std::printf("day %d: %d of %d won, %d upgrades, medals %d, %s, level %d, cards %zu, gold %d, gems %d\n",
                            day_, won_.won - before.won, won_.played - before.played, upgrades, me.medals,
                            NameOf(me.leagueid).c_str(), me.level, me.cards.size(), me.gold, me.gems);
            // Prints on days 30, 60 and so on. The days after the last full month appear only in
            // the closing line of the career.
            if (!isMonth && day_ % DaysInMonth == 0) PrintMonth(me);
            // Together with the 36000 skipped between the two visits this makes 86400, the number
            // of seconds in a day.
            Command("skip 50400");
        }
        const PlayerDoc me = BareGame::Me();
        std::printf(
            "%s won, %d medals, %zu cards, %d upgrades; a new league or card on days%s; %d days without an upgrade, at "
            "most %d in a row without a new league or card either; at most %d gold in the evening\n",
            won_.Text().c_str(), me.medals, me.cards.size(), allUpgrades, news.c_str(), idle, longestWait, mostGold);
    }

private:
    static constexpr int DaysInMonth = 30;

    struct Month {
        int upgrades = 0, longestWait = 0, gold = 0;
        Share won;
    };

    void PrintMonth(const PlayerDoc& me) {
        std::printf(
            "month %d: %d upgrades, %d days without an upgrade, card or league; %s won, medals %d, %s; %d gold a day, "
            "%d left; cards%s\n",
            day_ / DaysInMonth, month_.upgrades, month_.longestWait, month_.won.Text().c_str(), me.medals,
            NameOf(me.leagueid).c_str(), month_.gold / DaysInMonth, me.gold, CardsText(me).c_str());
        month_ = {};
    }

    // Returns the number of upgraded cards.
    int PlayDay() {
        const int gold = BareGame::Me().gold;
        // The first visit gets the odd battle: 5 battles are split into 3 and 2.
        Visit((options_.battles + 1) / 2);
        Command("skip 36000");
        Visit(options_.battles / 2);
        CollectRewards();
        // The difference is taken before anything is bought or upgraded, so it is the gold earned
        // on this day, not what is left of it.
        month_.gold += BareGame::Me().gold - gold;
        CareerChoices::BuyWhatIsNew();
        const int upgrades = CareerChoices::UpgradeCards();
        // Comes after the upgrades, so that cards are compared at their new levels.
        choices_.ChangeDeck();
        return upgrades;
    }

    void Visit(int battles) {
        // A slot with a time holds a chest that was started before. Chests are opened at the start
        // of a visit and started at its end, so the time skipped between the visits counts for
        // them.
        for (const RewardData& slot : BareGame::Me().rewards)
            if (slot.entity && slot.time) NATIVE(ConsumeMetaReward)(static_cast<std::uint32_t>(slot.slot));
        BareGame::Ask(Requests::ConsumeGoldMine);
        for (int battle = 0; battle < battles; battle++) PlayMatch();
        for (const RewardData& slot : BareGame::Me().rewards)  // starts one chest; the other requests are refused
            if (slot.entity && !slot.time) NATIVE(UnlockMetaReward)(static_cast<std::uint32_t>(slot.slot));
    }

    void PlayMatch() {
        // Read before the match, whose result may move the player to another league; the match
        // belongs to the one he played it in.
        const EntityId league = BareGame::Me().leagueid;
        Command("match search Ranking");
        BareGame::FramesUntil("match");
        Command("match auto " + std::to_string(options_.pace.value_or(4.5)) + " " + std::to_string(Mistakes) +
                (isBold_ ? " 1" : " 0"));
        Command("match skip 400");
        BareGame::FramesUntil("matchresult");
        // Only a reference, so everything is taken from the result before FinishMatchResult is
        // called.
        const MatchResultData& result = *MatchManager::MatchResult();
        const bool isWon = result.IsPlayerwinner();
        // won_ is increased further down, so this holds for matches 0 to 9 of a career, exactly
        // Count of them.
        if (won_.played < FirstMatches::Count) {
            FirstMatches& first = isBold_ ? sums_.bold : sums_.careful;
            first.won.Add(isWon);
            first.withLostTower += result.StarsOf(1) > 0;  // the player is in team 0
            first.times.push_back(result.time);
        } else
            sums_.later[league].Add(isWon);
        won_.Add(isWon);
        month_.won.Add(isWon);
        MatchManager::FinishMatchResult(1);
        BareGame::FramesUntil("lobby");
    }

    static void CollectPass(const WarPassData& pass) {
        for (int step = 0; step < std::ssize(pass.steps); step++)
            if (!pass.steps[static_cast<std::size_t>(step)].free)
                BareGame::Ask(Requests::ConsumeWarPassStep, {pass.id, step});
    }

    static void CollectRewards() {
        BareGame::Ask(Requests::ConsumeSeason);
        BareGame::Ask(Requests::ConsumeDailyBonus);
        // The mails come as JSON text, and anything longer than "[]" means that there is one left.
        // The loop relies on the requests emptying the list.
        while (DllUtil::JsonDocGet("/game/player/mails").size() > std::string("[]").size())
            BareGame::Ask(Requests::DeleteMail);
        // Taken after the bonuses and mails, and then used for all the requests below, although
        // they change the player in the library.
        const PlayerDoc me = BareGame::Me();
        BareGame::Ask(Requests::AdVideoWatched, RawJson{R"({"user_id": ")" + me.loginid + R"(", "placement_id": ")" +
                                                        AdPlacements::FreeCard + "\"}"});
        for (const QuestList& list : me.quests)
            for (const QuestData& quest : QuestsOf(list))
                if (IsFinished(quest)) BareGame::Ask(Requests::ConsumeQuest, {quest.guid});
        for (const HeroMasteryData& hero : me.mastery.value_or(MasteryData()).heroes)
            BareGame::Ask(Requests::IncMasteryLevel, {hero.id});
        // Of three passes, those at index 1 and 2 are collected. The check of the size also keeps
        // the unsigned subtraction from wrapping when there are fewer than two.
        if (me.warpass.size() > 1) CollectPass(me.warpass[me.warpass.size() - 2]);
        if (!me.warpass.empty()) CollectPass(me.warpass.back());
    }

    Sums& sums_;
    const Options& options_;
    const bool isBold_;
    Share won_;
    Month month_;
    int day_ = 0, lastNews_ = 0;
    CareerChoices choices_;
};

}  // namespace

void PlayCareers(const Options& options) {
    Sums sums;
    for (int player = 1; player <= options.careers; player++) {
        const BareGame game;
        RecorderManager::SetReplayEnabled(false);
        // Consecutive seeds make careful and bold players alternate: a first seed of 7 gives a
        // careful player, then 8 a bold one. The Career ends with this statement, while its game
        // still runs.
        Career(options.seed + static_cast<std::uint32_t>(player) - 1, options, sums).Play();
        // The statistics are printed inside the last round, because NameOf needs the game data of
        // a library that is still running.
        if (player < options.careers) continue;
        sums.careful.Print("the careful");
        sums.bold.Print("the bold");
        std::printf("later they win");
        for (const auto& [league, share] : sums.later)
            std::printf("%s %s of %d in the %s", league == sums.later.begin()->first ? "" : ",", share.Text().c_str(),
                        share.played, NameOf(league).c_str());
        std::printf("\n");
    }
}

}  // namespace Korrund
