/*
 * Declares the access to the player's mails, whose indexes are valid only until the list changes.
 */
#pragma once

#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/IMailManager.h"

namespace Korrund {

class LobbyMails : public IMailManager {
public:
    LobbyMails();

    Subscription ListenMailsChanges(std::function<void()> callback) override;
    bool MailExist(const std::string& mailType) override;
    std::vector<Mail> GetMails() override;
    // An empty tokenId accepts any token. The result is the index that DeleteMail expects.
    std::optional<int> FindMail(const std::string& mailType, const std::string& tokenId) override;
    void DeleteMail(int index, Done callback, std::optional<bool> mint) override;
    void DeleteMailWithType(const std::string& mailType, Done callback) override;

private:
    Signal<> onMailsChanged_;
    // Its callback uses onMailsChanged_, which is therefore declared before it.
    Subscription listener_;
    Sender sender_;
};

}  // namespace Korrund
