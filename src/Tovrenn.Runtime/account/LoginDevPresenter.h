#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"

namespace Korrund {

class ITrackingParametersProvider;

class LoginWindow : public AnimatorView {
public:
    Signal<> onDevLogin;
    Ref<InputField> UsernameFied;
    Ref<Button> LoginBtn;
    Ref<Label> errorField, logField, loginUrl;
    Ref<SceneObject> DevLoginGroup;
    PARTS(UsernameFied, LoginBtn, errorField, logField, loginUrl, DevLoginGroup)

    std::string Username() const { return UsernameFied->Text(); }
    void SetUsername(const std::string& name) { UsernameFied->SetText(name); }
    void SetError(const std::string& text) { errorField->SetText(text); }
    void SetLog(const std::string& text) { logField->SetText(text); }
    void SetUrl(const std::string& url) { loginUrl->SetPlainText(url); }
    void SetIsDevLogin(bool isShown) { DevLoginGroup->SetActive(isShown); }

protected:
    void OnCreated() override;

private:
    Subscription click_;
};
VIEW(LoginWindow);

// Lets developers log in under any typed name, and so have several players on one device. The line "typedlogin=true" in
// Data/device-settings.txt replaces the usual login by this one.
class LoginDevPresenter : public Presenter<LoginWindow> {
public:
    LoginDevPresenter(IViewManager& viewManager, ITrackingParametersProvider& tracking)
        : Presenter(viewManager), tracking_(tracking) {}

    static bool IsWanted();  // always false in builds for players

protected:
    void Setup() override;

private:
    void LogIn();

    ITrackingParametersProvider& tracking_;
};

}  // namespace Korrund
