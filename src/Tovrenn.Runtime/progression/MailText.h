#pragma once

#include <string>

namespace Korrund {

struct Mail;

struct MailText {
    std::string title, message;
};

// The mail's text in the player's language, with a line for each resource in it. Empty if the body can't be parsed.
MailText FormatMail(const Mail& mail);
std::string FormatTextMail(const Mail& mail);  // for mails of the type "BasicText"

}  // namespace Korrund
