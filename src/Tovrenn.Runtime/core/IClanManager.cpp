/*
 * Passes one blacklist lookup, a request to the library, to the three-argument overloads that do
 * the checking.
 */
#include "Tovrenn.Runtime/core/IClanManager.h"

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/Send.h"

namespace Korrund {
namespace {

bool AskTheBlacklist(const std::string& text) {
    return Ask(Requests::IsInBlackList, text);
}

}  // namespace

bool IsValidMessage(std::string_view message, bool allowEmpty) {
    // The third argument selects the other overload; without it, this function would call itself
    // endlessly.
    return IsValidMessage(message, allowEmpty, AskTheBlacklist);
}

std::string ClanFormError(std::string_view name, std::string_view description) {
    return ClanFormError(name, description, AskTheBlacklist);
}

}  // namespace Korrund
