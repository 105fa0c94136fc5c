#pragma once

#include <string_view>

#include "Tovrenn.Runtime/account/AccountManager.h"

namespace Korrund {

// A service that an account can be tied to, and the account server's operations for it.
struct IdentityService {
    using Text = AccountManager::Text;
    std::string_view name;
    std::string PlayerProfil::*id;  // empty while it isn't tied
    void (*link)(Text idToken, Text socialToken, AccountManager::Answered, AccountManager::Failed);
    void (*unlink)(Text idToken, AccountManager::Answered, AccountManager::Failed);
};

inline constexpr IdentityService IdentityServices[] = {
    {"google", &PlayerProfil::gpgsId, AccountManager::LinkAccountWithGPGS, AccountManager::UnlinkAccountFromGPGS},
    {"gpgs", &PlayerProfil::gpgsv2Id, AccountManager::LinkAccountWithGPGSV2, AccountManager::UnlinkAccountFromGPGSV2},
    {"facebook", &PlayerProfil::facebookId, AccountManager::LinkAccountWithFacebook,
     AccountManager::UnlinkAccountFromFacebook}};

constexpr const IdentityService* FindIdentityService(std::string_view name) {  // null when there is none
    for (const IdentityService& service : IdentityServices)
        if (service.name == name) return &service;
    return nullptr;
}

}  // namespace Korrund
