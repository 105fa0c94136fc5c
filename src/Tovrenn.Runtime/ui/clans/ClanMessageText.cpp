/*
 * Turns a clan chat message into the text to show. System notices pick an entry of the table "gui"
 * by their kind and fill it with names and numbers. A notice that has no entry continues on the
 * path of ordinary messages, which use the message's own text.
 */
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"

#include <optional>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/ui/LanguageManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::optional<std::string> NoticeText(const SystemMessage& notice, const std::string& author) {
    const auto say = [](const char* what, const auto&... values) {
        return Format(Localisation::GetLocaleText("gui", std::string("clan_notification_") + what), values...);
    };
    const std::string& actor = notice.actorName;
    // A lambda, so the member type is only read and localised for promotions and demotions.
    const auto role = [&] { return Localisation::GetLocaleEnum(notice.MemberType()); };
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
            // The gain and not the total: with oldxp 300 and xp 450 the notice says 150.
            return say("supply", notice.xp - notice.oldxp);
        case clan_lvl_up:
            // Shown one higher than stored: lvl 4 reads as 5.
            return say("level", notice.lvl + 1);
        case member_promote_clan:
            // The two entries number their values differently: "promote_system" gets author and
            // role, "promote" gets actor, author and role.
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

std::string FormatMessage(const ClanMessage& message) {
    if (message.Type() == EClanMessageType::System && message.systemMessage)
        if (auto text = NoticeText(*message.systemMessage, message.author ? message.author->Name() : "")) return *text;
    // Checked after the notices, so a notice from a flagged author still appears and only
    // message.text is replaced.
    if (message.author && message.author->violent) return std::string(StaticDataManager::VIOLENT_CONTENT);
    return LanguageManager::ReplaceAll(FilterTags(message.text));
}

}  // namespace Korrund
