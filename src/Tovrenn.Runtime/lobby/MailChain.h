#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"

namespace Corvane {
class PopupSlot;
}

namespace Korrund {

// Shows the player his mails, always the first one; the lobby's walk comes back for the next. What a mail of each type
// opens stands in the table of MailKinds.cpp. One that is still there after its turn, since the servers have refused,
// holds back those behind it until the mailbox changes.
class MailChain : public std::enable_shared_from_this<MailChain> {
public:
    using Done = std::function<void()>;

    MailChain(const ScreenContext& context, Corvane::PopupSlot& slot);

    std::function<void(Done closed)> showProfile;  // the player's own
    std::function<bool()> isLobbyFree;

    bool HasMail() const;  // that it would show now
    void Present(Done done);

private:
    friend class MailTurn;

    void Reveal(const RewardResult& reward, const KnownCards& known, Done done);

    const ScreenContext context_;
    Corvane::PopupSlot& slot_;
    bool hadTurn_ = false;  // the first mail, since the mailbox last changed
    std::function<void(Done done)> owedReveal_;  // of a reward that came when the lobby was no longer free
    Corvane::Subscription changes_;
};

// The turn of one mail. It ends in one of four ways, each made to be handed to a popup as its `closed`, or called at
// once: the mail leaves the mailbox, and the walk goes on.
class MailTurn {
public:
    using Done = MailChain::Done;

    MailTurn(MailChain& chain, Mail mail, Done done);

    const Mail mail;
    const ScreenContext context;
    Corvane::PopupSlot& slot;

    Done Delete(std::optional<bool> mint = {}) const;  // what it brings is credited without a word
    Done DeleteAndShowProfile() const;                 // … lies there
    Done OpenReward() const;                           // … is revealed
    Done OpenChest(std::string chestAssetId) const;    // … is revealed from that chest

private:
    Done IfStillFirst(Done action) const;

    std::weak_ptr<MailChain> chain_;
    Done done_;
};

void PresentMail(const MailTurn& turn);

}  // namespace Korrund
