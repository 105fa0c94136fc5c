#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

class PopupQueryMessage : public PopupMessage {
public:
    Signal<bool> onResult;
    Ref<Button> yesButton, noButton;
    PARTS_FROM(PopupMessage, yesButton, noButton)

protected:
    void OnCreated() override;

private:
    void Answer(bool result);
    Subscriptions clicks_;
};
VIEW(PopupQueryMessage);

inline constexpr const char* LossQuestion = "PopupQueryLoss";  // gold marks "No"

// Asks the player a question. After the popup has closed, Result contains the answer:
//
//     question_.Show(std::make_shared<QueryPresenter>(Views(), text), [this](QueryPresenter& asked) {
//         if (asked.Result) LeaveClan();
//     });
// Pass LossQuestion as the scene when "Yes" loses something for good.
class QueryPresenter : public PopupPresenter<PopupQueryMessage> {
public:
    QueryPresenter(IViewManager& viewManager, std::string question, const std::string& scene = {});
    void SetMessage(std::string question);

    bool Result = false;
    bool HasAnswered = false;  // false when it was closed with the back key

protected:
    void OnPresent() override { Result = HasAnswered = false; }
    void OnViewOpened() override;

private:
    std::string model_;
};

}  // namespace Korrund
