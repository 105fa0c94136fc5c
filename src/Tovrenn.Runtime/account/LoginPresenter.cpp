#include "Tovrenn.Runtime/account/LoginPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Runtime/account/ITrackingParametersProvider.h"
#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"

namespace Korrund {

using Corvane::AuthManager, Corvane::Error;

LoginPresenter::LoginPresenter(Corvane::IViewManager& viewManager, ITrackingParametersProvider& tracking)
    : Presenter(viewManager), tracking_(tracking) {
    closeOnStop = false;  // the next state goes on with the same screen
}

void LoginPresenter::OnViewOpened() {
    view->SetText(Corvane::Localisation::GetLocaleText("gui", "loading_lanterns"));
    SignIn();
}

void LoginPresenter::SignIn() {
    view->SetProgression(0.5f);  // the intro has filled the first half
    if (!AuthManager::UserID().empty()) return GetToken();
    AuthManager::SignInAnomymously([this] { GetToken(); }, WhileShown(&LoginPresenter::ShowError), attempt_.Shared());
}

void LoginPresenter::GetToken() {
    view->SetProgression(0.55f);
    AuthManager::GetToken(WhileShown(&LoginPresenter::OnToken), WhileShown(&LoginPresenter::ShowError), true);
}

void LoginPresenter::OnToken(const std::string& token) {
    view->SetProgression(0.6f);
    if (!LoginManager::UserTokenLogin(token, tracking_.GetTrackingParameters("")))
        ShowError(Error(Corvane::Localisation::GetLocaleText("gui", "Failed to UserTokenLogin")));
}

void LoginPresenter::ShowError(const Error& exception) {
    error_.Show(std::make_shared<ExceptionPresenter>(Views(), exception), [this](ExceptionPresenter&) { SignIn(); });
}

void LoginPresenter::OnDisposing() {
    attempt_ = nullptr;
    Presenter::OnDisposing();
}

}  // namespace Korrund
