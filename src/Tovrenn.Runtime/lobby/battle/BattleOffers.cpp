/*
 * Fills the row of offer icons on the battle page and decides what a tap on one opens.
 * RefreshSpecialOffers rebuilds the whole list from the session's offers, plus one entry made here
 * for the time in which invitations bring more. The page's opening, a change of achievements and a
 * change of the offers in the document all lead to it. The added entry is told apart from the
 * others by its guid, friendMania.
 */
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// The icons of the special offers, and the icon for the first days, in which invited friends bring larger rewards.

namespace Korrund {
namespace {

constexpr const char* friendMania = "friendmania";

// Adds the quest's maxAccountDuration, in seconds, to the creation time of the account: 604800
// would end the boost seven days after creation. Only the first quest of the list is examined, and
// without it or its component the result is a default Time.
Time GetFriendsManiaEndTime(ISession& session) {
    const std::vector<QuestData> quests = session.questManager()->GetLinearQuests(InviteFriendsListId);
    const auto* boost =
        quests.empty() ? nullptr : StaticDataManager::GetEntityComponent<GConditionalRewardQuest>(quests.front().id);
    if (!boost) return {};
    return Time::FromSeconds(session.playerManager()->GetCreationDate().Seconds() +
                             static_cast<double>(boost->maxAccountDuration));
}

}  // namespace

void BattlePresenter::OnOffersChanged(const SpecialOffersData& list) {
    if (IsPresenting() && (list.type == OfferFamily::Special || list.type == OfferFamily::DynamicSpecial))
        RefreshSpecialOffers();
}

void BattlePresenter::RefreshSpecialOffers() {
    std::vector<SpecialOfferData> offers;
    // Until this achievement is completed the list stays empty, and the remembered offers are
    // cleared as well. The friends' icon below doesn't depend on it.
    if (Session().questManager()->IsAchievementCompleted("FtueBuyHero"))
        offers = ListSpecialOffers(Session());
    else
        Session().prefsManager()->SetLastSpecialOffers({});
    if (const Time end = GetFriendsManiaEndTime(Session()); end > PluginManager::ServerTime())
        offers.insert(offers.begin(), {.guid = friendMania, .assetId = friendMania, .expirationTime = end});
    view->offerIcons.Show(
        offers, [this](SpecialOfferMiniatureWidget& icon, const SpecialOfferData& offer, Subscriptions& whileShown) {
            icon.Object().SetName(offer.assetId);
            icon.SetData(offer.expirationTime, offer.assetId);
            // The end of the first days doesn't change the document, so the icon is hidden by its timer.
            icon.timer->onTimeReached = [&icon, guid = offer.guid] {
                if (guid == friendMania) icon.Object().SetActive(false);
            };
            // The guid is copied because `offers` is gone by the time of a click.
            whileShown += icon.OnClick().Connect([this, guid = offer.guid] { PresentSpecialOffer(guid); });
        });
}

void BattlePresenter::PresentSpecialOffer(const std::string& guid) {
    if (!IsPresenting()) return;
    if (guid != friendMania) return ShowSpecialOffer(offerPopup_, Context(), guid, chain_.Wait());
    if (onGoToFriend) onGoToFriend();
}

}  // namespace Korrund
