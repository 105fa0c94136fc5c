/*
 * Keeps the last readable server notice in one process-wide optional. An update replaces it after
 * a successful parse; a failed one leaves it as it was.
 */
#include "Tovrenn.Interop/ServerStatus.h"

#include "Tovrenn.Interop/SettingsManager.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {

RECORD(ServerStatus)

namespace {

std::optional<ServerStatus>& Last() {
    static std::optional<ServerStatus> status;
    return status;
}

}  // namespace

bool ServerStatus::IsMaintenance() const {
    return SameIgnoringCase(status, "maintenance");
}

void ServerStatus::UpdateServerStatus(const std::function<void(const std::optional<ServerStatus>&)>& callback) {
    try {
        Last() = FromJson<ServerStatus>(SettingsManager::GetRemoteValue("server_status"));
    } catch (const Error&) {  // the previous notice stays valid
    }
    // Called outside the try block, so an Error from the callback reaches the caller instead of
    // being swallowed like a parse failure.
    callback(Last());
}

const std::optional<ServerStatus>& ServerStatus::Current() {
    return Last();
}

void ServerStatus::Reset() {
    Last().reset();
}

}  // namespace Korrund
