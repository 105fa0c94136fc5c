/*
 * Keeps each player's mails in one record under his dbid and grants their rewards when he deletes
 * them. SendMail appends to that record, AddMails copies the shown part of each mail into the
 * player's document, and DeleteMail finds a mail by its position there. Both must therefore keep
 * the stored order and leave no mail out, or the front end's index would point at another mail.
 */
#include "clientdll/economy/Mailbox.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Changes.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Chests.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/Population.h"

namespace Korrund {

struct Mailbox {  // by the player's dbid
    std::vector<StoredMail> mails;
    FIELDS(Mailbox, mails)
};
RECORD(StoredMail)
RECORD(Mailbox)

namespace {

// Read from the shown JSON on each call, as the type isn't stored separately. A mail without a
// type gives "", and text that isn't JSON throws.
std::string TypeOf(const StoredMail& mail) {
    return Json::parse(mail.shown.text).value("type", "");
}

// The front end waits for the rewards of these mails, even if there are none.
bool IsOpenedForItsReward(const StoredMail& mail) {
    constexpr std::string_view types[] = {"SeasonReward", "TournamentReward", "ClanSupply", "ConsumeEntity",
                                          "NotifyNftBurned"};
    return std::ranges::count(types, TypeOf(mail)) > 0;
}

Reply<> DeleteMail(Call& call, const DeleteMailBody& body) {
    Mailbox* mailbox = call.world.All<Mailbox>().Find(call.Me().document.dbid);
    if (!mailbox || body.idx < 0 || body.idx >= std::ssize(mailbox->mails)) return Refused();
    const auto place = mailbox->mails.begin() + body.idx;
    // Taken out before a handler or Give runs: a handler that sends this player a mail may
    // reallocate the vector, and `place` would dangle.
    const StoredMail mail = std::move(*place);
    mailbox->mails.erase(place);
    for (const MailAnswer& asker : Registered<MailAnswer>::All())
        if (body.mint && asker.type == TypeOf(mail)) asker.hear(call.world, call.Me(), *body.mint);
    // A mail that is opened for its reward goes through Give even with an empty list, so that an
    // empty bundle is announced.
    if (!mail.rewards.empty() || IsOpenedForItsReward(mail))
        call.Announce(Give(call.world, call.Me(), mail.source, mail.rewards));
    return Accepted();
}
REQUEST(DeleteMail)

void AddMails(World& world, const Player& player, PlayerDocument& document) {
    std::vector<RawJson> shown;
    if (const Mailbox* mailbox = world.All<Mailbox>().Peek(player.document.dbid))
        for (const StoredMail& mail : mailbox->mails) shown.push_back(mail.shown);
    document.mails.text = ToJson(shown);
}
DOCUMENT_PART(AddMails)

}  // namespace

void SendMail(World& world, const Player& player, StoredMail mail) {
    if (!FindInhabitant(world, player.document.dbid))
        world.All<Mailbox>().Add(player.document.dbid).mails.push_back(std::move(mail));
}

// Handles the first mail with this ranking. `ranking` must not be empty, because ordinary mails
// have an empty one and would match.
void LeaveOnlyRewards(World& world, const std::string& dbid, const std::string& ranking) {
    constexpr std::string_view withoutPopup = R"({"type":"ConsumeEntity"})";
    Mailbox* mailbox = world.All<Mailbox>().Find(dbid);
    if (!mailbox) return;
    std::vector<StoredMail>& mails = mailbox->mails;
    const auto found = std::ranges::find(mails, ranking, &StoredMail::ranking);
    if (found == mails.end()) return;
    const StoredMail old = std::move(*found);
    mails.erase(found);
    // Compares the whole text, so that only a mail made below matches, not a ConsumeEntity mail
    // with further members.
    auto rest = std::ranges::find(mails, withoutPopup, [](const StoredMail& mail) { return mail.shown.text; });
    // The insertion may move the mails, so `rest` takes the iterator that it returns. The
    // collecting mail keeps the source of the first mail that went into it.
    if (rest == mails.end()) rest = mails.insert(rest, {{std::string(withoutPopup)}, {}, old.source});
    for (const RewardItem& reward : old.rewards) AddItem(rest->rewards, reward.id, reward.amount);
}

StoredMail MailFromJson(std::string_view json) {
    Json shown = Json::parse(json);
    if (!shown.is_object() || !shown["type"].is_string()) throw Error("a mail needs a \"type\"");
    StoredMail mail;
    if (shown.contains("rewards")) ReadJson(shown["rewards"].dump(), mail.rewards);
    // The front end doesn't get this member: the rewards are kept beside the shown text, and
    // DeleteMail grants them from there.
    shown.erase("rewards");
    const Json body = shown.value("body", Json::array());
    // The body is either an array of rows or an object with the rows in "resources". A row without
    // "res" or "val" throws.
    for (const Json& row : body.is_object() ? body.value("resources", Json::array()) : body)
        AddItem(mail.rewards, StaticDataManager::GetResourcePerType(row.at("res")), row.at("val"));
    // refused here, because a mail with such a reward could never be deleted
    for (const RewardItem& reward : mail.rewards)
        if (!StaticDataManager::GetEntityComponent<GItem>(reward.id)) throw Error("a mail's reward must be an item");
    // The first reward stands as the source of the whole bundle. Without rewards the source stays
    // 0.
    if (!mail.rewards.empty()) mail.source = mail.rewards.front().id;
    mail.shown.text = shown.dump();
    return mail;
}

}  // namespace Korrund
