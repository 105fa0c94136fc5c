#include "clientdll/population/LookUp.h"

#include <algorithm>
#include <limits>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Letters.h"
#include "base/Text.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/match/RunningMatches.h"
#include "clientdll/population/Clan.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

RECORD(PublicPlayer)

namespace {

const GCard* AsHero(const CardData& card) {
    const auto* data = StaticDataManager::GetEntityComponent<GCard>(card.entity);
    return data && IsHero(*data) ? data : nullptr;
}

PublicCard PublicHero(const PlayerDoc& document, const CardData& card) {
    PublicCard shown{card.entity};
    if (const GCard* hero = AsHero(card); hero && document.mastery)
        for (const HeroMasteryData& mastery : document.mastery->heroes)
            if (mastery.id == hero->matchObj) shown.level = mastery.lvl;
    return shown;
}

void AddClanOf(World& world, const Player& player, PublicPlayer& shown) {
    const Belonging belonging = BelongingOf(world, player.document.dbid);
    if (!belonging.IsValid()) return;
    shown.clan = ProfileOf(world, *belonging.clan);
    shown.clanmember = MemberDataOf(world, player, *belonging.membership);
}

// What players can tell apart: no letter case, no invisible letters, and one kind of blank between words.
std::string AsRead(const std::string& name) {
    std::u32string read;
    bool isAfterBlank = false;
    for (const char32_t letter : LettersOf(name)) {
        if (IsInvisible(letter)) continue;
        if (!IsBlank(letter)) {
            if (isAfterBlank && !read.empty()) read += U' ';
            read += letter;
        }
        isAfterBlank = IsBlank(letter);
    }
    return Capitals(TextOfLetters(read));
}

}  // namespace

std::array<PublicCard, 9> ActiveDeckOf(const Player& player) {
    const PlayerDoc& document = player.document;
    std::array<PublicCard, 9> cards{};
    const auto deck = std::ranges::find(document.decks, document.deck, &DeckData::slot);
    if (deck == document.decks.end()) return cards;
    for (std::size_t i = 0; i < cards.size(); i++) {
        const auto card = std::ranges::find(document.cards, *deck.*DeckData::Positions[i], &CardData::slot);
        if (card == document.cards.end()) continue;
        cards[i] =
            i == 0 ? PublicHero(document, *card) : PublicCard{card->entity, static_cast<std::int32_t>(card->level)};
    }
    cards[0].skin = deck->skin1;
    return cards;
}

ClanMemberData MemberDataOf(World& world, const Player& player, const Membership& membership) {
    const PlayerDoc& document = player.document;
    const ProfilData profile = document.profile.value_or(ProfilData());
    const Presence presence = PresenceOf(world, document.dbid);
    ClanMemberData member;
    member.violent = player.violent;
    member.id = document.dbid;
    member.name = document.name;
    member.state = EnumName(membership.state);
    member.type = EnumName(membership.role);
    member.online = presence.isOnline;
    member.level = document.level;
    member.medals = document.medals;
    member.avatar = profile.avatar;
    member.web3avatar = profile.web3avatar;
    member.country = profile.country;
    member.created = membership.joined;
    member.lastonline = {presence.since.Seconds()};
    return member;
}

std::optional<PublicPlayer> LookUpPlayer(World& world, const std::string& dbid) {
    const Player* player = world.players.Peek(dbid);
    if (!player) return std::nullopt;
    const PlayerDoc& document = player->document;
    const ProfilData profile = document.profile.value_or(ProfilData());
    const Presence presence = PresenceOf(world, dbid);
    PublicPlayer shown;
    shown.id = dbid;
    shown.name = document.name;
    shown.violent = player->violent;
    shown.level = document.level;
    shown.medals = document.medals;
    shown.maxmedals = document.maxmedals;
    shown.leagueid = document.leagueid;
    shown.maxleagueid = document.maxleagueid;
    shown.avatar = profile.avatar;
    shown.web3avatar = profile.web3avatar;
    shown.country = profile.country;
    shown.cards = ActiveDeckOf(*player);
    for (const CardData& card : document.cards)
        if (AsHero(card)) shown.heroes.push_back(PublicHero(document, card));
    if (const Statistics* statistics = world.All<Statistics>().Peek(dbid)) shown.stats = *statistics;
    shown.online = presence.isOnline;
    shown.lastonline = {presence.since.Seconds()};
    AddClanOf(world, *player, shown);
    return shown;
}

ClanProfilData ProfileOf(World& world, const Clan& clan) {
    ClanProfilData profile = clan.profile;
    profile.level = profile.GetLevel();
    profile.maxmembers = profile.GetMaxMembers();
    profile.members = profile.medals = 0;
    for (const Membership& membership : clan.members) {
        const Player* player = world.players.Peek(membership.id);
        if (!player || membership.state != EClanMemberState::Valid) continue;
        profile.members++;
        profile.medals += std::min(player->document.medals, std::numeric_limits<std::int32_t>::max() - profile.medals);
    }
    return profile;
}

std::optional<ClanData> LookUpClan(World& world, const std::string& id,
                                   const std::function<bool(const Membership&)>& showsApplicant) {
    const Clan* clan = world.All<Clan>().Peek(id);
    if (!clan) return std::nullopt;
    ClanData shown;
    shown.clan = ProfileOf(world, *clan);
    std::map<std::string, MatchData> matches = RunningMatches(world);
    for (const Membership& membership : clan->members) {
        const Player* player = world.players.Peek(membership.id);
        if (!player || (membership.state != EClanMemberState::Valid && !(showsApplicant && showsApplicant(membership))))
            continue;
        ClanMemberData& member = shown.members.emplace_back(MemberDataOf(world, *player, membership));
        member.match = matches[member.id];
    }
    return shown;
}

std::optional<std::string> ClanCalled(World& world, const std::string& name) {
    const std::string wanted = AsRead(name);
    for (const std::string& id : world.All<Clan>().Keys())
        if (AsRead(world.All<Clan>().Peek(id)->profile.name) == wanted) return id;
    return std::nullopt;
}

}  // namespace Korrund
