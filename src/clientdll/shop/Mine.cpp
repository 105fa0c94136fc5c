/*
 * Keeps each signed-in player's gold mine: it produces gold by the clock, can be harvested, and
 * wears out. Nothing is counted while time passes; GoldIn works out the gold from the mine's start
 * when it is needed. Harvest gives that gold but leaves the start alone, so its callers reset the
 * start or install another mine. AgeMine does the upkeep and returns when it is next due, and the
 * functions at the end serve the replacing of a mine by another.
 */
#include "clientdll/shop/Mine.h"

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

const GGoldMine& MineData(EntityId id) {
    const auto* mine = Data::GetEntityComponent<GGoldMine>(id);
    if (!mine) throw Error(std::to_string(id) + " is no mine");
    return *mine;
}

EntityId FirstMine() {
    const auto* config = Data::GetEntityComponent<GGoldMineConfig>(Data::GetInitialTransaction()->goldMineCfg);
    // Without a config the list is empty, and the search ends in the error below. Mines that count
    // as empty are passed over.
    for (const GoldMineEntry& row : config ? config->goldMines : std::vector<GoldMineEntry>())
        if (!MineData(row.goldmine).IsEmpty()) return row.goldmine;
    throw Error("the game's data has no gold mine");
}

// The gold that it has produced until then.
RewardItem GoldIn(const Player& player, Time until) {
    const PlayerDoc& document = player.document;
    const GoldMine& mine = document.goldmine.front();
    const GGoldMine& data = MineData(mine.id);
    // The newest war pass decides, and it counts as bought if it has a purchase time.
    const bool isPremium = !document.warpass.empty() && document.warpass.back().bought.epoch_time > 0;
    const int gold = data.GetGold(until.Seconds() - mine.start.epoch_time, isPremium);
    return {data.item, static_cast<std::uint32_t>(gold)};
}

// Without a mine the result is empty, which ConsumeGoldMine takes as a refusal.
RewardResult Harvest(World& world, Player& player, Time until) {
    if (player.document.goldmine.empty()) return {};
    const RewardItem items[] = {GoldIn(player, until)};
    return Give(world, player, player.document.goldmine.front().id, items);
}

void Install(Player& player, EntityId mine, Time now) {
    // The start moves with each harvest, but the initialization stays, so harvesting doesn't
    // lengthen the mine's life.
    player.document.goldmine = {{.id = mine, .start = {now.Seconds()}, .initialization = {now.Seconds()}}};
}

// Replaces a worn-out mine by a new one of the first kind, because no screen sells that kind.
Time AgeMine(World& world, Player& player) {
    if (player.document.loginid.empty()) return Never;  // simulated players have no mine
    std::vector<GoldMine>& mines = player.document.goldmine;
    // Has to come before MineData is asked for this mine, since that throws for an unknown id.
    if (!mines.empty() && !Data::GetEntityComponent<GGoldMine>(mines.front().id)) {
        world.warn(player.document.name + " loses a mine that no longer exists: " + std::to_string(mines.front().id));
        mines.clear();
    }
    if (mines.empty()) Install(player, FirstMine(), world.Now());
    const GoldMine& mine = player.document.goldmine.front();
    const std::int64_t lifetime = MineData(mine.id).GetLifetime();
    // A lifetime of 0 or less means that the mine doesn't wear out.
    if (lifetime <= 0) return Never;
    // The initialization is in seconds and the lifetime in milliseconds: 1000 and 3600000 give an
    // end at second 4600.
    const Time end = Time::FromSeconds(mine.initialization.epoch_time).AddMilliseconds(lifetime);
    if (world.Now() < end) return end;
    // Harvested up to the end and not up to now, so a worn-out mine yields nothing for the time
    // after it.
    Harvest(world, player, end);
    Install(player, FirstMine(), world.Now());
    // The mine is read anew, because Install replaced the list that the reference above points
    // into.
    return world.Now().AddMilliseconds(MineData(player.document.goldmine.front().id).GetLifetime());
}
CATCH_UP(AgeMine)

Reply<> ConsumeGoldMine(Call& call) {
    const Time now = call.world.Now();
    const RewardResult bundle = Harvest(call.world, call.Me(), now);
    if (bundle.items.empty()) return Refused();
    // Uses the same instant as the harvest, so no time is lost or paid twice. A refusal above
    // leaves the start, and the gold goes on adding up.
    call.Me().document.goldmine.front().start = {now.Seconds()};
    call.Announce(bundle);
    return Accepted();
}
REQUEST(ConsumeGoldMine)

void SetMine(Connection& connection, std::string_view name) {
    const Call call(connection);
    // The name is tried with the prefix first, so "rare" means minebot_rare; otherwise it is
    // looked up as an item's name.
    const EntityId prefixed = Data::GetEntityIdFromName("minebot_" + std::string(name));
    const EntityId mine = IsSet(prefixed) ? prefixed : ItemCalled(std::string(name));
    // Called for its error alone: an id that is no mine stops the command before the player's mine
    // is replaced.
    MineData(mine);
    Install(call.Me(), mine, call.world.Now());
}
COMMAND("mine", "NAME: he has this mine from now, with nothing in it: common, rare, empty, …", SetMine)

}  // namespace

// A step fits only the mine that it starts from, so a player can't leave one out.
bool IsNextStep(const Player& player, const GGoldMineFeature& step) {
    return !player.document.goldmine.empty() && player.document.goldmine.front().id == step.fromMine;
}

// Harvests first, because Install sets the start to now and the old mine's gold would be lost.
RewardResult ReplaceMine(World& world, Player& player, EntityId mine) {
    const RewardResult bundle = Harvest(world, player, world.Now());
    Install(player, mine, world.Now());
    return bundle;
}

// Returns the old mine's gold without giving it, so that is left to the caller. Unlike
// ReplaceMine, it needs a mine to be there.
RewardItem ExchangeMine(World& world, Player& player, EntityId mine) {
    const RewardItem gold = GoldIn(player, world.Now());
    Install(player, mine, world.Now());
    return gold;
}

}  // namespace Korrund
