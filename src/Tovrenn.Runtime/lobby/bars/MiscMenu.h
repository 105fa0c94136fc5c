/*
 * Declares the view of the menu, which decides nothing about its content. Taps leave it through
 * the signals; what to show comes in through the setters, which all end in Mark for badges or
 * Offer for buttons.
 */
#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {

// The menu that opens below the top bar's menu button.
class MiscMenu : public PopupTooltip {
public:
    Signal<> onNews, onOptions, onFeedback, onCommunity, onPromoCode, onSpectate, onQuit;

    Maybe<NotificationBadge> feedbackNotification, newsNotification, communityNotification;
    // Each button has the signal of the same name above, connected in OnCreated. A new entry needs
    // a signal, a button, its place in PARTS_FROM and a wire() call.
    Maybe<Button> newsBtn, feedbackBtn, optionsBtn, communityBtn, spectateBtn, promoBtn, quitBtn;
    PARTS_FROM(PopupTooltip, feedbackNotification, newsNotification, communityNotification, newsBtn, feedbackBtn,
               optionsBtn, communityBtn, spectateBtn, promoBtn, quitBtn)

    void SetHasNews(bool has) { Mark(newsNotification, has); }
    void SetHasUnreadMessaged(bool has) { Mark(feedbackNotification, has); }
    void SetHasCommuntiyRewards(bool has) { Mark(communityNotification, has); }
    void SetShowPromoCode(bool show) { Offer(promoBtn, show); }
    void SetShowNews(bool show) { Offer(newsBtn, show); }
    void SetShowCommunity(bool show) { Offer(communityBtn, show); }
    void SetShowSpectate(bool show) { Offer(spectateBtn, show); }

protected:
    void OnCreated() override;

private:
    static void Mark(const Ref<NotificationBadge>& badge, bool has);
    static void Offer(const Ref<Button>& button, bool show);

    // Holds the connections from the buttons to the signals.
    Subscriptions clicks_;
};
VIEW(MiscMenu);

}  // namespace Korrund
