#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

// What may be done in a clan. The screens ask before they offer something, and the servers ask again.

namespace Korrund {

// --- texts. Lengths count UTF-16 code units

inline constexpr int ShortestClanName = 4, LongestClanName = 16, LongestClanDescription = 256, LongestChatText = 256;

int Utf16Length(std::string_view text);

// What a player wrote, without white space at its ends and without control characters.
std::string CleanText(std::string_view text);

// Without tags that have a value, and without closing ones: "<color=red>", "</b>". A tag reaches to the last ">" before
// white space.
std::string FilterTags(std::string_view text);

using Blacklist = std::function<bool(const std::string& text)>;

// Once cleaned it isn't on the blacklist and, unless it may be empty, has three characters that can be seen.
bool IsValidMessage(std::string_view message, bool allowEmpty, const Blacklist& isInBlackList);

// The identifier of the first thing that is wrong, "ERROR_NAME_SHORT"; empty when nothing is.
std::string ClanFormError(std::string_view name, std::string_view description, const Blacklist& isInBlackList);

// What a clan can ask of its members: the medals at which the leagues begin, each once.
std::vector<int> MedalThresholds();

// --- roles

// Whether he may delete his account: not as the only owner or admin of a clan that has other members.
bool CanLeaveClan(const std::vector<ClanMemberData>& members, std::string_view playerId);

bool Outranks(const ClanMemberData& one, const ClanMemberData& other);
bool MayReviewApplicants(const ClanMemberData& actor);
bool MayEditClan(const ClanMemberData& actor);
bool MayKick(const ClanMemberData& actor, const ClanMemberData& target);
bool MayBan(const ClanMemberData& actor, const ClanMemberData& target);

// The roles that he may give the other, highest first.
struct RankChoices {
    std::vector<EClanMemberType> promote, demote;
};
RankChoices RanksToGive(const ClanMemberData& actor, const ClanMemberData& target);

// Deleting is editing to the empty text. Notices and requests for matches are nobody's to edit.
bool MayEditMessage(const ClanData& clan, std::string_view playerId, const ClanMessage& message);

// --- when waiting ends

Corvane::Time JoinAllowedAt(const UserProperties& past);
Corvane::Time CreateAllowedAt(const UserProperties& past);
Corvane::Time EditAllowedAt(const ClanProfilData& clan);
Corvane::Time ChestUnlockedAt(const ClanMemberData& member);  // from then on his skulls count

}  // namespace Korrund
