#pragma once

#include <string>

namespace Korrund {

// Provides the data about the device that is sent to the servers at each sign-in.
class ITrackingParametersProvider {
public:
    virtual ~ITrackingParametersProvider() = default;
    // Returns a JSON object. An empty id means the player who is signed in.
    virtual std::string GetTrackingParameters(const std::string& userId) = 0;
};

}  // namespace Korrund
