#pragma once

#include <string>

namespace Korrund {

// Knows what the servers are told about the device at each sign-in.
class ITrackingParametersProvider {
public:
    virtual ~ITrackingParametersProvider() = default;
    // A JSON object. An empty id means the player who is signed in.
    virtual std::string GetTrackingParameters(const std::string& userId) = 0;
};

}  // namespace Korrund
