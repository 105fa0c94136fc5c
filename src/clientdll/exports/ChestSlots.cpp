/*
 * Turns the front end's two calls for a slot into requests: each hands its own notice to
 * SendForSlot, which sends the slot as JSON under that notice's name.
 */
#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "base/Json.h"
#include "clientdll/Library.h"

using namespace Korrund;

namespace {

DllFlag SendForSlot(const RpcNotice<ChestSlotBody>& notice, std::uint32_t slot) {
    const ChestSlotBody body{static_cast<std::int32_t>(slot)};
    return Guarded([&] { return TheConnection().Send(std::string(notice.name), Corvane::ToJson(body)); });
}

}  // namespace

DllFlag UnlockMetaReward(std::uint32_t slot) {
    return SendForSlot(Requests::UnlockReward, slot);
}

DllFlag ConsumeMetaReward(std::uint32_t slot) {
    return SendForSlot(Requests::ConsumeReward, slot);
}
