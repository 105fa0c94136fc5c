#include "Tovrenn.Interop/ServerStatus.h"

#include "Tovrenn.Interop/SettingsManager.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {

RECORD(ServerStatus)

namespace {

struct StatusState {
    std::optional<ServerStatus> current;
    Time lastUpdate;
};

StatusState& Status() {
    static StatusState state;
    return state;
}

}  // namespace

bool ServerStatus::IsMaintenance() const {
    return SameIgnoringCase(status, "maintenance");
}

void ServerStatus::UpdateServerStatus(const std::function<void(const std::optional<ServerStatus>&)>& callback) {
    try {
        Status().current = FromJson<ServerStatus>(SettingsManager::GetRemoteValue("server_status"));
        Status().lastUpdate = Time::Now();
    } catch (const Error&) {  // the previous notice stays valid
    }
    callback(Status().current);
}

const std::optional<ServerStatus>& ServerStatus::Current() {
    return Status().current;
}

Time ServerStatus::LastServerUpdate() {
    return Status().lastUpdate;
}

void ServerStatus::Reset() {
    Status() = {};
}

}  // namespace Korrund
