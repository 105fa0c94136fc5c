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
    std::uint64_t start = 0;  // start and end of the maintenance, milliseconds since 1970-01-01 UTC
    std::uint64_t end = 0;
    FIELDS(ServerStatus, status, start, end)

    bool IsMaintenance() const;
    Time GetMaintenanceUTCStart() const { return {static_cast<std::int64_t>(start)}; }
    Time GetMaintenanceUTCEnd() const { return {static_cast<std::int64_t>(end)}; }

    // Reads the notice again, then calls `callback` with the last readable one, if there is any.
    static void UpdateServerStatus(const std::function<void(const std::optional<ServerStatus>&)>& callback);
    static const std::optional<ServerStatus>& Current();

    static void Reset();  // for tests
};

}  // namespace Korrund
