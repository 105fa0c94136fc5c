#pragma once

#include <string_view>

#include "Tovrenn.Runtime/account/AccountManager.h"

namespace Korrund {

// A sign-in service whose identities can be linked to an account, with the account server's operations for it.
struct IdentityService {
    using Text = AccountManager::Text;
    std::string_view name;
    std::string PlayerProfil::*id;  // empty while no identity of this service is linked
    void (*link)(Text idToken, Text socialToken, AccountManager::Answered, AccountManager::Failed);
    void (*unlink)(Text idToken, AccountManager::Answered, AccountManager::Failed);
};

inline constexpr IdentityService IdentityServices[] = {
    {"google", &PlayerProfil::gpgsId, AccountManager::LinkAccountWithGPGS, AccountManager::UnlinkAccountFromGPGS},
    {"gpgs", &PlayerProfil::gpgsv2Id, AccountManager::LinkAccountWithGPGSV2, AccountManager::UnlinkAccountFromGPGSV2},
    {"facebook", &PlayerProfil::facebookId, AccountManager::LinkAccountWithFacebook,
     AccountManager::UnlinkAccountFromFacebook}};

constexpr const IdentityService* FindIdentityService(std::string_view name) {  // null for an unknown name
    for (const IdentityService& service : IdentityServices)
        if (service.name == name) return &service;
    return nullptr;
}

}  // namespace Korrund
