#include <gmock/gmock.h>

#include <map>

#include "Tovrenn.StaticData/Items.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/RunningMatches.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/match/SharedMatch.h"
#include "clientdll/match/StartMatch.h"
#include "clientdll/population/Population.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

// Counts the notices that features get about Mira's matches.
struct HeardOfMatches {
    std::string dbid;
    int settled = 0;
    std::map<Action, int> counted;
} heardOfMatches;

void NoteSettledMatch(World&, const MatchRecord& match, const MatchResultData&) {
    heardOfMatches.settled += match.contestants[0].dbid == heardOfMatches.dbid;
}
ON_MATCH_SETTLED(NoteSettledMatch)

void NoteMatchAction(World&, Player& player, const Counted& counted) {
    if (player.document.dbid == heardOfMatches.dbid) heardOfMatches.counted[counted.action] += counted.times;
}
ON_COUNT(NoteMatchAction)

class WorldMatch : public testing::Test, public OpenWorld {
protected:
    MatchRecord Start(MatchKind kind) {
        MatchRecord record;
        Do([&] {
            const Player& mira = PlayerOf("mira");
            heardOfMatches = {mira.document.dbid, 0, {}};
            record = StartMatch(world, {kind, {{{MakeContestant(world, mira)}, {}}}});
            NoteArrival(world, mira.document.dbid);
        });
        return record;
    }
};

TEST_F(WorldMatch, IsToldOnceWhenSettledAndCountsByItsKind) {
    constexpr EntityId Crow = 1016;
    using Counts = std::map<Action, int>;
    const Counts won = {{Action::PlayMatch, 1}, {Action::PlayHero, 1},   {Action::WinMatch, 1},
                        {Action::WinHero, 1},   {Action::WinStar, 3},    {Action::DefeatTower, 2},
                        {Action::PlayCard, 1},  {Action::PlayCardAir, 1}};
    Do([&] { Populate(world); });
    const auto with = [&](Action action) {
        Counts more = won;
        more[action] = 1;
        return more;
    };
    const std::pair<EMatchType, Counts> cases[] = {{EMatchType::Ranking, with(Action::WinFlawless)},
                                                   {EMatchType::Event, with(Action::PlayEvent)},
                                                   {EMatchType::FriendDuel, {{Action::PlayDuel, 1}}},
                                                   {EMatchType::Training, {}}};
    for (const auto& [type, counts] : cases) {
        MatchRecord record = Start({type});
        record.contestants[0].deck[1].id = Crow;
        SharedMatch shared(world.MatchCourses(), record);
        shared.Give({.kind = OrderKind::Rest});
        shared.Give({.kind = OrderKind::Hand, .cards = {Crow}});
        shared.Give({.kind = OrderKind::Skip, .number = 12 * OnlineMatch::TicksPerSecond});
        shared.Give({OrderKind::Card, 0, Crow, 0, 0, 5});
        shared.Give({.kind = OrderKind::Health, .seat = 1, .text = "hero"});
        shared.RunTo(world.Now().AddSeconds(1));
        shared.RunTo(world.Now().AddSeconds(2));
        ASSERT_TRUE(shared.Match().GetOutcome());
        for (int phone = 0; phone < 2; phone++) Do([&] { SettleMatch(world, shared.Match()); });
        Skip(SharedMatch::Longest + 1);
        EXPECT_EQ(heardOfMatches.settled, 1);
        EXPECT_EQ(heardOfMatches.counted, counts) << EnumName(type);
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

TEST_F(WorldMatch, EndsWithoutAResultWhenTheGameNoLongerHasItsThings) {
    constexpr EntityId Gone = 77;
    const std::pair<const char*, void (*)(MatchRecord&)> removed[] = {
        {"map", [](MatchRecord& match) { match.instance.mapId = Gone; }},
        {"hero", [](MatchRecord& match) { match.contestants[1].deck[0].id = Gone; }}};
    Do([&] { Populate(world); });
    for (const auto& [what, remove] : removed) {
        SCOPED_TRACE(what);
        const std::string id = std::to_string(Start({EMatchType::Ranking}).instance.matchId);
        Do([&] { remove(*world.All<MatchRecord>().Find(id)); });
        EXPECT_TRUE(RunningMatches(world).contains(heardOfMatches.dbid));
        Skip(SharedMatch::Longest + 1);
        EXPECT_FALSE(RunningMatches(world).contains(heardOfMatches.dbid));
        EXPECT_FALSE(world.All<MatchSeat>().Has(heardOfMatches.dbid));
        EXPECT_EQ(heardOfMatches.settled, 0);
        EXPECT_THAT(faults, testing::ElementsAre(testing::HasSubstr(id)));
        faults.clear();
    }
}

TEST_F(WorldMatch, DuelsAreFoughtAtEqualLevels) {
    for (const EMatchType type : {EMatchType::FriendDuel, EMatchType::ClanDuel})
        Do([&] {
            Contestant novice = MakeContestant(world, PlayerOf("mira")),
                       master = MakeContestant(world, PlayerOf("rolf"));
            for (DeckCard& held : master.deck) held.level = 9;
            master.data.level = 20;
            master.data.masteryLvl = 5;
            const MatchRecord match = StartMatch(world, {{type}, {{{novice}, {master}}}});
            const auto& [first, second] = std::tie(match.contestants[0], match.contestants[1]);
            EXPECT_EQ(first.data.level, second.data.level);
            EXPECT_EQ(first.data.masteryLvl, second.data.masteryLvl);
            for (std::size_t i = 0; i < first.deck.size(); i++) {
                const auto same = std::ranges::find(second.deck, first.deck[i].id, &DeckCard::id);
                if (same != second.deck.end()) {
                    EXPECT_EQ(first.deck[i].level, same->level);
                }
            }
        });
}

TEST_F(WorldMatch, BotsKeepTheCostLimitOfAnEvent) {
    const MatchKind small{EMatchType::Event, StaticDataManager::GetEntityIdFromName("SmallOnes")};
    for (int medals = 0; medals < 6000; medals += 500)
        Do([&] {
            for (const Contestant& bot : StartMatch(world, BotsOnly(world, small, medals)).contestants)
                for (const DeckCard& held : std::span(bot.deck).subspan(1)) {
                    const auto* card = StaticDataManager::GetEntityComponent<GCard>(held.id);
                    EXPECT_TRUE(card && card->commandPoints <= 4) << held.id;
                    EXPECT_EQ(std::ranges::count(bot.deck, held.id, &DeckCard::id), 1);
                }
        });
}

}  // namespace
}  // namespace Korrund
