// Whoever removes something from the game's data breaks no account that has it.

#include <gtest/gtest.h>

#include "base/Json.h"
#include "clientdll/Changes.h"
#include "clientdll/MetaPlayer.h"
#include "clientdll/Refusal.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/match/StartMatch.h"
#include "clientdll/population/Population.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

// The test proves something only as long as the game's data has no entity with this id.
constexpr EntityId Removed = 77;

TEST(RemovedData, BreaksNoAccount) {
    OpenWorld open;
    World& world = open.world;
    std::string dbid;
    // Looks the player up anew at each call, so it needs dbid to be set first.
    const auto me = [&]() -> Player& { return *world.players.Find(dbid); };
    // Takes the player through everything that reads his entities: catching up, his document, his
    // decks, upgrades and a whole match with its settlement.
    const auto live = [&] {
        CatchUpPlayer(world, me());
        EXPECT_NE(DocumentText(world, me()), "");
        // Iterates over a copy, because the changes below work on the same document and could
        // alter the cards during the loop.
        for (const CardData& card : std::vector(me().document.cards)) {
            const DataSetDeck::DataCard place{.cardSlot = card.slot, .deckIndex = 3};
            for (const auto& change : {std::function([&] {
                                           PutIntoDeck(me().document, 0, {&place, 1});
                                       }),
                                       std::function([&] { UpgradeCard(world, me(), card.slot); })})
                try {
                    // A refusal is a valid answer to a card that can't be used. Any other
                    // exception passes through and fails the test.
                    world.Attempt(change);
                } catch (const Refusal&) {
                }
        }
        const MatchRecord match = StartMatch(world, {{EMatchType::Ranking}, {{{MakeContestant(world, me())}, {}}}});
        NoteArrival(world, dbid);
        OnlineMatch played(match);
        played.Give({.kind = OrderKind::Skip, .number = 1});
        while (!played.GetOutcome()) {
            // The order is repeated before each step until the match has an outcome, which
            // SettleMatch needs.
            played.Give({.kind = OrderKind::Health, .seat = 1, .text = "hero"});
            played.Step();
        }
        SettleMatch(world, played);
    };
    open.Do([&] {
        Populate(world, 200);
        dbid = open.PlayerOf("mira").document.dbid;
        MakeVeteran(me());
        SetMedals(me(), 3000);
        for (const EntityId item : {StaticDataManager::GoldId, StaticDataManager::GemsId})
            Give(world, me(), item, 99999);
        live();
    });
    // Flattening gives each single value its own path, so one can be replaced without knowing the
    // document's structure. Empty lists and objects become null on the way, and FromJson has to
    // accept that.
    const Json whole = Json::parse(ToJson(me())).flatten();
    int removed = 0;
    for (const auto& [path, value] : whole.items()) {
        // Picks by value and not by meaning: an amount that happens to equal an entity's id is
        // replaced as well.
        if (!value.is_number_unsigned() || !StaticDataManager::GetEntity(value)) continue;
        SCOPED_TRACE(path + " " + value.dump());
        // Starts from the whole document each time, so exactly one id is missing per round.
        Json lacking = whole;
        lacking[path] = Removed;
        EXPECT_NO_THROW(open.Do([&] {
            me() = FromJson<Player>(lacking.unflatten().dump());
            live();
        }));
        removed++;
    }
    // Guards against a loop that passes because it found hardly any ids to replace.
    EXPECT_GT(removed, 50);
    EXPECT_EQ(open.faults.size(), 0u);
}

}  // namespace
}  // namespace Korrund
