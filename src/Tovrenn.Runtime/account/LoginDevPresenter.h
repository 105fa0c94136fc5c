#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"

namespace Korrund {

class ITrackingParametersProvider;

class LoginWindow : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::InputField> username;
    Corvane::Ref<Corvane::Button> loginBtn;
    Corvane::Ref<Corvane::Label> errorField, logField, loginUrl;
    PARTS(username, loginBtn, errorField, logField, loginUrl)

protected:
    void OnCreated() override { allowBackButton = false; }
};
VIEW(LoginWindow);

// Developers log in as whoever they type, and so have several players on one device. A line "typedlogin=true" in
// Data/device-settings.txt has it take the place of the usual login.
class LoginDevPresenter : public Corvane::Presenter<LoginWindow> {
public:
    LoginDevPresenter(Corvane::IViewManager& viewManager, ITrackingParametersProvider& tracking)
        : Presenter(viewManager), tracking_(tracking) {}

    static bool IsWanted();  // never in a build for players

protected:
    void Setup() override;

private:
    void LogIn();

    ITrackingParametersProvider& tracking_;
};

}  // namespace Korrund
