#include <gmock/gmock.h>

#include "Engine/Text/Alphabet.h"
#include "Engine/Text/Fonts.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Runtime/account/profile/NameView.h"
#include "Tovrenn.Runtime/account/rating/FeedbackPresenter.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/LanguageManager.h"
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"
#include "Tovrenn.Runtime/ui/web/LinkPattern.h"
#include "base/Files.h"
#include "game/TranslationCheck.h"
#include "game/WritingCheck.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {

class SettingsTest : public LobbyVisit {
protected:
    void Speak(SystemLanguage language) {
        Localisation::ChangeLanguage(language)->Run();
        ASSERT_TRUE(FramesUntil([language] { return Localisation::CurrentLanguage() == language; }));
    }
    static std::string InTheChat(const std::string& text) {
        ClanMessage message;
        message.type = "Normal";
        message.text = text;
        return FormatMessage(message);
    }
    static std::ptrdiff_t Fallbacks(std::string_view file) {
        return std::ranges::count_if(Fonts::Fallbacks(), [&](const auto& path) { return path.filename() == file; });
    }
};

TEST_F(SettingsTest, TheChatFilterKeepsTheWordsOfEveryLanguageThatWasInUse) {
    EXPECT_EQ(InTheChat("You IDIOT, first class! СУКА"), "You *****, first class! СУКА");
    Speak(SystemLanguage::Russian);
    Speak(SystemLanguage::Japanese);
    EXPECT_EQ(InTheChat("この馬鹿め СУКА idiots"), "この**め **** *****s");
    Speak(SystemLanguage::Hebrew);
    EXPECT_EQ(InTheChat("СУКА idiots"), "**** idiots");
    LanguageManager::EnableLanguageFiltering(false);
    EXPECT_EQ(InTheChat("You idiot"), "You idiot");
}

TEST_F(SettingsTest, NamesAreJudgedInTheirOrder) {
    const std::pair<const char*, const char*> cases[] = {{"", "ERROR_NAME_EMPTY"},
                                                         {"Мо", "ERROR_NAME_SHORT"},
                                                         {"a b", "ERROR_NAME_FORBIDDEN"},
                                                         {"a very long name of an idiot", "ERROR_NAME_FORBIDDEN"},
                                                         {"🐸🐸🐸🐸🐸🐸🐸🐸", ""},
                                                         {"🐸🐸🐸🐸🐸🐸🐸🐸a", "ERROR_NAME_LONG"}};
    for (const auto& [name, error] : cases) EXPECT_EQ(NameError(name), error) << name;
}

TEST_F(SettingsTest, TheRegularTypefaceStaysUntilTheBoldOneHasCome) {
    using Request = GraphicSettings::FontCreationRequest;
    GraphicSettings& settings = *Scenes::FindComponent<GraphicSettings>();
    const auto regular = std::make_shared<Request>(Request{"NotoSansCJK-Regular.ttc"});
    settings.HandleFontRequest({"./Broken.ttc", 1, NewsUrl(), regular});  // a web page isn't a valid archive
    EXPECT_EQ(Fallbacks("NotoSansCJK-Regular.ttc"), 1);
    for (int attempt = 0; attempt < 7; attempt++) Pass(5.2);
    EXPECT_EQ(Fallbacks("NotoSansCJK-Regular.ttc"), 7);
    EXPECT_FALSE(std::filesystem::exists("Broken.ttc"));

    settings.HandleFontRequest({"./Fetched.ttc", 1, FontPackUrl(), regular});
    ASSERT_TRUE(FramesUntil([] { return Fallbacks("Fetched.ttc") == 1; }));
    EXPECT_EQ(Fallbacks("NotoSansCJK-Regular.ttc"), 0);
    EXPECT_TRUE(Fonts::CanShow(U'한'));
    EXPECT_FALSE(Fonts::CanShow(U'\u13A0'));
}

TEST_F(SettingsTest, TheFeedbackButtonIsCounted) {
    AnalyticsManager::SetAnalyticsCollectionEnabled(true);
    const Owned<FeedbackPresenter> popup = std::make_shared<FeedbackPresenter>(Views());
    popup->Present();
    Tap(&PopupFeedback::feedback);
    EXPECT_TRUE(
        FramesUntil([] { return ReadFile("services.log").value_or("").find("feedback") != std::string::npos; }));
}

TEST(Settings, AClanKeepsALeader) {
    const auto clan = [](std::initializer_list<std::pair<const char*, const char*>> typesAndStates) {
        std::vector<ClanMemberData> members;
        for (const auto& [type, state] : typesAndStates) {
            ClanMemberData& member = members.emplace_back();
            member.id = std::to_string(members.size()), member.type = type, member.state = state;
        }
        return members;
    };
    EXPECT_FALSE(CanLeaveClan(clan({{"Owner", "Valid"}, {"Master", "Valid"}, {"Admin", "Banned"}}), "1"));
    EXPECT_TRUE(CanLeaveClan(clan({{"Owner", "Valid"}, {"Master", "Valid"}}), "2"));
    EXPECT_TRUE(CanLeaveClan(clan({{"Owner", "Valid"}, {"Admin", "Valid"}, {"Normal", "Valid"}}), "2"));
    EXPECT_TRUE(CanLeaveClan(clan({{"Owner", "Valid"}, {"Normal", "Pending"}}), "1"));
}

TEST(Settings, OnlyTheCommunitiesOwnHostsLeaveTheNews) {
    const LinkPattern hook(BuildSettings::HookPatern);
    EXPECT_TRUE(hook.Finds("https://chat.mirevale.example") && hook.Finds("http://www.video.mirevale.example/a?b"));
    EXPECT_FALSE(hook.Finds("https://chat.mirevale.example.evil.example/") ||
                 hook.Finds("https://chat.mirevale.example@evil"));
}

TEST(Settings, AccentsAndCaseDontMoveANameInTheAlphabet) {
    EXPECT_LT(AlphabeticalKey("Österreich"), AlphabeticalKey("panama"));
    EXPECT_LT(AlphabeticalKey("египет"), AlphabeticalKey("Ямайка"));
}

TEST(Settings, ATranslationMayReorderItsSlotsButNotLoseThem) {
    EXPECT_EQ(SlotsAndTags("<b>{0}</b> beats {1:N0}"), SlotsAndTags("{1:N0} <b>{0}</b>"));
    EXPECT_NE(SlotsAndTags("<b>{0}</b>"), SlotsAndTags("<b>{0}"));
    EXPECT_NE(SlotsAndTags("{0}"), SlotsAndTags("{0"));
    EXPECT_EQ(SlotsAndTags("{0:one=# win|other=# wins}"), SlotsAndTags("{0:N0}"));
}

TEST(Settings, TextsFollowTheCustomsOfTheirLanguage) {
    const std::string english = "Win {0:one=# battle|other=# battles}";
    const struct {
        const char* language;
        const char* text;
        std::size_t mistakes;
    } cases[] = {
        {"en", "It’s {0:one=# win|other=# wins}…", 0},
        {"en", "It's over …", 2},
        {"ru", "Выиграй {0:one=# бой|few=# боя|many=# боёв}", 0},
        {"ru", "Выиграй {0:one=# бой|other=# боёв}", 1},
        {"ru", "Выиграй <b>{0:N0}</b> боёв", 1},
        {"ru", "Побед: {0:N0}", 0},
        {"tr", "{0:N0} savaş kazan", 0},
        {"ja", "{0:N0}勝", 0},
        {"fr", "«\u202fQuoi\u202f?!\u202f» 1\u00a0000\u00a0: oui\u202f!", 0},
        {"fr", "« Quoi ?! » 1 000 : oui !", 6},
        {"ar", "شكرًا", 0},
        {"ar", "شكراً", 1},
    };
    for (const auto& [language, text, mistakes] : cases)
        EXPECT_EQ(WritingMistakes(language, text, english).size(), mistakes) << text;

    const AvoidedWords avoided("[german]\nLampe* = Turm except pond_name\n# Kampf = Duell\n[english]\nlamp = tower",
                               "german");
    EXPECT_EQ(avoided.FindMistakes("x", "Die Lampen im Kampf").size(), 1u);
    EXPECT_TRUE(avoided.FindMistakes("x", "Stehlampe, lamp").empty());
    EXPECT_TRUE(avoided.FindMistakes("pond_name", "Lampenteich").empty());
    EXPECT_THROW(AvoidedWords("[german]\nLampe", "german"), Error);
}

}  // namespace Korrund
