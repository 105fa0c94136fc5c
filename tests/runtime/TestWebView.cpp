/*
 * Checks the conversion of HTML into marked-up text with a list of link addresses, and a popup
 * that shows such pages fetched over HTTP. The text tests are plain calls on strings. The popup
 * test runs a local httplib server on its own thread while the test thread drives the engine frame
 * by frame, so whatever depends on a page has to be awaited. Taps name a link by its position in
 * the page, the same number that the converted text carries in its link tags.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/popups/WebViewPresenter.h"
#include "Tovrenn.Runtime/ui/web/WebText.h"
#include "base/Files.h"
#include "tests/StopServer.h"

namespace Korrund {
namespace {

TEST(WebText, KeepsWhatCanBeRead) {
    const WebText page = WebText::Read(
        "<html><head><title>x</title><style>p { a < b }</style></head><body><!-- no <p> -->\n"
        "<h1>News &amp; tea</h1>\n<p>The  lake\n is <b>wide</b>.</p>"
        "<ul><li>one<li>two</ul><a class='x' HREF='more.html?a=1&amp;b=2'>More</a> 3 &lt; 4<script>if (a<b) "
        "x()</script>",
        "http://mill.example/news/today.html");
    // Runs of spaces and line breaks shrink to one space, so "The  lake\n is" becomes "The lake
    // is". The "<" that came from an entity is expected behind the byte 0x1a, while real tags have
    // none. The hex escape ends before "<" because that is not a hex digit.
    EXPECT_EQ(page.text,
              "<size=130%><b>News & tea</b></size>\n\nThe lake is <b>wide</b>.\n\n• one\n• two\n\n"
              "<style=Link><link=0>More</link></style> 3 \x1a< 4");
    // Position 0 here is the target of <link=0> above. The relative address replaces "today.html",
    // and its "&amp;" is decoded.
    EXPECT_THAT(page.links, testing::ElementsAre("http://mill.example/news/more.html?a=1&b=2"));
}

TEST(WebText, ReadsAPageOfNothingButHalfAnEntity) {
    const std::string page(4'000'000, '&');  // searching to the end for each "&" would take minutes
    EXPECT_EQ(WebText::Read(page, "").text, page);
}

TEST(WebText, FindsWhereLinksLead) {
    constexpr std::string_view page = "https://mill.example/news/today.html?day=3#top";
    // A link that starts with "//" borrows only the scheme of the page, and "/map" also keeps the
    // host. "?day=2" keeps the path but replaces the old query. The fragment "#top" is in none of
    // the results.
    const std::pair<std::string_view, std::string> links[] = {{"https://other.example/x", "https://other.example/x"},
                                                              {"//other.example/x", "https://other.example/x"},
                                                              {"/map", "https://mill.example/map"},
                                                              {"old.html", "https://mill.example/news/old.html"},
                                                              {"?day=2", "https://mill.example/news/today.html?day=2"},
                                                              {"mailto:a@b.example", "mailto:a@b.example"}};
    for (const auto& [link, address] : links) EXPECT_EQ(ResolveLink(page, link), address);
    // The page address has no path at all, so the slash has to be added.
    EXPECT_EQ(ResolveLink("http://mill.example", "map"), "http://mill.example/map");
}

class WebPages : public testing::Test {
protected:
    WebPages() {
        Localisation::Reset();
        SceneFiles::SetFolder(ProgramFolder() / "content");
        Scenes::SetBuilder(SceneFiles::Build);
        // The links are numbered 0 to 3 in this order, which is what the taps rely on. Only /more
        // has a handler besides this page.
        server.Get("/news", [](const httplib::Request&, httplib::Response& answer) {
            answer.set_content(
                "<p>News</p><a href='/more'>More</a><a href='/shop'>Shop</a><a href='/club'>Club</a>"
                "<a href='/gone'>Gone</a>",
                "text/html");
        });
        server.Get("/more", [](const httplib::Request&, httplib::Response& answer) {
            answer.set_content("<p>More</p>", "text/html");
        });
        // Binding comes before the thread starts because the chosen port is needed for the
        // address.
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        serving = std::thread([this] { server.listen_after_bind(); });
        // Addresses meant for the system browser are recorded instead of opened.
        Platform::Actions().openUrl = [this](const std::string& url) { opened.push_back(url); };
    }
    ~WebPages() override {
        // listen_after_bind returns only once the server stops, so stopping comes before the join.
        // The join has to happen here, since destroying a std::thread that is still joinable ends
        // the program.
        StopServer(server);
        serving.join();
        views.Dispose();
        Engine::Reset();
        Platform::Reset();
        SceneFiles::SetFolder({});
    }

    // Runs up to 1000 frames of 0.02 s, which is 20 s of game time. The sleep of 1 ms gives the
    // server thread real time to answer. The condition is asked once more at the end, so a change
    // made by the last frame still counts.
    [[nodiscard]] static bool Await(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 1000 && !condition(); frame++) {
            Engine::Frame(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    httplib::Server server;
    std::thread serving;
    std::string address;
    std::vector<std::string> opened;
    ResourcesLoader loader{"."};
    ViewManager views{loader};
};

TEST_F(WebPages, OpenInAPopupAndLeadOnAndBack) {
    // "(broken" has an unclosed group and is no valid regular expression, yet the pages are
    // expected to load. "/shop$" holds back link 1, and "/(club|chat)" sends link 2 out of the
    // game.
    const Owned news =
        std::make_shared<WebViewPresenter>(views, address + "/news", "(broken", "/shop$", "/(club|chat)");
    news->Present();
    ASSERT_TRUE(Await([&] { return news->View() && !news->View()->loader->IsActive(); }));
    PopupWebView& popup = *news->View();
    // This has to stay a reference to the label's own string: "shows" reads it again at each call,
    // and a copy would show the first page forever.
    const auto& text = popup.webview->page->Object().Get<Label>()->ShownText();
    const auto tap = [&](const char* link) { popup.webview->page->onClick({}, link); };
    const auto shows = [&](std::string_view words) { return [&text, words] { return text.starts_with(words); }; };
    EXPECT_TRUE(text.starts_with("News")) << text;
    EXPECT_FALSE(popup.backBtn->Object().IsActive());

    tap("1");  // a blocked link
    tap("2");  // a link that leaves the game
    EXPECT_THAT(opened, testing::ElementsAre(address + "/club"));
    tap("0");
    ASSERT_TRUE(Await(shows("More")));
    EXPECT_TRUE(popup.backBtn->Object().IsActive());

    ASSERT_TRUE(Await([&] { return popup.Interactable(); }));
    // With a page to go back to, quitting returns to it and the popup stays. The second call finds
    // no earlier page and closes the popup.
    views.Quit();
    ASSERT_TRUE(Await(shows("News")));
    EXPECT_TRUE(news->IsPresenting());
    views.Quit();
    EXPECT_TRUE(Await([&] { return !news->IsPresenting(); }));

    news->Present();  // loads the page again
    ASSERT_TRUE(Await([&] { return !popup.loader->IsActive(); }));
    // No handler serves /gone, so the server answers 404 and a message takes the place of the
    // page.
    tap("3");
    EXPECT_TRUE(Await(shows("page_missing")));
}

}  // namespace
}  // namespace Korrund
