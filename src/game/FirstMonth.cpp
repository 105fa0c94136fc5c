/*
 * Simulates thirty days of play for a series of players and prints how they fare. Each player gets
 * a game and a Month of his own. The steps of a day go to the game as console commands, requests
 * and native calls, and frames have to run before the player document shows their effect, so it is
 * fetched anew wherever current values matter. Match results go into the player's own tally and
 * into sums that all months share: by style for the early matches, by league for the later ones.
 * The sums are printed while the last game still exists.
 */
#include "game/FirstMonth.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <string>
#include <vector>

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Json.h"
#include "game/BareGame.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

constexpr int Days = 30;
constexpr double Mistakes = 1.0 / 3;  // share of plays with a random card at a random place

void Command(const std::string& command) {
    if (!DllUtil::ExecDevConsoleCmd(command)) throw Error("the world refuses \"" + command + '"');
}

PlayerDoc Me() {
    // two frames, in which the request is carried out and its result delivered
    for (int frame = 0; frame < 2; frame++) DllUtil::DllUpdate();
    return FromJson<PlayerDoc>(DllUtil::JsonDocGet("/game/player"));
}

// Sends the request and lets Me() run the frames that carry it out; `sent` is held until then, and
// the document Me() returns is dropped.
template <class Body, class Answer>
void Ask(const Rpc<Body, Answer>& request, const Body& body = {}) {
    const Subscription sent = Send(request, body, {});
    Me();
}

std::string NameOf(EntityId league) {
    const auto* data = Data::GetEntityComponent<GMatchLeague>(league);
    return Data::GetLocaleText("item", data->sceneAssetId + "_name");
}

struct Share {
    int won = 0, played = 0;

    void Add(bool isWon) { won += isWon, played++; }
    // Rounds down, so 2 of 3 gives 66 %. Without a match it gives 0 % instead of dividing by zero.
    std::string Text() const { return std::to_string(played ? 100 * won / played : 0) + " %"; }
};

struct FirstMatches {
    static constexpr int Count = 10;
    Share won;
    int withLostTower = 0;
    std::vector<double> times;

    void Print(const char* who) {
        if (times.empty()) return;
        // With an even number of times this is the upper of the two in the middle: index 5 of 10.
        // nth_element reorders the list, which matters to nobody, as the times are used for the
        // median alone.
        const auto median = times.begin() + std::ssize(times) / 2;
        std::ranges::nth_element(times, median);
        std::printf("%s win %s of their first %d matches, which last %.0f s (median), and lose a tower in %d %%\n", who,
                    won.Text().c_str(), Count, *median, 100 * withLostTower / won.played);
    }
};

struct Sums {
    FirstMatches careful, bold;
    std::map<EntityId, Share> later;  // all other matches, by league
};

class Month {
public:
    Month(int seed, double pace, bool isBold, Sums& sums) : sums_(sums), pace_(pace), isBold_(isBold) {
        Command("seed " + std::to_string(seed));
        Command("step 1");
        Command("search 0");
        // Completes the guide: the second hero, and a first daily bonus.
        Command("give card_commando");
        Command(R"(player {"dailybonus": {"dayidx": 1}})");
        Command("veteran");
    }

    void Play(bool isAlone) {
        std::string news;
        int idle = 0, mostGold = 0;
        // Holds the state before the first day, and later that of the previous evening. A day with
        // both a new league and a new card is therefore noted once.
        PlayerDoc me = Me();
        for (int day = 1; day <= Days; day++) {
            const Share before = won_;
            const int upgrades = PlayDay();
            const PlayerDoc evening = Me();
            if (evening.leagueid != me.leagueid || evening.cards.size() > me.cards.size())
                news += " " + std::to_string(day);
            idle += upgrades == 0;
            mostGold = std::max(mostGold, evening.gold);
            me = evening;
            if (isAlone)
                std::printf("day %d: %d of %d won, %d upgrades, medals %d, %s, level %d, cards %zu, gold %d, gems %d\n",
                            day, won_.won - before.won, won_.played - before.played, upgrades, me.medals,
                            NameOf(me.leagueid).c_str(), me.level, me.cards.size(), me.gold, me.gems);
            // Together with the 36000 between the two visits this makes 86400, the number of
            // seconds in a day.
            Command("skip 50400");
        }
        std::printf(
            "%s won, %d medals, %zu cards; a new league or card on days%s; %d days without an upgrade in the deck; "
            "at most %d gold in the evening\n",
            won_.Text().c_str(), me.medals, me.cards.size(), news.c_str(), idle, mostGold);
    }

private:
    // Returns the number of upgraded cards.
    int PlayDay() {
        Visit();
        Command("skip 36000");
        Visit();
        CollectRewards();
        // Comes last, so that the upgrades can use what the matches and rewards of the day
        // brought.
        return UpgradeDeck();
    }

    void Visit() {
        for (const RewardData& slot : Me().rewards)
            if (slot.entity && slot.time) NATIVE(ConsumeMetaReward)(static_cast<std::uint32_t>(slot.slot));
        PlayMatch();
        PlayMatch();
        // The document is fetched again because the matches may have filled slots that were empty
        // in the first loop.
        for (const RewardData& slot : Me().rewards)  // starts one chest; the other requests are refused
            if (slot.entity && !slot.time) NATIVE(UnlockMetaReward)(static_cast<std::uint32_t>(slot.slot));
    }

    void PlayMatch() {
        // Read before the match, since its result can move the player to another league; the match
        // counts for the one it was started in.
        const EntityId league = Me().leagueid;
        Command("match search Ranking");
        BareGame::FramesUntil("match");
        Command("match auto " + std::to_string(pace_) + " " + std::to_string(Mistakes) + (isBold_ ? " 1" : " 0"));
        Command("match skip 400");
        BareGame::FramesUntil("matchresult");
        const MatchResultData& result = *MatchManager::MatchResult();
        const bool isWon = result.IsPlayerwinner();
        // won_ does not include this match yet, so the first ten matches pass the test and the
        // eleventh is the first to go to `later`.
        if (won_.played < FirstMatches::Count) {
            FirstMatches& first = isBold_ ? sums_.bold : sums_.careful;
            first.won.Add(isWon);
            first.withLostTower += result.StarsOf(1) > 0;  // the player is in team 0
            first.times.push_back(result.time);
        } else
            sums_.later[league].Add(isWon);
        won_.Add(isWon);
        // `result` refers to data of the MatchManager, so everything needed from it is read before
        // the result is finished.
        MatchManager::FinishMatchResult(1);
        BareGame::FramesUntil("lobby");
    }

    static void CollectRewards() {
        Ask(Requests::ConsumeDailyBonus);
        // The list comes as JSON text, and anything longer than the two characters of "[]" still
        // holds a mail. Ask runs the frames for each deletion before the length is taken again.
        while (DllUtil::JsonDocGet("/game/player/mails").size() > std::string("[]").size())
            Ask(Requests::DeleteMail, DeleteMailBody{});
        const PlayerDoc me = Me();
        Ask(Requests::AdVideoWatched,
            RawJson{R"({"user_id": ")" + me.loginid + R"(", "placement_id": ")" + AdPlacements::FreeCard + "\"}"});
        for (const QuestList& list : me.quests)
            for (const QuestData& quest : QuestsOf(list))
                if (!IsSpecialQuestList(list.id) && IsFinished(quest))
                    Ask(Requests::ConsumeQuest, ConsumeQuestBody{quest.guid});
        // Only the last pass in the list is handled, and its steps are requested by their index,
        // counted from 0.
        if (me.warpass.empty()) return;
        const WarPassData& pass = me.warpass.back();
        for (int step = 0; step < std::ssize(pass.steps); step++)
            if (!pass.steps[static_cast<std::size_t>(step)].free)
                Ask(Requests::ConsumeWarPassStep, ConsumeWarPassStepBody{pass.id, step});
    }

    static int UpgradeDeck() {
        const PlayerDoc me = Me();
        const DeckData& deck = me.decks.at(static_cast<std::size_t>(me.deck));
        int upgrades = 0;
        // The positions are pointers to members of DeckData, one for each place in the deck. Each
        // card is tried once an evening, even if it could rise by more than one level.
        for (const auto position : DeckData::Positions)
            // returns 0 when the card can't be upgraded
            upgrades += NATIVE(UpgradeMetaCard)(static_cast<std::uint32_t>(deck.*position));
        return upgrades;
    }

    Sums& sums_;
    const double pace_;
    const bool isBold_;
    // This player's matches alone, while sums_ is shared with the other months.
    Share won_;
};

}  // namespace

void PlayFirstMonths(int players, double pace) {
    Sums sums;
    for (int player = 1; player <= players; player++) {
        // Lives for one turn of the loop, so a player's game has ended before the next one starts.
        const BareGame game;
        RecorderManager::SetReplayEnabled(false);
        // Even numbers play boldly: of 10 players 5 do, and a single player is a careful one.
        Month(player, pace, player % 2 == 0, sums).Play(players == 1);
        // The sums are printed inside the last turn because NameOf needs the static data of a
        // running game.
        if (player < players) continue;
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
