#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace Korrund {

struct Mail {
    Params members;  // a list or object in the mail is stored as JSON text

    std::string Type() const { return Text("type"); }
    std::string TokenId() const { return Text("tokenid"); }  // id of the wallet item that the mail is about

private:
    std::string Text(std::string_view name) const {
        const Value* value = members.Find(name);
        const auto* text = value ? std::get_if<std::string>(value) : nullptr;
        return text ? *text : "";
    }
};

class IMailManager {
public:
    using Done = std::function<void(bool succeeded)>;

    virtual ~IMailManager() = default;

    [[nodiscard]] virtual Subscription ListenMailsChanges(std::function<void()> callback) = 0;
    virtual bool MailExist(const std::string& mailType) = 0;  // finds a mail by its "type"
    virtual std::vector<Mail> GetMails() = 0;
    // The mail's index, which changes whenever a mail is deleted.
    virtual std::optional<int> FindMail(const std::string& mailType, const std::string& tokenId = {}) = 0;
    // `mint`: the player's answer, for mails that ask a question.
    virtual void DeleteMail(int index, Done callback, std::optional<bool> mint = {}) = 0;
    virtual void DeleteMailWithType(const std::string& mailType, Done callback) = 0;  // without one, no callback
};

}  // namespace Korrund
