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
    Corvane::Time lastUpdate;
};

StatusState& Status() {
    static StatusState state;
    return state;
}

}  // namespace

bool ServerStatus::IsMaintenance() const {
    return Corvane::SameIgnoringCase(status, "maintenance");
}

void ServerStatus::UpdateServerStatus(const std::function<void(const std::optional<ServerStatus>&)>& callback) {
    try {
        Status().current = Corvane::FromJson<ServerStatus>(SettingsManager::GetRemoteValue("server_status"));
        Status().lastUpdate = Corvane::Time::Now();
    } catch (const Corvane::Error&) {  // the previous notice stays valid
    }
    callback(Status().current);
}

const std::optional<ServerStatus>& ServerStatus::Current() {
    return Status().current;
}

Corvane::Time ServerStatus::LastServerUpdate() {
    return Status().lastUpdate;
}

void ServerStatus::Reset() {
    Status() = {};
}

}  // namespace Korrund
