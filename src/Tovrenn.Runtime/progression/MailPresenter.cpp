/*
 * Turns mails and gifts into text and shows them in popups. FormatMail tells the old form of the
 * body from the new one by its version, and both end in TextOfGift, which writes a line for each
 * resource. The Show functions format the text before they fill the slot, so a popup keeps its
 * language while it is open. Text mails use the plain message popup, the others PopupMail.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/core/MailBody.h"
#include "Tovrenn.Runtime/progression/MailText.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/popups/PopupMail.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

struct MailResource {
    std::int64_t val = 0;  // the amount
    std::int64_t res = 0;  // id of the resource's type in the servers' data
    FIELDS(MailResource, val, res)
};
RECORD(MailResource)

struct ClanMailBody {
    std::string id;  // id of the mail's text
    FIELDS(ClanMailBody, id)
};
RECORD(ClanMailBody)

// The body of a mail from version 2 on. Older bodies contain only the list of resources.
struct MailLetter {
    std::string subject, msg;  // ids in the table "mails"
    std::vector<MailResource> resources;
    FIELDS(MailLetter, subject, msg, resources)
};
RECORD(MailLetter)

namespace {

std::string TextOfMails(const std::string& id) {
    // An empty id means that the mail has no such text, so nothing is looked up.
    return id.empty() ? "" : Localisation::GetLocaleText("mails", id);
}

MailText TextOfGift(const std::vector<MailResource>& resources) {
    // The size tag comes first and isn't closed, so it enlarges all the lines after it.
    std::string lines = "<size=120%>";
    for (const MailResource& row : resources) lines += UIConfiguration::FormatResource(row.val, row.res) + "\n";
    return {Localisation::GetLocaleText("gui", "popup_reward_title"), lines};
}

class MailPresenter : public PopupPresenter<PopupMail> {
public:
    MailPresenter(const ScreenContext& context, MailText text) : PopupPresenter(context), text_(std::move(text)) {}

private:
    void OnViewOpened() override {
        view->SetMessage(text_.message);
        view->SetTitle(text_.title);
    }
    const MailText text_;
};

}  // namespace

MailText FormatMail(const Mail& mail) {
    const auto* version = std::get_if<std::int64_t>(mail.members.Find("vs"));
    // A mail without an integer in "vs" counts as old too. Its body is the bare list, which
    // couldn't be read as a MailLetter.
    if (!version || *version < 2) return TextOfGift(BodyOf<std::vector<MailResource>>(mail));
    const auto letter = BodyOf<MailLetter>(mail);
    const std::string words = TextOfMails(letter.msg);
    // The blank line separates words from resources and is left out if there are no words. The
    // words stand before the size tag and so keep their normal size.
    return {TextOfMails(letter.subject), words + (words.empty() ? "" : "\n\n") + TextOfGift(letter.resources).message};
}

std::string FormatTextMail(const Mail& mail) {
    // Uses the message alone; subject and resources aren't shown, and the version isn't checked.
    return TextOfMails(BodyOf<MailLetter>(mail).msg);
}

void ShowMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    slot.Show(std::make_shared<MailPresenter>(context, FormatMail(mail)), std::move(closed));
}

void ShowTextMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    slot.Show(std::make_shared<MessagePresenter>(context.Views(), FormatTextMail(mail)), std::move(closed));
}

void ShowClanMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    // Clan mails share one title, and their body only names the text.
    const MailText text{TextOfMails("clan_title"), TextOfMails(BodyOf<ClanMailBody>(mail).id)};
    slot.Show(std::make_shared<MailPresenter>(context, text), std::move(closed));
}

void ShowGift(PopupSlot& slot, const ScreenContext& context, EntityId item, std::int64_t amount,
              std::function<void()> closed) {
    constexpr std::int64_t cards = 3197213957;  // the servers' type for all cards
    const bool isCard = StaticDataManager::GetEntityComponent<GCard>(item) != nullptr;
    // A card is shown under the common type for cards, not by its own id. Other items are
    // translated to the servers' index, because FormatResource expects the same kind of id as in a
    // mail's resources.
    const MailText text = TextOfGift({{amount, isCard ? cards : UIConfiguration::GetResourceIndexFromId(item)}});
    slot.Show(std::make_shared<MailPresenter>(context, text), std::move(closed));
}

}  // namespace Korrund
