#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {
class Params;
}

namespace Korrund {

struct MatchResultData;

// Reports the player's matches to analytics: waiting time, opponent, deck, result and quality of the connection. Stands
// beside the application object.
class MatchAnalytics : public Component {
public:
    void Created();
    void Update();

    static void AddMatchResultParameters(Params& parameters, const MatchResultData& result);

private:
    void OnPlay();
    void OnResult();
    double WaitedTime() const;  // seconds since the match was requested
    void AddLatencyParameters(Params& parameters) const;

    Subscriptions subscriptions_;
    double requestTime_ = 0;
    // Milliseconds, one sample for each second of the match.
    std::vector<std::uint64_t> latencies_;
    float sinceSample_ = 0;
};

}  // namespace Korrund
