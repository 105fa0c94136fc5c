/*
 * Steps the game initialisation once per update until it ends, and hands a successful one to the
 * context, where other states find it. A failed attempt is dropped, logged and shown to the
 * player, and a new one starts a second later.
 */
#include "Tovrenn.Runtime/app/states/ConfigurationState.h"

#include "Engine/Bundles/AssetBundle.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

constexpr double pause = 1;  // seconds between two attempts

}  // namespace

void ConfigurationState::Begin() {
    PluginState::Begin();
    gameInit_ = std::make_shared<GameInitialization>();
    gameInit_->Step();
}

void ConfigurationState::Update(float) {
    if (!Context().gameInitialization) Configure();
    // Tested again, because Configure may just have filled the context; the library then starts in
    // the same frame.
    if (Context().gameInitialization) Context().InitializeDll();
}

void ConfigurationState::Configure() {
    if (Clock::RealTime() < nextTry_) return;
    if (!gameInit_) gameInit_ = std::make_shared<GameInitialization>();
    // True means that work remains. Otherwise the attempt is over, and IsFaulted tells success
    // from failure.
    if (gameInit_->Step()) return;
    if (!gameInit_->IsFaulted()) {
        Context().gameInitialization = std::move(gameInit_);
        return FloatingAlert::Open();
    }
    // The text is copied before the next line drops the attempt that holds it.
    const std::string error = gameInit_->ErrorText();
    gameInit_ = nullptr;
    nextTry_ = Clock::RealTime() + pause;
    DebugLogger::LogException(Error("Failed to configure game: " + error));
    // If content is missing, the alert itself may be missing, too.
    Corvane::Guarded([&] {
        // Held to the end of this block, while the alert is opened and shown.
        const auto shared = BundleInitialisation::OpenShared();
        FloatingAlert::Open();
        FloatingAlert::ShowAlert(error);
    });
}

}  // namespace Korrund
