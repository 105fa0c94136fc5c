/*
 * Starts the mobile services as a chain of callbacks in which each step launches the next once it
 * has succeeded. The callbacks write their outcome to a shared Start record, and Update polls that
 * record to fail or finish the loading operation. A failure of the app services or of sign-in
 * fails the loading, while one in remote configuration lets it finish. Services that need the
 * player's consent are started separately by ComplianceAccepted, which doesn't affect the progress
 * of the loading.
 */
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/AppsFlyersManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"
#include "FirebaseWrapper.Runtime/MessagingManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "FirebaseWrapper.Runtime/device/Notification.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

// The values of remote configuration until the service delivers others.
Params RemoteDefaults() {
    using Build = BuildSettings;
    // The login URL is looked up while this table is built, so a value from the native or client
    // settings becomes the remote default.
    return {{"feature_walletinventory", true},
            {"feature_marketplace_link", true},
            {"marketplace_url", Build::MarketplaceUrl},
            {"marketplace_minebot_url", Build::HomeUrl},
            {"create_wallet_url", Build::WalletUrl},
            {"url_learn_about_zuvo", Build::GameUrl},
            {"client_gameclient_loginurl", ServiceInitialisation::GetDefaultLoginUrl()},
            {"feature_client_push_notifications", false},
            {"custom_conversion_tracking", false},
            {"ad_placement_battletoken", false},
            {"ad_placement_xpbooster", false},
            {"ad_placement_freecard", true},
            {"feature_miner_bot", true},
            {"feature_nft_chest", true},
            {"feature_newsfeed", false},
            {"feature_reward_video", true},
            {"feature_burn_lootcrate", true},
            {"feature_burn_minebot", true},
            {"feature_interstitial_ads", true},
            {"feature_interstitial_ads_days", 30},
            {"feature_interstitial_ads_match", 5},
            {"feature_quilloncoin_conversion", true},
            {"feature_conversion_to_zuvo", true},
            {"feature_replay", true},
            {"feature_account_deletion", true},
            {"feature_promo_code", true},
            {"feature_spectate", false},
            {"feature_fortune_chest", false},
            {"help_lootbox", Build::GameUrl},
            {"discord_invite_link", Build::CommunityChatUrl},
            {"termsofservice_url", Build::TermsUrl},
            {"privacy_url", Build::PrivacyUrl},
            {"news_feed", Build::NewsUrl},
            {"assetbundle_url", Build::AssetBundleUrl},
            {"assetbundle_url_alt", Build::AlternateAssetBundleUrl},
            {"ip_service_url", Build::IpServiceUrl},
            {"manual_update_help_url", Build::SupportUrl},
            {"web3_external_avatar_url", Build::AvatarUrl},
            {"server_status", R"({ "status":"OK", "start":0, "end":0 })"},
            {"feature_card_preview", true},
            {"immutable_passport_button", true},
            {"immutable_connect_popup", "Closable"},
            {"support_page", Build::SupportUrl},
            {"feature_spectate_player", false},
            {"feature_spectate_clan", false}};
}

// Stores the advertisement or link that brought the player here, as properties of the player. The data comes from
// outside and can contain anything.
void SetAttributionData(const std::string& conversionData) {
    Params data;
    try {
        data = ParamsFromJson(conversionData);
    } catch (const Error&) {
        // Unreadable data is dropped as a whole, and the AppsFlyer id below isn't set in this call
        // either.
        return;
    }
    // Each pair holds the member's name in the data and the name of the player property that it is
    // stored under.
    constexpr std::pair<const char*, const char*> properties[] = {{"af_status", "af_status"},
                                                                  {"media_source", "media_source"},
                                                                  {"campaign", "campaign"},
                                                                  {"af_ad", "ad"},
                                                                  {"adset", "adset"}};
    for (const auto& [member, property] : properties) {
        const Value* value = data.Find(member);
        // Falls back to "ad" only when "af_ad" is absent; an "af_ad" that is present but empty or
        // not a string leaves the property unset.
        if (!value && std::string_view(member) == "af_ad") value = data.Find("ad");
        // get_if gives null for a value of another type, so a numeric "adset" is skipped rather
        // than converted.
        const auto* text = value ? std::get_if<std::string>(value) : nullptr;
        if (text && !text->empty()) AnalyticsManager::SetUserProperty(property, *text);
    }
    if (const std::string& id = AppsFlyersManager::AppsFlyerID(); !id.empty())
        AnalyticsManager::SetUserProperty("AppsFlyer_ID", id);
}

void StartAttribution() {
    // Static, because the subscriptions are made only once in each run, however often the intro is shown.
    static Subscription conversion, registration;
    // Connected before Init, so that data delivered while Init runs isn't missed.
    conversion = AppsFlyersManager::onReceiveConversionData().Connect(SetAttributionData);
    AppsFlyersManager::Init(ServiceInitialisation::Build().AppsFlyerDevKey);
    // Applies data that is already held at this point without waiting for the signal.
    if (!AppsFlyersManager::ConversionData().empty()) SetAttributionData(AppsFlyersManager::ConversionData());

    MessagingManager::SetNotificationIcon("notification_icon", {0, 1, 0, 1});
    // With no token yet, it is passed on when registration reports one; otherwise the existing
    // token is handed over at once.
    if (MessagingManager::Token().empty())
        registration = MessagingManager::onRegistered().Connect(AppsFlyersManager::SetNotificationToken);
    else
        AppsFlyersManager::SetNotificationToken(MessagingManager::Token());
}

}  // namespace

ServiceInitialisation::ServiceInitialisation() {
    // Applies the consent stored by an earlier run before any service starts; on a first run
    // collection stays off until ComplianceAccepted.
    CrashReporter::SetCollectionEnabled(HasAgreed());
    // Captures the shared record and not this, so the callback never touches a destroyed object.
    AppManager::Init([start = start_](bool succeeded) {
        if (!succeeded) {
            start->error = "Failed to initialize Firebase";
            return;
        }
        CrashReporter::ListenToExceptions();
        StartIdentity(start);
    });
}

// Runs after the app services have started. An exception from Init is kept as the error text,
// which Update turns into a failure.
void ServiceInitialisation::StartIdentity(const std::shared_ptr<Start>& start) {
    try {
        AuthManager::Init([start] { StartRemoteConfig(start); });
    } catch (const std::exception& exception) {
        start->error = std::string("Failed to initialize Firebase Auth : ") + exception.what();
    }
}

void ServiceInitialisation::StartRemoteConfig(const std::shared_ptr<Start>& start) {
    try {
        // The callback ignores its result, so the loading ends whether or not Init reports
        // success.
        RemoteConfigManager::Init(RemoteDefaults(), [start](bool) { start->ended = true; });
    } catch (const std::exception& exception) {  // the game starts with the default values
        DebugLogger::LogException(exception);
        start->ended = true;
    }
}

void ServiceInitialisation::Update() {
    // The error is checked first because a failed start leaves ended false and would otherwise
    // wait forever.
    if (!start_->error.empty()) return Fail(start_->error);
    if (!start_->ended) return;
    SetProgress(1);
    SetDone();
}

bool ServiceInitialisation::HasAgreed() {
    // Both keys must be 1; agreement to just one of the two documents doesn't count.
    return DeviceKeys::PrivacyPolicy.Get() == 1 && DeviceKeys::TermsOfService.Get() == 1;
}

void ServiceInitialisation::ComplianceAccepted() {
    // The flag is set before the services start, so a repeated call returns here and doesn't start
    // them twice.
    if (std::exchange(complianceAccepted_, true)) return;
    // An error in one of these services must not stop the game from starting.
    Guarded([] {
        CrashReporter::SetCollectionEnabled(true);
        AnalyticsManager::SetAnalyticsCollectionEnabled(true);
    });
    // Each service has a Guarded call of its own, so that an error in one doesn't skip those after
    // it.
    Guarded(PerformanceManager::Init);
    Guarded(StartAttribution);
    Guarded(Notification::TakeUpKept);
    // Comes after StartAttribution, which by then has connected to onRegistered if there was no
    // token, so a registration that results from this request can be passed on.
    Guarded([] {
        if (DeviceKeys::RegisterNotifications.Get() == 1)
            MessagingManager::RegisterForNotifications([](const std::string&) {});
    });
}

const BuildSettings& ServiceInitialisation::Build() {
    return BuildSettings::For(Platform::Facts().applicationId);
}

// The native value wins, then the client setting, then the URL built into the application.
std::string ServiceInitialisation::GetDefaultLoginUrl() {
    const std::string native = SettingsManager::GetNativeValue("loginurl");
    return native.empty() ? SettingsManager::GetValue("gameclient", "loginurl", BuildSettings::LoginUrl) : native;
}

bool ServiceInitialisation::IsTestBuild() {
    // Includes the slash behind the host, because another host may begin with the same letters.
    const std::string_view production = BuildSettings::LoginUrl;
    const std::string_view host = production.substr(0, production.find('/', production.find("://") + 3) + 1);
    // Only scheme and host are compared, so another path on the production host doesn't make it a
    // test build.
    return !SettingsManager::GetValue("gameclient", "loginurl", "").starts_with(host);
}

}  // namespace Korrund
