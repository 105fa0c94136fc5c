#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"

#include <algorithm>
#include <cctype>
#include <optional>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// The length of the tag that the text starts with; 0 when it starts with none.
std::size_t TagLength(std::string_view text) {
    if (!text.starts_with('<')) return 0;
    const std::string_view word = text.substr(0, text.find_first_of(" \t\n\v\f\r"));
    const auto isLetter = [](unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; };
    const auto afterName = std::find_if_not(word.begin() + 1, word.end(), isLetter);
    const bool isTag = afterName != word.end() && *afterName == (afterName == word.begin() + 1 ? '/' : '=');
    return isTag ? word.rfind('>') + 1 : 0;  // npos + 1 is 0
}

std::optional<std::string> NoticeText(const SystemMessage& notice, const std::string& author) {
    const auto say = [](const char* what, const auto&... values) {
        return Corvane::Format(Corvane::Localisation::GetLocaleText("gui", std::string("clan_notification_") + what),
                               values...);
    };
    const std::string& actor = notice.actorName;
    const auto role = [&] { return Corvane::Localisation::GetLocaleEnum(notice.MemberType()); };
    switch (notice.Type()) {
        using enum EClanNotice;
        case member_created_clan:
            return say("create", author);
        case member_leaved_clan:
            return say("leave", author);
        case member_joined_clan:
            return say("join", author);
        case member_edit_clan:
            return say("edit", author);
        case member_accepted_clan:
            return say("accept", actor, author);
        case member_kicked_clan:
            return say("kick", actor, author);
        case member_banned_clan:
            return say("ban", actor, author);
        case clan_supply_drop:
            return say("supply", notice.xp - notice.oldxp);
        case clan_lvl_up:
            return say("level", notice.lvl + 1);
        case member_promote_clan:
            return notice.actor.empty() ? say("promote_system", author, role()) : say("promote", actor, author, role());
        case member_demote_clan:
            return say("demote", actor, author, role());
        case none:
        case member_duel_clan:
            break;
    }
    return std::nullopt;
}

}  // namespace

std::string FilterTags(std::string_view text) {
    std::string rest;
    while (!text.empty()) {
        const std::size_t tag = TagLength(text);
        if (tag == 0) rest += text.front();
        text.remove_prefix(std::max<std::size_t>(tag, 1));
    }
    return rest;
}

std::string FormatMessage(const ClanMessage& message) {
    if (message.Type() == EClanMessageType::System && message.systemMessage)
        if (auto text = NoticeText(*message.systemMessage, message.author ? message.author->Name() : "")) return *text;
    if (message.author && message.author->violent) return std::string(StaticDataManager::VIOLENT_CONTENT);
    return FilterTags(message.text);
}

}  // namespace Korrund
