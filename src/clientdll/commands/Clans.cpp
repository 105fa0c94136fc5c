// Commands for clans. A NAME with a blank stands in quotes.

#include "Tovrenn.Contract/requests/Clans.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanChest.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/clans/Members.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

// Body is deduced from the request alone, because type_identity_t keeps the second parameter out
// of the deduction. That lets LetAccept pass a braced list for whichever body its request needs. A
// refusal becomes an Error that carries the servers' JSON, so the command fails visibly.
template <class Body>
void SendOrFail(World& world, const std::string& dbid, const Rpc<Body>& request,
                const std::type_identity_t<Body>& body) {
    const std::optional<Response> response = ActAs(world, dbid, request.name, BodyText(body));
    if (response->isRefusal) throw Error("the servers refused " + std::string(request.name) + ": " + response->json);
}

// Puts the player on this phone into the named clan without a join request: he is taken out of his
// present clan and then written in directly, with the role or as an applicant.
void PutIntoClan(Connection& connection, std::string_view arguments) {
    World& world = connection.Servers();
    Player& me = Call(connection).Me();
    // The id is kept instead of a pointer, because RemoveMember below can make the clan disappear.
    const std::optional<std::string> id = ClanCalled(world, TakeWord(arguments));
    if (!id) throw Error("there is no clan with this name");
    const std::string word = TakeWord(arguments);
    EClanMemberType role = EClanMemberType::Normal;
    // Pending is a member state and not a role, so it is compared before ParseEnum is tried. For
    // an applicant the role stays Normal and is not used.
    const bool applies = word == EnumName(EClanMemberState::Pending);
    if (!applies && (!ParseEnum(word, role) || role == EClanMemberType::None))
        throw Error("the role is Owner, Admin, Master, Normal or Pending");
    // Leaving comes after the words are checked, so a mistyped clan or role changes nothing. It
    // comes before the test for a free place, so a member of a full clan can be put back into the
    // same clan with another role: his own place is free by then.
    RemoveMember(world, me.document.dbid);
    // The clan is looked up anew after the removal. Null here means that it went away with its
    // last member, the player himself.
    Clan* clan = world.All<Clan>().Find(*id);
    if (!clan || IsFull(*clan)) throw Error(clan ? "that clan is full" : "he is its only member");
    applies ? AddApplicant(world, *clan, me) : Admit(world, *clan, me, role);
}
COMMAND("clan", "NAME ROLE: the player joins that clan as Owner, Admin, Master, Normal or Pending", PutIntoClan)

void LetJoin(Connection& connection, std::string_view name) {
    // The newcomer is taken out of his old clan and then sends JoinClan himself through ActAs. The
    // servers' answer to that request settles whether he joins or applies.
    World& world = connection.Servers();
    const JoinClanBody body{ClanOfMember(world, Call(connection).Me())};
    const std::string dbid = PlayerCalled(world, TakeWord(name)).document.dbid;
    RemoveMember(world, dbid);
    SendOrFail(world, dbid, Requests::JoinClan, body);
}
COMMAND("joins", "NAME: that player joins the player's clan, or applies to it", LetJoin)

void LetChatter(Connection& connection, std::string_view arguments) {
    World& world = connection.Servers();
    const Player& author = PlayerCalled(world, TakeWord(arguments));
    const std::string clan = ClanOfMember(world, author);
    const std::int64_t count = WholeNumberFrom(TakeWord(arguments));
    for (int line = 1; line <= count; line++)
        WriteMessage(world, clan, author.document.dbid, "Line " + std::to_string(line) + ".");
}
COMMAND("chatter", "NAME N: that player writes \"Line 1.\" to \"Line N.\" in his clan's chat", LetChatter)

void LetAccept(Connection& connection, std::string_view arguments) {
    // The first name is the player who accepts, the second the one who asked. Each TakeWord uses
    // up one word, so these two lines must keep their order.
    World& world = connection.Servers();
    const std::string dbid = PlayerCalled(world, TakeWord(arguments)).document.dbid;
    const MatchRequestData asked = MatchRequestOf(world, PlayerCalled(world, TakeWord(arguments)).document.dbid);
    if (asked.token.empty()) throw Error("the second player has no open request for a match");
    // A request that belongs to an event is accepted with the event's uuid and the token. The
    // others go by type: "ClanDuel" is the duel, and whatever else comes here is treated as 2v2.
    if (!asked.eventuuid.empty())
        return SendOrFail(world, dbid, Requests::AcceptClanEvent, {asked.eventuuid, asked.token});
    // HasRoomIn(1) is asked at this moment, and its answer travels in the body beside the token.
    // Peek's result is used directly, which relies on the token from MatchRequestOf naming a
    // stored OpenRequest.
    SendOrFail(world, dbid, asked.type == "ClanDuel" ? Requests::AcceptClanDuel : Requests::AcceptClanDuel2v2,
               {asked.token, world.All<OpenRequest>().Peek(asked.token)->HasRoomIn(1)});
}
COMMAND("accepts", "NAME OTHER: that player takes a free place in the match that the other has asked for", LetAccept)

void PrintClans(Connection& connection, std::string_view name) {
    // One clan's members are printed only when the name leads to a clan. A name that no clan has
    // ends in the full list, just as no name does.
    World& world = connection.Servers();
    if (const std::optional<std::string> id = ClanCalled(world, TakeWord(name))) {
        const ClanData clan = *LookUpClan(world, *id);
        for (const ClanMemberData& member : clan.members)
            connection.Print(member.type + " \"" + member.name + (member.online ? "\" online" : "\""));
        return;
    }
    for (const std::string& id : world.All<Clan>().Keys()) {
        const ClanProfilData clan = ProfileOf(world, *world.All<Clan>().Peek(id));
        connection.Print(id + " \"" + clan.name + "\" " + clan.type + ", " + std::to_string(clan.members) + "/" +
                         std::to_string(clan.maxmembers) + ", from " + std::to_string(clan.requiredmedals) +
                         (clan.IsChestRunning(world.Now()) ? " medals, its chest runs" : " medals"));
    }
}
COMMAND("clans", "[NAME]: prints all clans, or the members of that one", PrintClans)

void AddSkulls(Connection& connection, std::string_view number) {
    // The range is checked on the 64-bit number, before the cast to int below, so a huge number is
    // refused and not cut to a wrong one. Zero and negative numbers are refused too.
    const std::int64_t skulls = WholeNumberFrom(number);
    if (skulls < 1 || skulls > 1'000'000) throw Error("the number of skulls must be from 1 to 1000000");
    if (!GiveSkulls(connection.Servers(), Call(connection).Me(), static_cast<int>(skulls)))
        throw Error("the player can't contribute to a clan's chest now");
}
COMMAND("skulls", "N: the player gives so many to his clan's chest, locked or not", AddSkulls)

void FlagAsOffensive(Connection& connection, std::string_view arguments) {
    // Clans are tried first: when a clan and a player share the name, the clan is flagged. Only a
    // name without a clan is looked up among the players.
    World& world = connection.Servers();
    const std::string name = TakeWord(arguments);
    if (const std::optional<std::string> clan = ClanCalled(world, name))
        world.All<Clan>().Find(*clan)->profile.violent = true;
    else
        PlayerCalled(world, name).violent = true;
}
COMMAND("flag", "NAME: that clan or player is flagged as offensive", FlagAsOffensive)

}  // namespace
}  // namespace Korrund
