/*
 * Tests what reaches the game from outside: links that call a handler, links that tell where a
 * player came from, and pushed messages that become banners. Links enter through
 * Platform::OpenLink and have an effect once AppsFlyersManager::Init has run; messages enter
 * through an RPC and are checked by the labels in the persistent scene.
 */
#include "Engine/Scenes.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/AppsFlyersManager.h"
#include "FirebaseWrapper.Runtime/LinkAttribute.h"
#include "FirebaseWrapper.Runtime/MessagingManager.h"
#include "ServicesTest.h"
#include "Tovrenn.Interop/RPCManager.h"

namespace Corvane {
namespace {

// Global because ViewDeck is a plain function. Tests clear it before each link, or earlier results
// would remain in it.
std::string followed;

void ViewDeck(const Params& parameters) {
    followed += "deck " + ToJson(parameters);
}
// Only the parameters named here reach ViewDeck, which is why admin is missing in the first result
// below.
const LinkAttribute deck("deck", {"deck", "name"}, ViewDeck);

using Links = ServicesTest;

TEST_F(Links, LeadToTheirHandlerWithWhatItReads) {
    // In turn: escapes are decoded, + becomes a space and the part after # is dropped; the JSON in
    // click_event replaces deck=1 with 9; a click_event that is no object leaves no parameters; a
    // link without deep_link_value, one with an unknown value and a malformed one call nothing.
    const std::pair<const char*, const char*> links[] = {
        {"mirevale://deck?deep_link_value=deck&deck=12%3B15&name=a+b%21&admin=1#x",
         R"(deck {"deck": "12;15", "name": "a b!"})"},
        {"https://l.example/x?deep_link_value=deck&deck=1&click_event=%7B%22deck%22%3A%229%22%7D",
         R"(deck {"deck": "9"})"},
        {"mirevale://deck?deep_link_value=deck&deck=1&click_event=7", "deck {}"},
        {"mirevale://deck?deck=1", ""},
        {"mirevale://deck?deep_link_value=house&deck=1", ""},
        {"%%%", ""}};
    // The link that opened the game waits until the player has agreed to the terms.
    followed.clear();
    Platform::OpenLink(links[0].first);
    EXPECT_EQ(followed, "");
    AppsFlyersManager::Init("key");
    EXPECT_EQ(followed, links[0].second);
    // Includes the first link again, which is now followed at once.
    for (const auto& [url, expected] : links) {
        followed.clear();
        Platform::OpenLink(url);
        EXPECT_EQ(followed, expected) << url;
    }
}

TEST_F(Links, TheFirstOneTellsWhoBroughtThePlayer) {
    Platform::OpenLink("mirevale://?media_source=fair&campaign=spring");
    AppsFlyersManager::Init("key");
    Run(0.2);
    const std::string first = AppsFlyersManager::ConversionData();
    EXPECT_EQ(first, R"({"media_source": "fair", "campaign": "spring", "af_status": "Non-organic"})");
    const std::string device = AppsFlyersManager::AppsFlyerID();

    // No link is opened after the restart, yet the origin and the device's id must stay the same.
    Restart();
    AppsFlyersManager::Init("key");
    Run(0.2);
    EXPECT_EQ(AppsFlyersManager::ConversionData(), first);
    EXPECT_EQ(AppsFlyersManager::AppsFlyerID(), device);
}

TEST_F(Links, CantDamageWhatTheDeviceRemembers) {
    // %FF stands for a byte that never occurs in valid UTF-8. If it spoilt the stored preferences,
    // the last line would get the default 1 instead of 0.
    Platform::OpenLink("mirevale://?media_source=%FF");
    AppsFlyersManager::Init("key");
    Preferences::SetInt("sfx_music", 0);
    Preferences::Save();
    Preferences::Reset();
    EXPECT_EQ(Preferences::GetInt("sfx_music", 1), 0);
}

using Messages = ServicesTest;

// Ends each text with a bar, so an empty result means that there is no label at all.
std::string ShownTexts() {
    std::string texts;
    for (const auto& root : Scenes::Persistent().Roots())
        for (const Label* label : root->GetAllInChildren<Label>()) texts += label->ShownText() + "|";
    return texts;
}

TEST_F(Messages, AreBannersOnARegisteredDevice) {
    const auto push = [](const char* json) { Korrund::RPCManager::TryCallRPCResultFunction("PushMessage", json); };
    push(R"({"text": "too early"})");
    EXPECT_EQ(ShownTexts(), "");

    std::string tokens;
    const auto take = [&](const std::string& token) { tokens += token + " "; };
    // Both registrations wait for the token and are answered when it arrives. The third, made
    // later, is answered immediately, hence three tokens in all.
    MessagingManager::RegisterForNotifications(take);
    MessagingManager::RegisterForNotifications(take);
    EXPECT_EQ(tokens, "");
    Run(0.2);
    const std::string token = MessagingManager::Token();
    EXPECT_FALSE(token.empty());
    MessagingManager::RegisterForNotifications(take);
    EXPECT_EQ(tokens, token + " " + token + " " + token + " ");

    push(R"({"text": "<b>Market</b> is open"})");
    Run(0.2);
    // The tags arrive as ordinary characters, after the label with the title.
    EXPECT_EQ(ShownTexts(), "Mirevale|<b>Market</b> is open|");
    push((R"({"text": ")" + std::string(20'000, 'm') + "\"}").c_str());
    Run(0.2);
    // The long text must be cut: 20,000 letters went in, and fewer than 700 bytes may be shown.
    EXPECT_LT(ShownTexts().size(), 700u);
    // A message without text leaves no banner behind, and after 6 s the earlier ones have gone
    // too.
    push(R"({})");
    Run(6);
    EXPECT_EQ(ShownTexts(), "");
}

}  // namespace
}  // namespace Corvane
