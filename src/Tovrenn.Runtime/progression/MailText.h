#pragma once

#include <string>

namespace Korrund {

struct Mail;

struct MailText {
    std::string title, message;
};

// What a mail says in the player's language, with a line for each resource that it brings. Of a body that can't be
// read, nothing is said.
MailText FormatMail(const Mail& mail);
std::string FormatTextMail(const Mail& mail);  // of the type "BasicText"

}  // namespace Korrund
