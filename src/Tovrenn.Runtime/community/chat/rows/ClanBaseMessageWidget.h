#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/community/chat/ChatEvents.h"

namespace Korrund {

// A row of the clan's chat. The base class itself is the line "New". The templates of all kinds are in clan-chat.xml.
class ClanBaseMessageWidget : public SimplePoolableObject, public IVisualEventEmitter {
public:
    bool IsNew = false;         // the message is unread, so the row plays its entrance
    bool IsFirstVisit = false;  // the player has never read a chat, so all messages are unread

    // Shows a message that is prepared for display. Returns false when there is nothing to show.
    bool SetMessageData(const ClanMessage& message, ChatEvents& events);

    void SetCulled(bool culled);  // a row outside the visible area is deactivated
    int ComputePreferedHeight();  // also updates the row's layout

    std::vector<std::string> GetEventNames() const override;

protected:
    virtual bool Fill(const ClanMessage&) { return true; }
    virtual void OnVisible() {}
    bool IsCulled() const { return culled_; }
    void OnActivate() override;

    // For use in Fill(): connects a button to an event until the row is filled again.
    template <class... Parameters, class... Values>
    void Wire(Button& button, Signal<Parameters...> ChatEvents::*event, Values... values) {
        OnTap(button, [=, this] { (events_->*event)(values...); });
    }
    // The same for events that include the button's position.
    void WireWithPoint(Button& button, Signal<ChatEvents::MessageId, Vec2> ChatEvents::*event, std::string id);

private:
    void OnTap(Button& button, std::function<void()> raise);

    ChatEvents* events_ = nullptr;  // the events of the list, which outlives its rows
    Subscriptions taps_;
    bool culled_ = true;
};

}  // namespace Korrund
