#include "clientdll/clans/SimulatedMembers.h"

#include <algorithm>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/Seasons.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanNumbers.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/clans/Members.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

RECORD(ClanNumbers::Wait)
RECORD(ClanNumbers)

namespace {

constexpr int MostApplicants = 3, PlacesLeftToPersons = 2;
constexpr std::size_t FewMembers = 5;  // smaller clans also grow while no real player is online
// a clan without a visit of a real player stops talking after that many days
constexpr std::int64_t DaysUntilClanSleeps = 3;

const ClanNumbers& Manners() {
    return ServerNumbers<ClanNumbers>();
}

Time AfterWait(World& world, ClanNumbers::Wait wait) {
    return world.Now().AddSeconds(world.Dice().Between(wait.least, wait.most));
}

template <class Body>
bool SendAs(World& world, const std::string& dbid, const Rpc<Body>& request, const std::type_identity_t<Body>& body) {
    return !ActAs(world, dbid, request.name, BodyText(body))->isRefusal;
}

// The clan's simulated members who are online, and neither play nor wait for a match.
std::vector<std::string> IdleMembers(World& world, const std::string& clanId) {
    std::vector<std::string> idle;
    for (const ClanMemberData& member : LookUpClan(world, clanId).value_or(ClanData()).members)
        if (member.online && !member.IsInMatch() && FindInhabitant(world, member.id) &&
            MatchRequestOf(world, member.id).token.empty())
            idle.push_back(member.id);
    return idle;
}

// A simulated member who can write a message; empty when none is online, or the world is quiet.
std::string SomebodyToSpeak(World& world, const std::string& clanId) {
    const std::vector<std::string> idle = IdleMembers(world, clanId);
    return idle.empty() || IsQuiet(world) ? std::string() : world.Dice().OneOf(idle);
}

// True for the line itself, and with any name in place of its "{0}".
bool IsLine(std::string_view text, std::string_view line) {
    const std::size_t name = line.find("{0}");
    if (name == line.npos) return text == line;
    const std::string_view before = line.substr(0, name), after = line.substr(name + 3);
    return text.size() > before.size() + after.size() && text.starts_with(before) && text.ends_with(after);
}

// Returns those lines that nobody in the clan has written since then.
ClanNumbers::Lines UnsaidSince(World& world, const std::string& clanId, Time time, ClanNumbers::Lines lines) {
    for (const ClanMessage& message : MessagesSince(world, clanId, time))
        std::erase_if(lines, [&](const std::string& line) { return IsLine(message.text, line); });
    return lines;
}

// Writes one of the lines, with the name in place of "{0}". Returns false when all were written lately.
bool SayOneOf(World& world, const std::string& speaker, const ClanNumbers::Lines& lines, const std::string& name = {}) {
    constexpr double DaysUntilRepeated = 14;
    const Time since = world.Now().AddSeconds(-DaysUntilRepeated * DaySeconds);
    const ClanNumbers::Lines left = UnsaidSince(world, BelongingOf(world, speaker).ClanId(), since, lines);
    if (left.empty()) return false;
    std::string line = world.Dice().OneOf(left);
    if (const std::size_t place = line.find("{0}"); place != line.npos) line.replace(place, 3, name);
    return SendAs(world, speaker, Requests::AddMsgClan, line);
}

void ReactTo(World& world, const std::string& member, const std::string& messageId) {
    SendAs(world, member, Requests::ReactMsgClan, {world.Dice().OneOf(Manners().reactions), messageId});
}

// --- answers

// Somebody else writes one of these lines about the member.
void SpeakOf(World& world, const std::string& dbid, const ClanNumbers::Lines& lines) {
    const Belonging belonging = BelongingOf(world, dbid);
    const std::string speaker = belonging.IsValid() ? SomebodyToSpeak(world, belonging.ClanId()) : "";
    const Player* player = world.players.Peek(dbid);
    if (!speaker.empty() && speaker != dbid && !player->violent) SayOneOf(world, speaker, lines, player->document.name);
}

void WelcomeMember(World& world, const std::string& newcomer) {
    SpeakOf(world, newcomer, Manners().welcomes);
}
DUE_WORK(WelcomeMember)

void PraiseWinner(World& world, const std::string& winner) {
    SpeakOf(world, winner, Manners().victories);
}
DUE_WORK(PraiseWinner)

void PraiseSoon(World& world, const MatchRecord& match, const MatchResultData& result) {
    constexpr double SharePraised = 0.2;
    if (!IsRanked(match.Type())) return;
    for (std::size_t seat = 0; seat < match.contestants.size(); seat++)
        if (const std::string& dbid = match.contestants[seat].dbid;
            TeamOf(seat) == result.winnerTeamId && match.contestants[seat].IsPerson() &&
            BelongingOf(world, dbid).IsValid() && world.Dice().Happens(SharePraised))
            Schedule(world, "PraiseWinner", dbid, AfterWait(world, Manners().answer));
}
ON_MATCH_SETTLED(PraiseSoon)

const ClanNumbers::Lines& LinesInReplyTo(const std::string& text) {
    const std::string word = LowerCase(text.substr(0, text.find_first_of(" ,.!")));
    if (text.starts_with(R"(#{"type":"deck")")) return Manners().onDecks;
    if (word == "hi" || word == "hello" || word == "hey") return Manners().greetings;
    return text.ends_with('?') ? Manners().answers : Manners().remarks;
}

// Messages that aren't questions mostly get a reaction, and so do others when all answers were given lately.
void AnswerMessage(World& world, const std::string& messageId) {
    const ClanMessage* message = world.All<ClanMessage>().Peek(messageId);
    const Belonging author = message && !message->text.empty() ? BelongingOf(world, message->member) : Belonging();
    const std::string speaker = author.IsValid() ? SomebodyToSpeak(world, author.ClanId()) : "";
    if (speaker.empty()) return;
    const ClanNumbers::Lines& lines = LinesInReplyTo(message->text);
    const bool onlyReacts =
        &lines == &Manners().remarks && !message->text.starts_with("#{") && world.Dice().Happens(0.6);
    if (onlyReacts || !SayOneOf(world, speaker, lines)) ReactTo(world, speaker, messageId);
}
DUE_WORK(AnswerMessage)

// The member of the highest rank decides, and comes online for it.
void DecideOnApplication(World& world, const std::string& applicant) {
    const Belonging belonging = BelongingOf(world, applicant);
    if (!belonging.clan || belonging.IsValid()) return;
    std::vector<ClanMemberData> reviewers = LookUpClan(world, belonging.ClanId())->members;
    std::erase_if(reviewers, std::not_fn(MayReviewApplicants));
    if (!std::ranges::all_of(reviewers, [&](const auto& reviewer) { return FindInhabitant(world, reviewer.id); }))
        return;
    const char* action = IsFull(*belonging.clan) ? ClanActionBody::Kick : ClanActionBody::Accept;
    SendAs(world, std::ranges::min(reviewers, Outranks).id, Requests::ClanAction,
           {belonging.ClanId(), applicant, action});
}
DUE_WORK(DecideOnApplication)

// Members join one after the other while a real player waits in the request.
void AcceptMatchRequest(World& world, const std::string& token) {
    const OpenRequest* request = world.All<OpenRequest>().Peek(token);
    if (!request || request->IsFull() || !HasPerson(world, *request)) return;
    const std::vector<std::string> idle = IdleMembers(world, request->clan);
    Schedule(world, "AcceptMatchRequest", token, world.Now().AddSeconds(2));
    if (idle.empty()) return;
    const std::string member = world.Dice().OneOf(idle);
    if (IsEvent(request->kind.type))
        SendAs(world, member, Requests::AcceptClanEvent, {request->kind.eventGuid, token});
    else
        SendAs(world, member,
               TeamSize(request->kind.type) == 1 ? Requests::AcceptClanDuel : Requests::AcceptClanDuel2v2,
               {token, request->HasRoomIn(1)});
}
DUE_WORK(AcceptMatchRequest)

// --- actions of their own

// Mentions a full chest or a new season, if no more than one member has done so yet. Otherwise says anything, or
// nothing when that line was written lately: so the chat gets quieter before it runs out of lines. Nobody goes on
// alone: whoever wrote last gives the others a quarter of an hour.
void Talk(World& world, const std::string& member) {
    const Clan& clan = *BelongingOf(world, member).clan;
    const ClanProfilData& profile = clan.profile;
    const Time now = world.Now(), season = CurrentSeason(world).start;
    const std::vector<ClanMessage> latest = MessagesSince(world, profile.id, now.AddSeconds(-15 * 60));
    if (!latest.empty() && latest.front().member == member) return;
    const bool isFull = profile.IsChestRunning(now) && profile.GetClanChestLevel() >= profile.GetClanChestMaxLevel();
    const auto isNews = [&](const ClanNumbers::Lines& lines, Time since) {
        return UnsaidSince(world, profile.id, since, lines).size() + 1 >= lines.size();
    };
    if (isFull && isNews(Manners().chestFull, profile.supply->GetStartTime()))
        SayOneOf(world, member, Manners().chestFull);
    else if (now < season.AddSeconds(DaySeconds) && isNews(Manners().seasonBegins, season))
        SayOneOf(world, member, Manners().seasonBegins);
    else
        SayOneOf(world, member, {world.Dice().OneOf(Manners().talk)});
}

// Posts the member's deck, unless the newest messages have it already.
void ShareDeck(World& world, const std::string& member) {
    ClanUserDeck deck;
    for (const PublicCard& card : ActiveDeckOf(*world.players.Peek(member)))
        deck.slots.push_back(static_cast<std::uint32_t>(card.entity));
    const std::string text = ChatTextOf(deck);
    if (std::ranges::count(NewestMessages(world, BelongingOf(world, member).ClanId()), text, &ClanMessage::text))
        Talk(world, member);
    else
        SendAs(world, member, Requests::AddMsgClan, text);
}

// Asks for a match, or often for a partner while an event for two is running.
void Challenge(World& world, const std::string& member, Chance chance) {
    for (const Occurrence& running : RunningEvents(world))
        if (IsEventForTwo(running.event) && chance.Happens(0.5) &&
            SendAs(world, member, Requests::RequestClanEvent, {running.guid}))
            return;

    const GMatchServerSetup& setup = *StaticDataManager::GetSrvSetup();
    const bool isOfTeams = chance.Happens(0.3);
    SendAs(world, member, isOfTeams ? Requests::RequestClanDuel2v2 : Requests::RequestClanDuel,
           {chance.OneOf(Manners().challenges), chance.OneOf(isOfTeams ? setup.duel2v2Maps : setup.duel1v1Maps).Map});
}

// Lets a player without a clan apply who is about as strong as its members.
void AttractApplicant(World& world, const Clan& clan, Chance chance) {
    const ClanProfilData profile = ProfileOf(world, clan);
    const auto entered = static_cast<int>(clan.members.size());
    if (entered - profile.members >= MostApplicants) return DecideSoonOnAll(world, clan);
    if (entered + PlacesLeftToPersons >= profile.maxmembers) return;
    const int medals = std::max(profile.requiredmedals, profile.medals / profile.members * 3 / 4);
    std::vector<std::string> near = world.players.KeysFrom(medals, 100);
    std::erase_if(near,
                  [&](const auto& dbid) { return !FindInhabitant(world, dbid) || BelongingOf(world, dbid).clan; });
    for (int tries = 0; tries < 5 && !near.empty(); tries++)
        if (SendAs(world, chance.OneOf(near), Requests::JoinClan, {profile.id})) return;
}

void DoSomething(World& world, const Clan& clan, bool isWatched) {
    Chance chance = world.Dice();
    const std::string member = SomebodyToSpeak(world, clan.profile.id);
    const std::uint32_t what = chance.Below(10);
    if (what == 0 || (member.empty() && clan.members.size() < FewMembers)) return AttractApplicant(world, clan, chance);
    if (member.empty()) return;
    if (what == 1) return ShareDeck(world, member);
    if (what <= 3 && isWatched) return Challenge(world, member, chance);
    const std::vector<ClanMessage> newest = NewestMessages(world, clan.profile.id);
    if (what <= 5 && !newest.empty() && newest.back().Type() == EClanMessageType::Normal &&
        newest.back().member != member && newest.back().reactions.empty() && !newest.back().text.starts_with("#{"))
        return ReactTo(world, member, newest.back().id);
    Talk(world, member);
}

Time PlanStir(World& world, const std::string& clanId, ClanNumbers::Wait wait) {
    const Time due = AfterWait(world, wait);
    Schedule(world, "StirClan", clanId, due);
    return due;
}

void StirClan(World& world, const std::string& clanId) {
    bool isWatched = false, isAwake = false;
    for (const ClanMemberData& member : LookUpClan(world, clanId).value_or(ClanData()).members) {
        if (FindInhabitant(world, member.id)) continue;
        isWatched |= member.online;
        isAwake |=
            member.online || world.Now().Seconds() < member.lastonline.epoch_time + DaysUntilClanSleeps * DaySeconds;
    }
    if (!isAwake || IsQuiet(world)) return;
    PlanStir(world, clanId, isWatched ? Manners().stir : Manners().stirUnwatched);
    DoSomething(world, *world.All<Clan>().Peek(clanId), isWatched);
}
DUE_WORK(StirClan)

// Called when a real player comes online: his clan becomes active again.
Time WakeClan(World& world, Player& player) {
    const Belonging belonging = BelongingOf(world, player.document.dbid);
    if (!belonging.IsValid() || IsQuiet(world) || FindInhabitant(world, player.document.dbid)) return Never;
    const Time planned = ScheduledFor(world, "StirClan", belonging.ClanId());
    if (planned <= world.Now().AddSeconds(Manners().stir.most)) return Never;
    return PlanStir(world, belonging.ClanId(), Manners().stir);
}
CATCH_UP(WakeClan)

}  // namespace

void WelcomeSoon(World& world, const std::string& newcomer) {
    if (!FindInhabitant(world, newcomer) ||
        ScheduledFor(world, "StirClan", BelongingOf(world, newcomer).ClanId()) != Never)
        Schedule(world, "WelcomeMember", newcomer, AfterWait(world, Manners().answer));
}

void AnswerSoon(World& world, const std::string& author, const std::string& messageId) {
    if (!FindInhabitant(world, author)) Schedule(world, "AnswerMessage", messageId, AfterWait(world, Manners().answer));
}

void DecideSoon(World& world, const std::string& applicant) {
    Schedule(world, "DecideOnApplication", applicant, AfterWait(world, Manners().decide));
}

void DecideSoonOnAll(World& world, const Clan& clan) {
    for (const Membership& member : clan.members)
        if (member.state == EClanMemberState::Pending) DecideSoon(world, member.id);
}

void AcceptSoon(World& world, const std::string& token) {
    Schedule(world, "AcceptMatchRequest", token, AfterWait(world, Manners().accept));
}

}  // namespace Korrund
