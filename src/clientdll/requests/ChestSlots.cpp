/*
 * Handles the slots in which chests wait to be opened. Requests pass the slot or the queue on to
 * the chest economy and tell the phone about the outcome. Opening a ready chest and opening one
 * for gems share AnnounceOpening and differ only in the ChestOpening that they pass.
 */
#include "clientdll/economy/ChestSlots.h"

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Chests.h"

namespace Korrund {
namespace {

void UnlockReward(Call& call, const ChestSlotBody& body) {
    UnlockChest(call.world, call.Me(), body.slot);
    call.Push(Pushes::UnlockRewardSucceed);
}
REQUEST(UnlockReward)

void AnnounceOpening(Call& call, int slot, ChestOpening opening) {
    const RewardResult bundle = OpenChest(call.world, call.Me(), slot, opening);
    // The success message goes out before the contents are announced.
    call.Push(Pushes::ConsumeRewardSucceed);
    call.Announce(bundle);
}

void ConsumeReward(Call& call, const ChestSlotBody& body) {
    AnnounceOpening(call, body.slot, ChestOpening::WhenReady);
}
REQUEST(ConsumeReward)

void PayRewardConsume(Call& call, const ChestSlotBody& body) {
    AnnounceOpening(call, body.slot, ChestOpening::ForGems);
}
REQUEST(PayRewardConsume)

Reply<> EditRewardQueue(Call& call, const std::vector<std::uint32_t>& queue) {
    QueueChests(call.world, call.Me(), queue);
    return Accepted();
}
REQUEST(EditRewardQueue)

void PlaceChest(Connection& connection, std::string_view arguments) {
    PlayerDoc& document = Call(connection).Me().document;
    // The words are taken one by one in separate statements, because the slot has to be read
    // before the chest's name.
    const std::int64_t slot = WholeNumberFrom(TakeWord(arguments));
    const EntityId chest = ItemCalled(TakeWord(arguments));
    // The message and the command's help both name 0 to 3, so they have to change along with
    // FreeChestSlot.
    if (slot < 0 || slot >= FreeChestSlot) throw Error("the slots of won chests are 0 to 3");
    if (!IsChest(chest)) throw Error("the item isn't a chest");
    // Replaces the whole entry, so nothing of a chest that lay there before is kept. Fields not
    // named here get their defaults.
    document.rewards.at(static_cast<std::size_t>(slot)) = {
        .slot = static_cast<std::int32_t>(slot),
        .entity = StaticDataManager::GetChestForLeague(chest, document.leagueid)};
}
COMMAND("chest", "SLOT NAME: a locked chest lies in that slot, 0 to 3: MossyChest, DewyChest, …", PlaceChest)

}  // namespace
}  // namespace Korrund
