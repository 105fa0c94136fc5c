#pragma once

#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"

namespace Korrund {

struct MetaPlayerData;

class PopupRating : public PopupQueryMessage {};
VIEW(PopupRating);

// Asks whether the player likes the game. A yes leads to the store's review, a no offers the support desk.
class RatingPresenter : public PopupPresenter<PopupRating> {
public:
    explicit RatingPresenter(const ScreenContext& context) : PopupPresenter(context) {}

    static std::string GetQueryParameters(const MetaPlayerData& player);  // identify the player to the support desk

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    void OnAnswer(bool likesIt);
    void RequestFeedback();

    PopupSlot question_{*this, PopupSlot::RunsOn};  // stays open when this popup closes
    bool hasAnswered_ = false;
};

}  // namespace Korrund
