#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/Fields.h"
#include "base/Time.h"

namespace Korrund {

// The notice of maintenance that remote configuration carries.
struct ServerStatus {
    std::string status;
    std::uint64_t start = 0;  // of the maintenance, milliseconds since 1970-01-01 UTC
    std::uint64_t end = 0;
    FIELDS(ServerStatus, status, start, end)

    bool IsMaintenance() const;
    Corvane::Time GetMaintenanceUTCStart() const { return {static_cast<std::int64_t>(start)}; }
    Corvane::Time GetMaintenanceUTCEnd() const { return {static_cast<std::int64_t>(end)}; }

    // Reads the notice anew, then calls `callback` with the last one that could be read, if there ever was one.
    static void UpdateServerStatus(const std::function<void(const std::optional<ServerStatus>&)>& callback);
    static const std::optional<ServerStatus>& Current();
    static Corvane::Time LastServerUpdate();  // when the current one arrived; 1970 when none has

    static void Reset();  // for tests
};

}  // namespace Korrund
