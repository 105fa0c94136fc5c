/*
 * Handles links that open the game and records attribution events in the service log. A link from
 * the platform goes to OnLink(), which announces its parameters, may report a conversion, and
 * hands it to OnDeepLink() to find and call the route. The conversion is stored in the
 * preferences, so the first one reported also holds for later starts. Init() has to come first,
 * because it fills the route table and starts listening.
 */
#include "FirebaseWrapper.Runtime/AppsFlyersManager.h"

#include <map>

#include "Engine/Loom.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/LinkAttribute.h"
#include "FirebaseWrapper.Runtime/device/LocalId.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

constexpr const char* conversionKey = "ATTRIBUTION_CONVERSION";

struct AttributionState {
    // By path. The routes aren't owned here; the pointers come from LinkAttribute::All() and must
    // stay valid while they are in the map.
    std::map<std::string, const LinkAttribute*, std::less<>> linkRoutes;
    Signal<const std::string&> onConversionData, onAppOpenData;
    std::string conversionData, deviceId;
    Params extraData;
    Subscription links;
    bool enabled = false;
};

AttributionState& Attribution() {
    static AttributionState state;
    return state;
}

void RegisterRoutes() {
    LOG("Registering routes");
    for (const LinkAttribute* route : LinkAttribute::All()) {
        // If two routes have the same path, the later one wins.
        Attribution().linkRoutes.insert_or_assign(std::string(route->Path()), route);
        LOG("Registering dynmic link: " + std::string(route->Path()));
    }
}

int DigitOf(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    // Setting this bit turns an upper-case ASCII letter into lower case: 'B' (0x42) becomes 'b'
    // (0x62), which gives 11.
    const char lower = static_cast<char>(c | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

// Undoes the encoding of a query: in "12%3B15", 3 * 16 + 11 = 59 is ';', which gives "12;15". A
// '%' without two hex digits after it, as in "%4" or "%G1", is kept as it is.
std::string Decoded(std::string_view part) {
    std::string text;
    for (std::size_t i = 0; i < part.size(); i++) {
        const int high = part[i] == '%' && i + 2 < part.size() ? DigitOf(part[i + 1]) : -1;
        const int low = high < 0 ? -1 : DigitOf(part[i + 2]);
        if (low >= 0) {
            text += static_cast<char>(high * 16 + low);
            i += 2;
        } else {
            text += part[i] == '+' ? ' ' : part[i];
        }
    }
    return text;
}

// …?deep_link_value=deck&deck=12%3B15#…
Params ParametersOf(std::string_view url) {
    Params parameters;
    // The fragment goes first, so a '?' or '&' in it isn't read as part of the query. Without a
    // '#', the whole address is kept.
    url = url.substr(0, url.find('#'));
    const std::size_t question = url.find('?');
    std::string_view query = question == url.npos ? std::string_view() : url.substr(question + 1);
    while (!query.empty()) {
        const std::string_view pair = query.substr(0, query.find('&'));
        // Removes the pair and its '&'. The last pair has none: for "b=2" the minimum of 3 and 4
        // empties the query and ends the loop.
        query.remove_prefix(std::min(query.size(), pair.size() + 1));
        const std::size_t equals = pair.find('=');
        // Split before decoding, so an encoded '&' or '=' stays part of its value. Pairs without
        // '=' are left out.
        if (equals != pair.npos) parameters.Set(Decoded(pair.substr(0, equals)), Decoded(pair.substr(equals + 1)));
    }
    return parameters;
}

// A missing value and one that isn't text both give an empty text.
std::string TextIn(const Params& parameters, std::string_view key) {
    const Value* value = parameters.Find(key);
    const std::string* text = value ? std::get_if<std::string>(value) : nullptr;
    return text ? *text : "";
}

// Reports where the player came from, by the first link that ever opened the game.
void ReportConversion(const std::string& json) {
    Preferences::SetText(conversionKey, json);
    LOG("didReceiveConversionData " + json);
    Attribution().conversionData = json;
    Attribution().onConversionData(json);
}

void OnLink(const std::string& url) {
    Params parameters = ParametersOf(url);
    Attribution().onAppOpenData(ToJson(parameters));
    // Only a link that names its source counts, and only while no conversion is stored.
    if (!Preferences::HasKey(conversionKey) && parameters.Find("media_source"))
        ReportConversion(ToJson(parameters.Set("af_status", "Non-organic")));
    AppsFlyersManager::OnDeepLink(url);
}

}  // namespace

void AppsFlyersManager::Init(const std::string& appsFlyerKey) {
    AttributionState& state = Attribution();
    // A second call changes nothing, even with another key.
    if (state.enabled) return;
    RegisterRoutes();
    state.deviceId = LocalId("ATTRIBUTION_ID");
    state.enabled = true;
    ServiceLog::Write("attribution", "start of device " + state.deviceId + " for the key " + appsFlyerKey);
    state.links = Platform::ListenLinks([](const std::string& url) { Guarded(OnLink, url); });
    Loom::QueueOnMainThread([] {
        // A link may have reported its conversion before this runs; then there is nothing to add.
        // Otherwise the stored one is repeated, or "Organic" is reported and stored, after which
        // later links no longer count as the conversion.
        if (Attribution().conversionData.empty())
            ReportConversion(Preferences::GetText(conversionKey, R"({"af_status": "Organic"})"));
    });
}

bool AppsFlyersManager::Enabled() {
    return Attribution().enabled;
}

const std::string& AppsFlyersManager::AppsFlyerID() {
    return Attribution().deviceId;
}

void AppsFlyersManager::SetCustomerID(const std::string& userId) {
    if (Enabled()) ServiceLog::Write("attribution", "customer = " + userId);
}

void AppsFlyersManager::SetNotificationToken(const std::string& token) {
    if (Enabled()) ServiceLog::Write("attribution", "notification token = " + token);
}

void AppsFlyersManager::SetExtraData(const Params& data) {
    // Replaces the earlier extra data as a whole. It can be set before Init().
    Attribution().extraData = data;
}

void AppsFlyersManager::LogEvent(const std::string& name, const Params& values) {
    if (!Enabled()) return;
    // A copy, so the caller's values stay unchanged when the extra data is added.
    Params all = values;
    for (const auto& [key, value] : Attribution().extraData) all.Set(key, value);
    ServiceLog::Write("attribution", "event " + name + (all.Empty() ? "" : " " + ToJson(all)));
}

const std::string& AppsFlyersManager::ConversionData() {
    return Attribution().conversionData;
}
Signal<const std::string&>& AppsFlyersManager::onReceiveConversionData() {
    return Attribution().onConversionData;
}
Signal<const std::string&>& AppsFlyersManager::onReceiveAppOpenData() {
    return Attribution().onAppOpenData;
}

void AppsFlyersManager::OnDeepLink(const std::string& url) {
    LOG("onDeepLink " + url);
    Params parameters = ParametersOf(url);
    // Read from the outer parameters, before those of "click_event" replace them.
    const std::string route = TextIn(parameters, "deep_link_value");
    // A link that went through the service has its own parameters in this one, as an object.
    if (parameters.Find("click_event")) {
        try {
            parameters = ParamsFromJson(TextIn(parameters, "click_event"));
        } catch (const Error&) {
            // Unreadable inner parameters don't stop the link: its route is called with none.
            parameters = {};
        }
    }
    if (route.empty()) {
        LOG_ERROR("No deeplinkValue found in the link.");
        return;
    }
    ExecuteLink(route, parameters);
}

void AppsFlyersManager::ExecuteLink(const std::string& path, const Params& parameters) {
    LOG("Executing " + path);
    // The table is empty before Init(), so every path ends in the error below until then.
    const auto route = Attribution().linkRoutes.find(path);
    if (route == Attribution().linkRoutes.end()) {
        LOG_ERROR("No implementation found for link route " + path);
        return;
    }
    route->second->Call(parameters);
}

// Leaves the conversion in the preferences and the listeners of both signals in place. Clearing
// `enabled` lets Init() run again.
void AppsFlyersManager::Reset() {
    AttributionState& state = Attribution();
    state.linkRoutes.clear();
    state.conversionData.clear();
    state.deviceId.clear();
    state.extraData = {};
    state.links.End();
    state.enabled = false;
}

}  // namespace Corvane
