/*
 * Works out what the front end asks of a clan, its members and their messages. Little is stored
 * ready for use: levels and chests are computed on each call from xp and skulls with the tables of
 * StaticDataManager, and states, roles and kinds are parsed from their texts. Lookups by id return
 * pointers into the record's own lists, or null.
 */
#include "Tovrenn.Contract/ClanRecords.h"

#include <algorithm>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"

namespace Korrund {

RECORD(ClanSupplyContributor)
RECORD(ClanSupplyData)
RECORD(ClanProfilData)
RECORD(MatchData)
RECORD(MatchRequestData)
RECORD(ClanMemberData)
RECORD(Reaction)
RECORD(ClanMessage)
RECORD(ClanData)
RECORD(UserProperties)
RECORD(ClanStatusData)
RECORD(ClanCreationData)

namespace {

// An empty name counts as None, but an unknown one throws, so State() and both Type() methods can
// throw too.
template <class Enum>
Enum NamedOrNone(const std::string& name, const char* what) {
    Enum value = Enum::None;
    if (!name.empty() && !ParseEnum(name, value)) throw Error('"' + name + "\" is no " + what);
    return value;
}

// Returns the first match. The pointer dangles once the list reallocates or the element is erased.
template <class Record>
const Record* WithId(const std::vector<Record>& list, std::string_view id) {
    const auto found = std::ranges::find(list, id, &Record::id);
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

// A wallet's avatar takes precedence, and the "#" tells it from an ordinary one.
std::string AvatarOf(const std::string& web3avatar, const std::string& avatar) {
    return web3avatar.empty() ? avatar : "#" + web3avatar;
}

// Callers pass false for the player's own name and clan, so he still sees what he wrote.
std::string Masked(const std::string& text, bool hidden) {
    return hidden ? std::string(StaticDataManager::VIOLENT_CONTENT) : text;
}

// One character for each colour, counted from '0': '9' is 9, ':' is 10 and 'C' is 19. Characters
// outside the palette are clamped to its ends, and any other length gives the default badge.
ClanLogoConfiguration ClanLogoConfiguration::FromString(std::string_view text) {
    if (text.size() != 3) return {};
    // Unsigned, since a negative char would land on the first colour instead of the last.
    const auto place = [](unsigned char letter) { return std::clamp(letter - '0', 0, PaletteSize - 1); };
    return {place(text[0]), place(text[1]), place(text[2])};
}

// The inverse of FromString, provided that the places lie within the palette.
std::string ClanLogoConfiguration::ToString() const {
    const auto letter = [](int place) { return static_cast<char>('0' + place); };
    return {letter(symbolColor), letter(innerColor), letter(frameColor)};
}

// A missing start or one that isn't positive gives a default Time.
Corvane::Time ClanSupplyData::GetStartTime() const {
    return start && start->epoch_time > 0 ? Corvane::Time::FromSeconds(start->epoch_time) : Corvane::Time();
}

// --- the clan

std::string ClanProfilData::Name() const {
    return Masked(name, violent && !isPlayerClan);
}

std::string ClanProfilData::Description() const {
    return Masked(description, violent && !isPlayerClan);
}

int ClanProfilData::GetLevel() const {
    return StaticDataManager::GetClanLevel(xp);
}

int ClanProfilData::GetMaxMembers() const {
    return StaticDataManager::GetClanMaxMembers(xp);
}

// A donation of 5 with contributors of 10 and 20 gives 35; a clan without a supply has 0.
int ClanProfilData::GetTotalSkulls() const {
    if (!supply) return 0;
    int skulls = supply->donation;
    for (const ClanSupplyContributor& contributor : supply->contributors) skulls += contributor.dogtags;
    return skulls;
}

int ClanProfilData::GetClanChestLevel() const {
    return StaticDataManager::GetClanChestLevelForSkulls(GetTotalSkulls(), xp);
}

int ClanProfilData::GetClanChestMaxLevel() const {
    return StaticDataManager::GetClanChestMaxLevel(xp);
}

EntityId ClanProfilData::GetClanChestId() const {
    return StaticDataManager::GetClanChestBaseChestId(GetTotalSkulls(), xp);
}

// At least 1, even if the table asks for 0, so a share always needs a contribution.
int ClanProfilData::GetSkullsForShare() const {
    return std::max(1, StaticDataManager::GetClanChestRequieredMemberMinSkulls(GetLevel()));
}

// Both ends are excluded: the chest isn't running at the very second of its start or its end.
bool ClanProfilData::IsChestRunning(Corvane::Time serverTime) const {
    if (!supply || !supply->start) return false;
    const Corvane::Time start = supply->GetStartTime();
    return start < serverTime && serverTime < start.AddSeconds(StaticDataManager::GetClanChestDuration());
}

// While the chest runs, the current contributors count, otherwise the history. Someone who isn't
// listed has given 0.
int ClanProfilData::GetContribution(std::string_view memberId, Corvane::Time serverTime) const {
    if (!supply) return 0;
    const auto* given = WithId(IsChestRunning(serverTime) ? supply->contributors : supply->history, memberId);
    return given ? given->dogtags : 0;
}

const ClanMemberData* ClanData::GetMemberData(std::string_view memberId) const {
    return WithId(members, memberId);
}

const ClanMessage* ClanData::GetMessage(std::string_view messageId) const {
    return WithId(chats, messageId);
}

// Members in any state but Valid don't count towards the total.
int ClanData::GetTotalMedals() const {
    int medals = 0;
    for (const ClanMemberData& member : members)
        if (member.State() == EClanMemberState::Valid) medals += member.medals;
    return medals;
}

// --- its members and what they write

std::string ClanMemberData::Name() const {
    return Masked(name, violent && !isPlayer);
}

EClanMemberState ClanMemberData::State() const {
    return NamedOrNone<EClanMemberState>(state, "state of a member");
}

EClanMemberType ClanMemberData::Type() const {
    return NamedOrNone<EClanMemberType>(type, "role of a member");
}

// Both 0 and the largest 64-bit number stand for no match, and a server id is needed as well.
bool ClanMemberData::IsInMatch() const {
    return match.instance != 0 && match.instance != ~std::uint64_t() && !match.srvguid.empty();
}

// Built from the raw text instead of Type(), so an unknown role doesn't throw here.
std::string ClanMemberData::RoleLocId() const {
    return type.empty() ? "" : "EClanMemberType_" + type;
}

EClanMessageType ClanMessage::Type() const {
    return NamedOrNone<EClanMessageType>(type, "kind of message");
}

const Reaction* ClanMessage::GetReaction(std::string_view memberId, std::string_view emoteId) const {
    const auto found =
        std::ranges::find_if(reactions, [&](const Reaction& r) { return r.member == memberId && r.id == emoteId; });
    return found == reactions.end() ? nullptr : &*found;
}

// A member may give several different emotes, but each only once: the second call takes it back.
// The pointer from GetReaction lies within `reactions`, so its distance from the start is the
// index to erase.
void ClanMessage::ToggleReaction(const std::string& memberId, const std::string& emoteId) {
    if (const Reaction* given = GetReaction(memberId, emoteId))
        reactions.erase(reactions.begin() + (given - reactions.data()));
    else
        reactions.push_back({memberId, emoteId});
}

}  // namespace Korrund
