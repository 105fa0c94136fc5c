/*
 * Tests translated texts from the XML tables up to the labels that show them. XmlLocalizer is
 * tried alone first; then a fixture writes small language folders to disk and loads them through
 * the static Localisation class. Changing the language yields an operation, and the new texts hold
 * only once it has been stepped to its end. Because Localisation keeps its state between calls,
 * the fixture resets it after each test. The last test loads from a local HTTP server instead of
 * the disk.
 */
#include <httplib.h>

#include <thread>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/foundation/XmlLocalizer.h"
#include "Engine/Text/Label.h"
#include "base/Files.h"
#include "tests/StopServer.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {

// The texts of an enum are looked up in the table "enum" under type and value, such as
// Weather_Rain.
ENUM(Weather, Rain, Fog)

namespace {

TEST(XmlLocalizer, TheRowsOfATableMayStandInSeveralDocuments) {
    XmlLocalizer texts;
    // The tables sit at different depths, one row has no id and one table has no name; none of
    // this makes the document fail.
    texts.AddDocument(R"(<a><b><table name="gui"><row text="no id"/><row id="yes" text="Yes &amp; no" msg="M"/>
                         </table></b><table><row id="no" text="?"/></table></a>)",
                      "1");
    texts.AddDocument(R"(<a><table name="gui"><row id="ok" text="OK"/></table>
                         <table name="mouse"><row id="yes" text="Click"/></table></a>)",
                      "2");
    EXPECT_EQ(texts.GetLocaleText("gui", "yes", "text"), "Yes & no");
    EXPECT_EQ(texts.GetLocaleText("gui", "yes", "msg"), "M");
    // A missing attribute gives back the id, and so does an unknown table. Table names are
    // case-sensitive, so "GUI" is unknown.
    EXPECT_EQ(texts.GetLocaleText("gui", "yes", "subject"), "yes");
    EXPECT_EQ(texts.GetLocaleText("gui", "ok", "text"), "OK");
    EXPECT_EQ(texts.GetLocaleText("GUI", "yes", "text"), "yes");
    // The rows of "mouse" are laid over "gui", and where both have an id, here "yes", the inserted
    // text wins.
    texts.InsertTable("mouse", "gui");
    EXPECT_EQ(texts.GetLocaleText("gui", "yes", "text"), "Click");
}

TEST(XmlLocalizer, WhatIsNotATextTableIsRefused) {
    // Returns the message of the error, or an empty string if the document was accepted, so that
    // an accepted document fails the expectations below.
    const auto problem = [](std::string_view xml) -> std::string {
        try {
            XmlLocalizer().AddDocument(xml, "gui");
        } catch (const Error& error) {
            return error.what();
        }
        return {};
    };
    EXPECT_THAT(problem("<a>\n<table name='gui'>\n</a>"), testing::StartsWith("text table gui, line 3: "));
    // The same id in two tables of one name is refused when both stand in one document.
    EXPECT_EQ(problem("<a><table name='t'><row id='x'/></table><table name='t'><row id='x'/></table></a>"),
              "text table gui: t:x is there twice");
    // The document type declares an entity that names a local file; the document is refused as a
    // whole because of its type declaration.
    EXPECT_THAT(problem("<!DOCTYPE a [<!ENTITY b SYSTEM 'file:///etc/passwd'>]><a/>"),
                testing::HasSubstr("a document type is not allowed"));
}

class LocalisationTest : public FoundationTest {
protected:
    LocalisationTest() {
        Write("english", R"(<row id="hello" text="Hello {0}"/><row id="two" text="{0} and {1}"/>)");
        Write("german", R"(<row id="hello" text="Hallo {0}"/>)");
        WriteFile(folder / "localisation/german/enum.xml",
                  R"(<t><table name="enum"><row id="Weather_Rain" text="Regen"/>
                                                             </table></t>)");
        // This element is not closed, so French exists but fails to load, unlike Turkish, which
        // has no folder at all.
        WriteFile(folder / "localisation/french/gui.xml", "<t>");
    }
    ~LocalisationTest() override {
        Engine::Reset();
        // Localisation is static, so without this the next test would start with the language of
        // this one.
        Localisation::Reset();
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& language, const std::string& rows) const {
        WriteFile(folder / "localisation" / language / "gui.xml", "<t><table name=\"gui\">" + rows + "</table></t>");
    }
    static void Finish(const std::shared_ptr<LoadingOperation>& operation) {
        // Steps without running frames, which is enough for texts that are read from disk.
        while (operation->Step()) {
        }
    }
    void Start(SystemLanguage language) const {
        Finish(Localisation::Init(language, std::make_unique<XmlLocalizerFactory>(
                                                std::make_shared<ResourcesLoader>(folder), "localisation/")));
    }

    // The process id keeps test processes that run side by side out of each other's folders. As a
    // member it is set before the constructor body writes into it.
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("localisation-" + std::to_string(getpid()));
};

TEST_F(LocalisationTest, ALanguageHoldsOnceItsTextsAreThere) {
    // Before a language is loaded a text falls back to its id, and an enum to the bare name of its
    // value.
    EXPECT_EQ(Localisation::GetLocaleText("gui", "hello"), "hello");
    EXPECT_EQ(Localisation::GetLocaleEnum(Weather::Rain), "Rain");
    Start(SystemLanguage::English);
    const Subscription changes = Localisation::ListenLanguageChange(Says("changed "));
    // The language is already in use, so there is nothing to load and no operation is returned.
    EXPECT_EQ(Localisation::ChangeLanguage(SystemLanguage::English), nullptr);

    const auto german = Localisation::ChangeLanguage(SystemLanguage::German);
    EXPECT_EQ(Localisation::CurrentLanguage(), SystemLanguage::English);
    Finish(german);
    EXPECT_EQ(Localisation::CurrentLanguage(), SystemLanguage::German);
    EXPECT_EQ(Localisation::GetLocaleText("gui", "hello"), "Hallo {0}");
    EXPECT_EQ(Localisation::GetLocaleEnum(Weather::Rain), "Regen");
    // With a language loaded, an enum value without a text shows its full key instead of the bare
    // name.
    EXPECT_EQ(Localisation::GetLocaleEnum(Weather::Fog), "Weather_Fog");

    Finish(Localisation::ChangeLanguage(SystemLanguage::Turkish));
    EXPECT_EQ(logged, "") << "a language without texts is no mistake";
    Finish(Localisation::ChangeLanguage(SystemLanguage::French));
    EXPECT_EQ(Localisation::GetLocaleText("gui", "hello"), "Hallo {0}");
    EXPECT_EQ(Localisation::GetCurrentLanguageCountryCode(), "de");
    // Only the change to German was announced. Turkish has no texts and French is broken, so both
    // left German in place, and only French was logged.
    EXPECT_EQ(calls, "changed ");
    EXPECT_THAT(logged, testing::HasSubstr("text table gui"));
}

TEST_F(LocalisationTest, TheLastChosenLanguageWinsEvenIfAnotherLoadsLater) {
    Start(SystemLanguage::English);
    const auto slow = Localisation::ChangeLanguage(SystemLanguage::German);
    Localisation::ChangeLanguage(SystemLanguage::English);  // the player changes his mind
    // The German texts finish loading after the choice went back to English, and must not replace
    // it.
    Finish(slow);
    EXPECT_EQ(Localisation::CurrentLanguage(), SystemLanguage::English);
    EXPECT_EQ(Localisation::GetLocaleText("gui", "hello"), "Hello {0}");
}

TEST_F(LocalisationTest, AFirstLanguageThatFailedCanBeTriedAgain) {
    Start(SystemLanguage::French);
    Write("french", R"(<row id="hello" text="Salut"/>)");
    const auto again = Localisation::ChangeLanguage(SystemLanguage::French);
    // Asking for the current language normally gives null, but here its texts never arrived, so a
    // new attempt must be possible.
    ASSERT_NE(again, nullptr);
    Finish(again);
    EXPECT_EQ(Localisation::GetLocaleText("gui", "hello"), "Salut");
}

TEST_F(LocalisationTest, LabelsFollowTheLanguage) {
    Start(SystemLanguage::English);
    SceneObject& object = Scenes::Persistent().AddObject("label");
    object.Place().AddRect();
    const Label& label = object.Add<Label>();
    LocalizeText& text = object.Add<LocalizeText>();
    Frames(1);
    EXPECT_EQ(label.Text(), "");

    text.SetIdWithArgs("gui", "hello", {"Mira"});
    EXPECT_EQ(label.Text(), "Hello Mira");
    text.SetId("gui", "two");  // needs one more argument
    // The arguments from the call before are kept: with only "Mira" for two places the text is
    // shown unfilled, and "hello" can use the same argument again later.
    EXPECT_EQ(label.Text(), "{0} and {1}");
    text.SetId("gui", "hello");

    object.SetActive(false);
    Finish(Localisation::ChangeLanguage(SystemLanguage::German));
    // An inactive object does not follow the change; it catches up when it is activated.
    EXPECT_EQ(label.Text(), "Hello Mira");
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "Hallo Mira");
    Finish(Localisation::ChangeLanguage(SystemLanguage::English));
    EXPECT_EQ(label.Text(), "Hello Mira");
}

TEST_F(LocalisationTest, AServerSendsAllLanguagesInOneDocument) {
    int requests = 0;
    httplib::Server server;
    server.set_keep_alive_max_count(1);
    server.Get("/texts", [&](const httplib::Request&, httplib::Response& answer) {
        requests++;
        answer.set_content(R"(<all><table name="gui" language="English"><row id="yes" text="Yes"/></table>
                              <table name="gui" language="German"><row id="yes" text="Ja"/></table></all>)",
                           "text/xml");
    });
    // The port is bound before the thread starts, so the address is ready for the factory.
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });

    HttpLocalisationFactory factory("http://127.0.0.1:" + std::to_string(port) + "/texts");
    const auto load = [&](SystemLanguage language) {
        // The answer comes from another thread, so a frame is run between the steps until the
        // operation has ended.
        const auto operation = factory.Create(language);
        while (operation->Step()) Frames(1);
        return operation->Result();
    };
    EXPECT_EQ(load(SystemLanguage::German)->GetLocaleText("gui", "yes", "text"), "Ja");
    EXPECT_EQ(load(SystemLanguage::English)->GetLocaleText("gui", "yes", "text"), "Yes");
    // The document arrived but has no table for Turkish, so the operation ends with a null result.
    EXPECT_EQ(load(SystemLanguage::Turkish), nullptr);
    // The three loads share one request, as the document holds all languages and the factory keeps
    // it until ClearCache.
    EXPECT_EQ(requests, 1);
    factory.ClearCache();
    EXPECT_NE(load(SystemLanguage::German), nullptr);
    EXPECT_EQ(requests, 2);
    // The server must stop before the join, or the thread would never return. Destroying a
    // std::thread that is still joinable would end the program.
    StopServer(server);
    thread.join();
}

}  // namespace
}  // namespace Corvane
