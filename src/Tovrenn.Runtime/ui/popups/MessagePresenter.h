#pragma once

#include <string>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// A panel with a text.
class PopupMessage : public AnimatorView {
public:
    Signal<> onInfo;
    Maybe<Label> title;
    Ref<Label> text;
    Maybe<Button> btnInfo;
    PARTS(title, text, btnInfo)

    void SetMessage(const std::string& message) { text->SetText(message); }
    void SetTitle(const std::string& shown);
    void ShowInfo(bool show);

protected:
    void OnCreated() override;

private:
    Subscription infoClick_;
};
VIEW(PopupMessage);

// Shows a message. Like all common popups, it expects a text in the player's language.
class MessagePresenter : public PopupPresenter<PopupMessage> {
public:
    // With the web address of an article, a button opens it.
    MessagePresenter(IViewManager& viewManager, std::string message, std::string helpArticle = {});
    void SetMessage(std::string message);

protected:
    void OnViewOpened() override;

private:
    std::string model_;
    const std::string helpArticle_;
};

}  // namespace Korrund
