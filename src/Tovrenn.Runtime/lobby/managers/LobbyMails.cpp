/*
 * Reads the player's mails from the native library's JSON and deletes them by their position in
 * that list. Nothing is cached: GetMails parses the current data at every call, and FindMail,
 * MailExist and DeleteMailWithType all build on it. Listeners only learn that something changed
 * and have to read the mails again.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyMails.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "base/Json.h"

namespace Korrund {
namespace {

constexpr const char* mailsPath = "/game/player/mails";

}  // namespace

LobbyMails::LobbyMails() : listener_(DllUtil::AddListenerToData(mailsPath, [this](auto...) { onMailsChanged_(); })) {}

Subscription LobbyMails::ListenMailsChanges(std::function<void()> callback) {
    return onMailsChanged_.Connect(std::move(callback));
}

std::vector<Mail> LobbyMails::GetMails() {
    // Before the library is initialized, the player simply has no mails.
    const std::string json = DllUtil::IsInitialized() ? DllUtil::JsonDocGet(mailsPath) : "";
    std::vector<Mail> mails;
    if (json.empty()) return mails;
    // An invalid entry stays as an empty mail, because mails are deleted by their index.
    for (const RawJson& mail : FromJson<std::vector<RawJson>>(json))
        mails.push_back({mail.text.starts_with('{') ? ParamsFromJson(mail.text) : Params()});
    return mails;
}

std::optional<int> LobbyMails::FindMail(const std::string& mailType, const std::string& tokenId) {
    const std::vector<Mail> mails = GetMails();
    const auto found = std::ranges::find_if(mails, [&](const Mail& mail) {
        // An empty token matches every mail of the type, and the first match wins.
        return mail.Type() == mailType && (tokenId.empty() || mail.TokenId() == tokenId);
    });
    // An empty type finds nothing, not even one of the empty mails that stand for invalid entries.
    if (mailType.empty() || found == mails.end()) return std::nullopt;
    return static_cast<int>(found - mails.begin());
}

bool LobbyMails::MailExist(const std::string& mailType) {
    return FindMail(mailType, {}).has_value();
}

void LobbyMails::DeleteMail(int index, Done callback, std::optional<bool> mint) {
    sender_.Try(Requests::DeleteMail, {mint, index}, std::move(callback));
}

void LobbyMails::DeleteMailWithType(const std::string& mailType, Done callback) {
    // The index is looked up right before sending, since it's a position: once mail 0 is gone,
    // mail 1 becomes mail 0. Without a mail of this type, nothing is sent and the callback isn't
    // called.
    if (const std::optional<int> index = FindMail(mailType, {})) DeleteMail(*index, std::move(callback), {});
}

}  // namespace Korrund
