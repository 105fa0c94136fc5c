#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "clientdll/Registered.h"

namespace Korrund {

class World;
struct Player;

struct StoredMail {
    Corvane::RawJson shown;           // as the front end reads it: {"type": "BasicText", "body": …}
    std::vector<RewardItem> rewards;  // given when he deletes it
    std::uint64_t source = 0;         // what they are granted for
    FIELDS(StoredMail, shown, rewards, source)
};

// It goes behind his other mails and waits for him however long he is away. Inhabitants get none.
void SendMail(World& world, const Player& player, StoredMail mail);

// MAIL_ANSWER("MintGreetingsNft", MintGreeting) calls `void MintGreeting(World&, const Player&, bool yes)` with the
// player's answer to a mail of that type.
struct MailAnswer {
    std::string_view type;
    void (*hear)(World& world, const Player& player, bool yes);
};
#define MAIL_ANSWER(type, function) \
    static const ::Korrund::Registered<::Korrund::MailAnswer> answer##function({type, function});

// A mail as a developer writes it. It pays the resources that its body shows, and those of an own member "rewards":
// [{"id": 51, "amount": 100}].
StoredMail MailFromJson(std::string_view json);

}  // namespace Korrund
