#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/community/chat/ChatEvents.h"

namespace Korrund {

// A row of the clan's chat; by itself the line "New". The templates of all kinds are in clan-chat.xml.
class ClanBaseMessageWidget : public Corvane::SimplePoolableObject, public Corvane::IVisualEventEmitter {
public:
    bool IsNew = false;         // its message was unseen when it was built: it makes an entrance
    bool IsFirstVisit = false;  // all are unseen, since the player has never read a chat

    // Shows a message that has been prepared for display. False when there is nothing to show of it.
    bool SetMessageData(const ClanMessage& message, ChatEvents& events);

    void SetCulled(bool culled);  // out of sight, it is switched off
    int ComputePreferedHeight();  // lays it out

    std::vector<std::string> GetEventNames() const override;

protected:
    virtual bool Fill(const ClanMessage&) { return true; }
    virtual void OnVisible() {}
    bool IsCulled() const { return culled_; }
    void OnActivate() override;

    // In Fill: what a button raises until the row is filled again.
    template <class... Parameters, class... Values>
    void Wire(Corvane::Button& button, Corvane::Signal<Parameters...> ChatEvents::*event, Values... values) {
        OnTap(button, [=, this] { (events_->*event)(values...); });
    }
    // The same for an event that tells where the button is.
    void WireWithPoint(Corvane::Button& button,
                       Corvane::Signal<ChatEvents::MessageId, Corvane::Vec2> ChatEvents::*event, std::string id);

private:
    void OnTap(Corvane::Button& button, std::function<void()> raise);

    ChatEvents* events_ = nullptr;  // of the list, which outlives its rows
    Corvane::Subscriptions taps_;
    bool culled_ = true;
};

}  // namespace Korrund
