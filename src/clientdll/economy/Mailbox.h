#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "clientdll/Registered.h"

namespace Korrund {

class World;
struct Player;

struct StoredMail {
    RawJson shown;                    // the part that the front end reads: {"type": "BasicText", "body": …}
    std::vector<RewardItem> rewards;  // granted when the player deletes the mail
    std::uint64_t source = 0;         // source of the rewards
    std::string ranking = {};         // key of the final ranking that its popup can open
    FIELDS(StoredMail, shown, rewards, source, ranking)
};

// Adds a mail to the end of the player's mailbox, where it stays until he deletes it. Simulated players get none.
void SendMail(World& world, const Player& player, StoredMail mail);
// Call it when that ranking is deleted: a mail that refers to it loses its popup. The player gets the rewards of all
// such mails together.
void LeaveOnlyRewards(World& world, const std::string& dbid, const std::string& ranking);

// MAIL_ANSWER("MintGreetingsNft", MintGreeting) calls `void MintGreeting(World&, const Player&, bool yes)` with the
// player's answer to a mail of that type.
struct MailAnswer {
    std::string_view type;
    void (*hear)(World& world, const Player& player, bool yes);
};
#define MAIL_ANSWER(type, function) \
    static const ::Korrund::Registered<::Korrund::MailAnswer> answer##function({type, function});

// Reads a mail from a developer's command. It pays the resources that its body shows, and those of an extra member
// "rewards": [{"id": 51, "amount": 100}].
StoredMail MailFromJson(std::string_view json);

}  // namespace Korrund
