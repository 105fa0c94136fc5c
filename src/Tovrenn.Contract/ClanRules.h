#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

// The rules for actions in a clan. Screens check them before they offer an action, and the servers check them again.

namespace Korrund {

// --- texts. Lengths count UTF-16 code units

inline constexpr int ShortestClanName = 4, LongestClanName = 16, LongestClanDescription = 256, LongestChatText = 256;

int Utf16Length(std::string_view text);

// A player's text without control characters, and without white space at its ends.
std::string CleanText(std::string_view text);

// Removes tags with a value and closing tags: "<color=red>", "</b>". A tag reaches to the last ">" before white space.
std::string FilterTags(std::string_view text);

using Blacklist = std::function<bool(const std::string& text)>;

// True when the cleaned text isn't on the blacklist. Unless it may be empty, it is a name: that has at least three
// visible characters, and no invisible ones but joiners.
bool IsValidMessage(std::string_view message, bool allowEmpty, const Blacklist& isInBlackList);

// The error identifier of the first invalid field, such as "ERROR_NAME_SHORT"; empty when the form is valid.
std::string ClanFormError(std::string_view name, std::string_view description, const Blacklist& isInBlackList);

// The choices for the medals that a clan requires: the medals at which the leagues begin, each once.
std::vector<int> MedalThresholds();

// --- roles

// False for the only owner or admin of a clan with other members, who can't delete his account.
bool CanLeaveClan(const std::vector<ClanMemberData>& members, std::string_view playerId);

bool Outranks(const ClanMemberData& one, const ClanMemberData& other);
bool MayReviewApplicants(const ClanMemberData& actor);
bool MayEditClan(const ClanMemberData& actor);
bool MayKick(const ClanMemberData& actor, const ClanMemberData& target);
bool MayBan(const ClanMemberData& actor, const ClanMemberData& target);

// The roles that a member may give another one, highest first.
struct RankChoices {
    std::vector<EClanMemberType> promote, demote;
};
RankChoices RanksToGive(const ClanMemberData& actor, const ClanMemberData& target);

// Deleting a message means editing it to the empty text. Notices and requests for matches can't be edited.
bool MayEditMessage(const ClanData& clan, std::string_view playerId, const ClanMessage& message);

// --- when waiting ends

Time JoinAllowedAt(const UserProperties& past);
Time CreateAllowedAt(const UserProperties& past);
Time EditAllowedAt(const ClanProfilData& clan);
Time ChestUnlockedAt(const ClanMemberData& member);  // the time from which the member's skulls count

}  // namespace Korrund
