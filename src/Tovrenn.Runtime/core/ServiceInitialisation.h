#pragma once

#include <memory>
#include <string>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "base/Signal.h"

namespace Korrund {

struct BuildSettings;

// Starts the mobile services, each when the one before is ready: the services as a whole, sign-in, remote
// configuration. They begin as soon as this object is made. What records something about the player waits until he has
// agreed to the terms.
class ServiceInitialisation : public Corvane::LoadingOperation {
public:
    ServiceInitialisation();

    static bool HasAgreed();    // to the privacy policy and the terms of service, in this run or an earlier one
    void ComplianceAccepted();  // the player has agreed, now or in an earlier run. Only the first call counts

    static const BuildSettings& Build();  // of the application that runs
    static std::string GetDefaultLoginUrl();
    static bool IsTestBuild();  // it logs in to other servers than players do

protected:
    void Update() override;

private:
    // Outlives this object while a service still answers.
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
