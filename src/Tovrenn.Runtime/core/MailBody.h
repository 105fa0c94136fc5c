#pragma once

#include "Tovrenn.Runtime/core/IMailManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

// Parses a mail's "body". Returns an empty record when there is none or it can't be read; the latter is reported.
template <class Body>
Body BodyOf(const Mail& mail) {
    const Value* member = mail.members.Find("body");
    const auto* json = member ? std::get_if<std::string>(member) : nullptr;
    try {
        return json ? FromJson<Body>(*json) : Body();
    } catch (const Error& error) {
        DebugLogger::LogException(Error("The body of a mail can't be read: " + std::string(error.what())));
        return {};
    }
}

}  // namespace Korrund
