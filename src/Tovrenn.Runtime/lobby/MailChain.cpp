/*
 * Shows the first mail of the mailbox and carries out what its closing asks for. Present wraps the
 * mail in a MailTurn and hands it to PresentMail; the turn's functions return callbacks that check
 * the mailbox again, send the request and finally call done, which returns control to the walk.
 * hadTurn_ keeps the same mail from coming up twice until the mailbox changes. A reward that
 * arrives at a bad moment waits in owedReveal_ for the next Present.
 */
#include "Tovrenn.Runtime/lobby/MailChain.h"

#include <algorithm>

#include "Tovrenn.Runtime/core/ISession.h"

namespace Korrund {

MailChain::MailChain(const ScreenContext& context, PopupSlot& slot)
    : context_(context),
      slot_(slot),
      changes_(context.Session().mailManager()->ListenMailsChanges([this] { hadTurn_ = false; })) {}

bool MailChain::HasMail() const {
    return owedReveal_ || (!hadTurn_ && !context_.Session().mailManager()->GetMails().empty());
}

// Call it only after HasMail() returned true, since front() needs a mail. An owed reveal goes
// first and is emptied before it runs, so it is shown once.
void MailChain::Present(Done done) {
    if (owedReveal_) return std::exchange(owedReveal_, {})(std::move(done));
    hadTurn_ = true;
    PresentMail({*this, context_.Session().mailManager()->GetMails().front(), std::move(done)});
}

// While the servers were answering, the player may have started to search for a match.
void MailChain::Reveal(const RewardResult& reward, const KnownCards& known, Done done) {
    const auto reveal = [this, reward, known](Done closed) {
        ShowRewardSequence(slot_, context_, reward, known, true, std::move(closed));
    };
    if (isLobbyFree()) return reveal(std::move(done));
    // HasMail() is now true because of the owed reveal, so the walk can go on and come back for
    // it.
    owedReveal_ = reveal;
    done();
}

MailTurn::MailTurn(MailChain& chain, Mail mail, Done done)
    : mail(std::move(mail)),
      context(chain.context_),
      slot(chain.slot_),
      chain_(chain.weak_from_this()),
      done_(std::move(done)) {}

// Mails are deleted by index. Another device may have deleted this mail since it was read.
MailTurn::Done MailTurn::IfStillFirst(Done action) const {
    // Captures a copy of the turn, because the one made in Present is a temporary and the popup
    // may close long after. If the mail is no longer the first, the action is skipped but the walk
    // still continues.
    return [*this, action = std::move(action)] {
        if (chain_.expired()) return;
        const std::vector<Mail> mails = context.Session().mailManager()->GetMails();
        !mails.empty() && std::ranges::equal(mails.front().members, mail.members) ? action() : done_();
    };
}

MailTurn::Done MailTurn::Delete(std::optional<bool> mint) const {
    return IfStillFirst([*this, mint] {
        context.Session().mailManager()->DeleteMail(
            0, [done = done_](bool) { done(); }, mint);
    });
}

MailTurn::Done MailTurn::DeleteAndShowProfile() const {
    return IfStillFirst([*this] {
        context.Session().mailManager()->DeleteMail(0, [*this](bool) {
            if (const auto chain = chain_.lock()) chain->showProfile(done_);
        });
    });
}

MailTurn::Done MailTurn::OpenReward() const {
    return IfStillFirst([*this] {
        // The known cards are recorded here, before the request is sent.
        const auto reveal = [*this, known = KnownCards::Before(context)](const std::optional<RewardResult>& result) {
            const auto chain = chain_.lock();
            result&& chain ? chain->Reveal(*result, known, done_) : done_();
        };
        context.Session().rewardManager()->OpenMailReward(reveal);
    });
}

MailTurn::Done MailTurn::OpenChest(std::string chestAssetId) const {
    return IfStillFirst([*this, chestAssetId] {
        const auto request = [&rewards = *context.Session().rewardManager()](auto granted) {
            rewards.OpenMailReward(granted);
        };
        ShowChestGrant(slot, context, chestAssetId, request, done_);
    });
}

}  // namespace Korrund
