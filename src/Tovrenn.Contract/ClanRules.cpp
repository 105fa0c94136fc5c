/*
 * Decides what a clan member may do and which texts are acceptable, without changing any record.
 * ClanFormError measures a name and a description, then passes them to IsValidMessage, which
 * cleans a text before judging it. The role checks build on IsAtLeast and Outranks, and MayBan and
 * RanksToGive start from MayKick, so a change there reaches them too. The waiting times add a
 * duration from the static data to a timestamp of a record; comparing the result with the clock is
 * left to the caller.
 */
#include "Tovrenn.Contract/ClanRules.h"

#include <algorithm>
#include <cctype>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Letters.h"

namespace Korrund {
namespace {

// The length of the tag at the start of the text; 0 when there is none.
std::size_t TagLength(std::string_view text) {
    if (!text.starts_with('<')) return 0;
    const std::string_view word = text.substr(0, text.find_first_of(" \t\n\v\f\r"));
    // Bytes from 0x80 count as letters, so names in UTF-8 work. The parameter is unsigned because
    // isalnum is undefined for negative values.
    const auto isLetter = [](unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; };
    const auto afterName = std::find_if_not(word.begin() + 1, word.end(), isLetter);
    // A slash counts only right after the "<", and "=" only after a name, so "<b>" and "<3" stay
    // as text.
    const bool isTag = afterName != word.end() && *afterName == (afterName == word.begin() + 1 ? '/' : '=');
    return isTag ? word.rfind('>') + 1 : 0;  // npos + 1 is 0
}

// Lower enum values are higher ranks, so this relies on the order of EClanMemberType. Pending and
// banned members fail whatever their type.
bool IsAtLeast(const ClanMemberData& member, EClanMemberType role) {
    return member.State() == EClanMemberState::Valid && member.Type() <= role;
}

Time CooledDown(const TimestampData& since, float GInitialTransaction::*seconds) {
    return Time::FromSeconds(since.epoch_time + StaticDataManager::GetInitialTransaction()->*seconds);
}

}  // namespace

int Utf16Length(std::string_view text) {
    return static_cast<int>(Corvane::Utf16Length(text));
}

std::string CleanText(std::string_view text) {
    std::u32string letters = LettersOf(text);
    // Must come before the trimming: in "Bob \x01" the blank only becomes the last letter once the
    // control character is gone.
    std::erase_if(letters, [](char32_t letter) { return IsControl(letter) || letter == U'\uFFFD'; });
    while (!letters.empty() && IsBlank(letters.back())) letters.pop_back();
    letters.erase(letters.begin(), std::ranges::find_if_not(letters, IsBlank));
    return TextOfLetters(letters);
}

std::string FilterTags(std::string_view text) {
    std::string rest;
    while (!text.empty()) {
        const std::size_t tag = TagLength(text);
        if (tag == 0) rest += text.front();
        // Advances by at least one byte, so the loop ends even when no tag is found.
        text.remove_prefix(std::max<std::size_t>(tag, 1));
    }
    return rest;
}

bool IsValidMessage(std::string_view message, bool allowEmpty, const Blacklist& isInBlackList) {
    const std::string cleaned = CleanText(message);
    const std::u32string letters = LettersOf(cleaned);
    const auto isSeen = [](char32_t letter) { return !IsBlank(letter) && !IsInvisible(letter); };
    const auto deceives = [](char32_t letter) { return IsInvisible(letter) && !IsJoiner(letter); };
    // Invisible joiners don't cause a rejection, but they don't count towards the three visible
    // letters either.
    if (!allowEmpty && (std::ranges::count_if(letters, isSeen) < 3 || std::ranges::any_of(letters, deceives)))
        return false;
    return !isInBlackList(cleaned);
}

// The order of the checks decides which error is reported. The name "a  b" has 4 units and passes
// the length check, but only two visible letters, so it gives ERROR_NAME_FORBIDDEN.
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
        // Keeps the order of the leagues: 0, 300, 300, 600 becomes 0, 300, 600. Negative values
        // are left out.
        if (medals >= 0 && std::ranges::count(thresholds, medals) == 0) thresholds.push_back(medals);
    }
    return thresholds;
}

bool CanLeaveClan(const std::vector<ClanMemberData>& members, std::string_view playerId) {
    const auto me = std::ranges::find(members, playerId, &ClanMemberData::id);
    if (me == members.end() || me->Type() > EClanMemberType::Admin) return true;
    const auto leads = [](const ClanMemberData& member) { return IsAtLeast(member, EClanMemberType::Admin); };
    // Applicants and banned members don't count as company. An owner with two normal members can't
    // leave (3 valid, 1 leader); once one of them is an admin, he can.
    return std::ranges::count(members, EClanMemberState::Valid, &ClanMemberData::State) <= 1 ||
           std::ranges::count_if(members, leads) >= 2;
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

// Equal ranks don't outrank each other, so an admin can't remove an admin. The exception for
// owners lets one remove another owner, but MayBan asks for Outranks again and refuses that.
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
        // Past MayKick, an actor who isn't an owner is an admin, and he can give only Master and
        // Normal. For a Master as target, an owner gets Owner and Admin to promote and Normal to
        // demote; an admin gets just Normal.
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
    // Comparing pointers is enough, as both point into clan.members. When the author is no longer
    // in the list, Master is the lowest role that may edit.
    const bool isOverAuthor =
        author ? author == player || Outranks(*player, *author) : IsAtLeast(*player, EClanMemberType::Master);
    // The last editor's rank protects his change: after an admin has edited a normal member's
    // message, its author can't alter it any more.
    return isOverAuthor && (!editor || editor == player || Outranks(*player, *editor));
}

Time JoinAllowedAt(const UserProperties& past) {
    return CooledDown(past.clanjoin, &GInitialTransaction::clanJoinCooldown);
}

Time CreateAllowedAt(const UserProperties& past) {
    return CooledDown(past.clancreate, &GInitialTransaction::clanCreateCooldown);
}

Time EditAllowedAt(const ClanProfilData& clan) {
    return CooledDown(clan.lastedit, &GInitialTransaction::clanEditCooldown);
}

Time ChestUnlockedAt(const ClanMemberData& member) {
    return Time::FromSeconds(member.created.epoch_time + StaticDataManager::GetClanChestLockDuration());
}

}  // namespace Korrund
