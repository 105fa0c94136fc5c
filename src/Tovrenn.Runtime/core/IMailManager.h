#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Signal.h"

namespace Corvane {
class Params;
}

namespace Korrund {

struct Mail;

class IMailManager {
public:
    using Done = std::function<void(bool succeeded)>;

    virtual ~IMailManager() = default;

    [[nodiscard]] virtual Corvane::Subscription ListenMailsChanges(std::function<void()> callback) = 0;
    virtual bool MailExist(const std::string& mailType) = 0;  // by its "type"
    virtual std::vector<Mail> GetMails() = 0;
    virtual void DeleteMail(int index, Done callback, const Corvane::Params& data) = 0;  // `data` goes with the request
    virtual void DeleteMailWithType(const std::string& mailType, Done callback) = 0;
};

}  // namespace Korrund
