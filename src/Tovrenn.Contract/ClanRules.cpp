#include "Tovrenn.Contract/ClanRules.h"

#include <algorithm>
#include <cctype>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

struct WrittenCharacter {
    char32_t code = 0;
    std::string_view bytes;
};

// Bytes that belong to no character of UTF-8 are left out.
std::vector<WrittenCharacter> CharactersOf(std::string_view text) {
    std::vector<WrittenCharacter> characters;
    for (std::size_t at = 0; at < text.size();) {
        const auto lead = static_cast<unsigned char>(text[at]);
        const std::size_t size = lead < 0x80 ? 1 : lead < 0xc0 ? 0 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        char32_t code = size > 1 ? lead & (0x7fu >> size) : lead;
        std::size_t read = 1;
        for (; read < size && at + read < text.size() && (text[at + read] & 0xc0) == 0x80; read++)
            code = code << 6 | (static_cast<unsigned char>(text[at + read]) & 0x3fu);
        if (read == size) characters.push_back({code, text.substr(at, size)});
        at += read;
    }
    return characters;
}

bool IsBlank(const WrittenCharacter& character) {
    constexpr std::u32string_view blanks = U" \t\n\v\f\r\x85\xa0\x1680\x2028\x2029\x202f\x205f\x3000";
    return blanks.find(character.code) != blanks.npos || (character.code >= 0x2000 && character.code <= 0x200a);
}

// The length of the tag that the text starts with; 0 when it starts with none.
std::size_t TagLength(std::string_view text) {
    if (!text.starts_with('<')) return 0;
    const std::string_view word = text.substr(0, text.find_first_of(" \t\n\v\f\r"));
    const auto isLetter = [](unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; };
    const auto afterName = std::find_if_not(word.begin() + 1, word.end(), isLetter);
    const bool isTag = afterName != word.end() && *afterName == (afterName == word.begin() + 1 ? '/' : '=');
    return isTag ? word.rfind('>') + 1 : 0;  // npos + 1 is 0
}

bool IsAtLeast(const ClanMemberData& member, EClanMemberType role) {
    return member.State() == EClanMemberState::Valid && member.Type() <= role;
}

Corvane::Time CooledDown(const TimestampData& since, float GInitialTransaction::*seconds) {
    return Corvane::Time::FromSeconds(since.epoch_time + StaticDataManager::GetInitialTransaction()->*seconds);
}

}  // namespace

int Utf16Length(std::string_view text) {
    int units = 0;
    for (const WrittenCharacter& character : CharactersOf(text)) units += character.code > 0xffff ? 2 : 1;
    return units;
}

std::string CleanText(std::string_view text) {
    std::vector<WrittenCharacter> characters = CharactersOf(text);
    while (!characters.empty() && IsBlank(characters.back())) characters.pop_back();
    characters.erase(characters.begin(), std::ranges::find_if_not(characters, IsBlank));
    std::string cleaned;
    for (const auto& [code, bytes] : characters)
        if (code >= 0x20 && (code < 0x7f || code > 0x9f)) cleaned += bytes;
    return cleaned;
}

std::string FilterTags(std::string_view text) {
    std::string rest;
    while (!text.empty()) {
        const std::size_t tag = TagLength(text);
        if (tag == 0) rest += text.front();
        text.remove_prefix(std::max<std::size_t>(tag, 1));
    }
    return rest;
}

bool IsValidMessage(std::string_view message, bool allowEmpty, const Blacklist& isInBlackList) {
    const std::string cleaned = CleanText(message);
    if (!allowEmpty && std::ranges::count_if(CharactersOf(cleaned), std::not_fn(IsBlank)) < 3) return false;
    return !isInBlackList(cleaned);
}

std::string ClanFormError(std::string_view name, std::string_view description, const Blacklist& isInBlackList) {
    if (name.empty()) return "ERROR_NAME_EMPTY";
    if (Utf16Length(name) < ShortestClanName) return "ERROR_NAME_SHORT";
    if (Utf16Length(name) > LongestClanName) return "ERROR_NAME_LONG";
    if (Utf16Length(description) > LongestClanDescription) return "ERROR_DESC_LONG";
    if (!IsValidMessage(name, false, isInBlackList)) return "ERROR_NAME_FORBIDDEN";
    if (!description.empty() && !IsValidMessage(description, true, isInBlackList)) return "ERROR_DESC_FORBIDDEN";
    return {};
}

std::vector<int> MedalThresholds() {
    std::vector<int> thresholds;
    for (const EntityId league : StaticDataManager::Leagues()) {
        const int medals = StaticDataManager::GetMedalForLeague(league);
        if (medals >= 0 && std::ranges::count(thresholds, medals) == 0) thresholds.push_back(medals);
    }
    return thresholds;
}

bool Outranks(const ClanMemberData& one, const ClanMemberData& other) {
    return one.Type() < other.Type();
}

bool MayReviewApplicants(const ClanMemberData& actor) {
    return IsAtLeast(actor, EClanMemberType::Master);
}

bool MayEditClan(const ClanMemberData& actor) {
    return IsAtLeast(actor, EClanMemberType::Owner);
}

bool MayKick(const ClanMemberData& actor, const ClanMemberData& target) {
    return target.State() == EClanMemberState::Valid && IsAtLeast(actor, EClanMemberType::Admin) &&
           (Outranks(actor, target) || actor.Type() == EClanMemberType::Owner);
}

bool MayBan(const ClanMemberData& actor, const ClanMemberData& target) {
    return MayKick(actor, target) && actor.Type() == EClanMemberType::Owner && Outranks(actor, target);
}

RankChoices RanksToGive(const ClanMemberData& actor, const ClanMemberData& target) {
    using enum EClanMemberType;
    RankChoices choices;
    if (!MayKick(actor, target)) return choices;
    for (const EClanMemberType role : {Owner, Admin, Master, Normal}) {
        if (role == target.Type() || (actor.Type() != Owner && role < Master)) continue;
        (role < target.Type() ? choices.promote : choices.demote).push_back(role);
    }
    return choices;
}

bool MayEditMessage(const ClanData& clan, std::string_view playerId, const ClanMessage& message) {
    const ClanMemberData* player = clan.GetMemberData(playerId);
    if (!player || !IsAtLeast(*player, EClanMemberType::None) || message.text.empty()) return false;
    if (message.Type() == EClanMessageType::System || message.Type() == EClanMessageType::Encoded) return false;
    const ClanMemberData *author = clan.GetMemberData(message.member), *editor = clan.GetMemberData(message.editor);
    const bool isOverAuthor =
        author ? author == player || Outranks(*player, *author) : IsAtLeast(*player, EClanMemberType::Master);
    return isOverAuthor && (!editor || editor == player || Outranks(*player, *editor));
}

Corvane::Time JoinAllowedAt(const UserProperties& past) {
    return CooledDown(past.clanjoin, &GInitialTransaction::clanJoinCooldown);
}

Corvane::Time CreateAllowedAt(const UserProperties& past) {
    return CooledDown(past.clancreate, &GInitialTransaction::clanCreateCooldown);
}

Corvane::Time EditAllowedAt(const ClanProfilData& clan) {
    return CooledDown(clan.lastedit, &GInitialTransaction::clanEditCooldown);
}

Corvane::Time ChestUnlockedAt(const ClanMemberData& member) {
    return Corvane::Time::FromSeconds(member.created.epoch_time + StaticDataManager::GetClanChestLockDuration());
}

}  // namespace Korrund
