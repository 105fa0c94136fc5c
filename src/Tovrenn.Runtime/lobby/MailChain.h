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

// Shows the player's mails, always the first one; the lobby's walk returns for the next. The table in MailKinds.cpp
// defines what each type of mail opens. If the servers refuse to delete a mail, it blocks those behind it until the
// mailbox changes.
class MailChain : public std::enable_shared_from_this<MailChain> {
public:
    using Done = std::function<void()>;

    MailChain(const ScreenContext& context, PopupSlot& slot);

    std::function<void(Done closed)> showProfile;  // opens the player's own profile
    std::function<bool()> isLobbyFree;

    bool HasMail() const;  // there is a mail that can be shown now
    void Present(Done done);

private:
    friend class MailTurn;

    void Reveal(const RewardResult& reward, const KnownCards& known, Done done);

    const ScreenContext context_;
    PopupSlot& slot_;
    bool hadTurn_ = false;                       // the first mail was shown since the mailbox last changed
    std::function<void(Done done)> owedReveal_;  // shows a reward that arrived while the lobby was busy
    Subscription changes_;
};

// Handles one mail. It ends with one of the four functions below, which are passed to a popup as `closed`, or called at
// once: the mail is deleted, and the walk goes on.
class MailTurn {
public:
    using Done = MailChain::Done;

    MailTurn(MailChain& chain, Mail mail, Done done);

    const Mail mail;
    const ScreenContext context;
    PopupSlot& slot;

    Done Delete(std::optional<bool> mint = {}) const;  // credits the mail's content without showing it
    Done DeleteAndShowProfile() const;                 // also opens the profile, which shows the content
    Done OpenReward() const;                           // also reveals the reward
    Done OpenChest(std::string chestAssetId) const;    // also reveals the reward, coming out of that chest

private:
    Done IfStillFirst(Done action) const;

    std::weak_ptr<MailChain> chain_;
    Done done_;
};

void PresentMail(const MailTurn& turn);

}  // namespace Korrund
