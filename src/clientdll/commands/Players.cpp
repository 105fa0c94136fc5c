// Commands for the player on this phone.

#include <algorithm>
#include <cctype>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

// The members are read straight into the player's document. For medals the command "medals" is the
// better way, as it goes through SetMedals and the league follows.
void ChangePlayer(Connection& connection, std::string_view members) {
    ReadJsonStrictly(members, PlayerDocument::RecordType, &Call(connection).Me().document);
}
COMMAND("player", "{\"name\": \"Moss\", \"gold\": 500}: changes these members of whoever plays on this phone",
        ChangePlayer)

void GiveItem(Connection& connection, std::string_view arguments) {
    const Call call(connection);
    const EntityId item = ItemCalled(TakeWord(arguments));
    const std::int64_t amount = arguments.empty() ? 1 : WholeNumberFrom(arguments);
    // The sign chooses the way: -5 takes 5, 5 gives 5, and 0 does neither. Take needs a positive
    // amount, hence the minus. Only what is given gets announced.
    if (amount < 0) Take(call.world, call.Me(), item, -amount);
    if (amount > 0) call.Announce(Give(call.world, call.Me(), item, amount));
}
COMMAND("give", "ITEM N: Gold, Gems, Experience, card_frog, MossyChest, … or an id; below 0 it takes", GiveItem)

void GiveDeck(Connection& connection, std::string_view arguments) {
    const Call call(connection);
    const auto owner = LookUpPlayer(call.world, PlayerCalled(call.world, TakeWord(arguments)).document.dbid);
    // One copy of each card is given, whatever level or number of copies the other player has.
    for (const PublicCard& card : owner.value().cards) call.Announce(Give(call.world, call.Me(), card.entity, 1));
}
COMMAND("deckof", "NAME: he gets one of each card in that player's deck", GiveDeck)

void ChangeMedals(Connection& connection, std::string_view medals) {
    SetMedals(Call(connection).Me(), WholeNumberFrom(medals));
}
COMMAND("medals", "N: he has so many, and the league follows", ChangeMedals)

bool CanBeUpgraded(const CardData& card, const PlayerDocument& owner) {
    const int level = static_cast<int>(card.level);
    const int copies = StaticDataManager::GetCardUpgradeAmount(card.entity, level);  // 0: there is no next level
    // The test for copies above 0 matters: at the highest level the amount needed is 0, which any
    // card would reach. Beyond that he needs both enough copies and enough gold.
    return copies > 0 && static_cast<int>(card.amount) >= copies &&
           owner.gold >= StaticDataManager::GetCardUpgradeGoldAmount(card.entity, level);
}

void PrintPurse(Connection& connection, std::string_view) {
    const PlayerDocument& me = Call(connection).Me().document;
    const Entity* league = StaticDataManager::GetEntity(me.leagueid);
    // Each card is judged alone against all his gold. With 500 gold and two cards that cost 400
    // each, the count is 2, although he can pay for only one.
    const auto upgrades = std::ranges::count_if(me.cards, [&](const auto& card) { return CanBeUpgraded(card, me); });
    connection.Print(
        Format("medals {0:N0}, {1}, level {2}, cards {3}, upgrades {4}, gold {5:N0}, gems {6:N0}, hero tokens {7:N0}",
               me.medals, league ? league->name : "no league", me.level, me.cards.size(), upgrades, me.gold, me.gems,
               me.herotoken));
}
COMMAND("purse",
        "prints what he has: medals, league, level, cards, how many of them he can upgrade, gold, gems and hero tokens",
        PrintPurse)

void PostMail(Connection& connection, std::string_view json) {
    const Call call(connection);
    SendMail(call.world, call.Me(), MailFromJson(json));
}
COMMAND("mail",
        "JSON: he gets this mail. It pays the resources of its body, and its \"rewards\": [{\"id\", \"amount\"}]",
        PostMail)

void BecomeVeteran(Connection& connection, std::string_view) {
    // The condition stays with the connection, so that a player made later is covered.
    // connection.Me() may be null before a login, which is no error here; a player who is already
    // there is changed at once.
    connection.conditions.isVeteran = true;
    if (Player* me = connection.Me()) MakeVeteran(*me);
}
COMMAND("veteran", "this phone's player, now or when he is made, has a name and has been through the guide",
        BecomeVeteran)

}  // namespace
}  // namespace Korrund
