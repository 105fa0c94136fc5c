#pragma once

#include <memory>
#include <string>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "base/Signal.h"

namespace Korrund {

struct BuildSettings;

// Starts the mobile services in order: the services as a whole, sign-in, remote configuration. It starts when this
// object is created. Services that record data about the player wait until he has agreed to the terms.
class ServiceInitialisation : public LoadingOperation {
public:
    ServiceInitialisation();

    // The player has agreed to the privacy policy and the terms of service, in this run or an earlier one.
    static bool HasAgreed();
    void ComplianceAccepted();  // call it after the player has agreed. Only the first call counts

    static const BuildSettings& Build();  // settings of the running application
    static std::string GetDefaultLoginUrl();
    static bool IsTestBuild();  // the build logs in to other servers than the players' builds

protected:
    void Update() override;

private:
    // Shared with pending callbacks, which may outlive this object.
    struct Start {
        bool ended = false;
        std::string error;
    };
    static void StartIdentity(const std::shared_ptr<Start>& start);
    static void StartRemoteConfig(const std::shared_ptr<Start>& start);

    const std::shared_ptr<Start> start_ = std::make_shared<Start>();
    bool complianceAccepted_ = false;
};

}  // namespace Korrund
