/*
 * Shows the rating question, records the answer in the device's preferences and acts on it. A yes
 * goes on to the review sheet, a no opens a second question that can lead to the support page. The
 * stored time, status and version are what RattingManager reads to decide whether to ask again.
 */
#include "Tovrenn.Runtime/account/rating/RatingPresenter.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/DeviceInfo.h"
#include "Engine/Platform.h"
#include "Engine/Text/Markup.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/device/ReviewSheet.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string RatingHint(const std::string& playerName) {
    return Format(Localisation::GetLocaleText("gui", "rating_hint"), EscapeMarkup(playerName));
}

}  // namespace

std::string RatingPresenter::GetQueryParameters(const MetaPlayerData& player) {
    const DeviceInfo device = DeviceInfo::Read();
    // The first key brings the question mark, so the address in front must not have a query yet.
    // Only the values are escaped, because the keys contain the separators.
    const std::pair<const char*, std::string> parameters[] = {
        {"?id_name=", player.name},       {"&country=", player.country},
        {"&player_id=", player.playerId}, {"&app_version=", Platform::Facts().version},
        {"&dev_version=", device.model},  {"&dev_type=", device.type}};
    std::string query;
    for (const auto& [key, value] : parameters) query += key + EscapeQueryValue(value);
    return query;
}

void RatingPresenter::OnViewOpened() {
    view->SetMessage(RatingHint(Session().playerManager()->GetPlayerName()));
    untilClosed += view->onResult.Connect([this](bool likesIt) { OnAnswer(likesIt); });
    // Set on opening and not on an answer, so that a popup closed without one also counts as
    // asked.
    DeviceKeys::RatedTime.Set(Format("{0:d}", Time::Now()));
}

void RatingPresenter::OnAnswer(bool likesIt) {
    hasAnswered_ = true;
    DeviceKeys::RatedStatus.Set(likesIt ? "like" : "dislike");
    // A no leaves before RatedVersion is set. Its status is saved by OnDisposing.
    if (!likesIt) return RequestFeedback();
    DeviceKeys::RatedVersion.Set(Platform::Facts().version);
    Preferences::Save();
    if (ReviewSheet::IsAvailable()) ReviewSheet::Show();
}

void RatingPresenter::RequestFeedback() {
    question_.Show(
        std::make_shared<QueryPresenter>(Views(), Localisation::GetLocaleText("gui", "ask_feedback_message")),
        [this](QueryPresenter& asked) {
            // The player data is fetched only when the answer arrives. If there is none by then,
            // no page opens.
            const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
            if (asked.Result && player) System::OpenURL(BuildSettings::SupportTicketUrl + GetQueryParameters(*player));
        });
}

void RatingPresenter::OnViewClosed() {
    if (!hasAnswered_) AnalyticsManager::LogEvent("rating_dismiss");
}

void RatingPresenter::OnDisposing() {
    Preferences::Save();
    PopupPresenter::OnDisposing();
}

FAKE_PRESENTER(PopupRating, [](PopupRating& view) { view.SetMessage(RatingHint("Mossfoot")); })

}  // namespace Korrund
