/*
 * Runs an HTTP server inside the game's process, on a port of this machine only, for downloads,
 * news, fonts, pictures, accounts, community and wallets. Files are read from folders and sent
 * directly or, for downloads and fonts, in parts at a limited speed. Requests about accounts,
 * community and wallets become questions that WebQuestions answers with access to the world. The
 * first call of Get registers the routes, binds the port and starts the thread that listens.
 */
#include "clientdll/LocalServer.h"

#include <httplib.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <thread>

#include "base/Error.h"
#include "base/Files.h"
#include "clientdll/AccountServer.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/GameData.h"
#include "clientdll/wallets/WalletServer.h"

namespace Korrund {
namespace {

constexpr std::size_t partSize = 16384;

// A path with a part that IsPlainName rejects is treated like a missing file, so callers need only
// one check.
std::optional<std::string> ReadBelow(const std::filesystem::path& folder, const std::filesystem::path& file) {
    for (const auto& step : file)
        if (!IsPlainName(step.string())) return std::nullopt;
    return ReadFile(folder / file);
}

// Content for download lies beside the content that is shipped with the game.
std::filesystem::path MirrorFolder() {
    // The variable replaces the content folder only when it is set and not empty.
    const char* content = std::getenv("MIREVALE_CONTENT");
    return (content && *content ? std::filesystem::path(content) : FindContentFolder()) / "mirror";
}

// Sends a file in parts, limited by the server's bandwidth.
void Send(const LocalServer& server, httplib::Response& answer, const std::string& contents, std::size_t end) {
    // The full size is announced even when `end` is smaller, so the client can tell that the
    // download broke off. The lambda keeps its own copy of the contents, because it runs after the
    // handler has returned.
    answer.set_content_provider(
        contents.size(), "application/octet-stream",
        [&server, contents, end](std::size_t from, std::size_t, httplib::DataSink& sink) {
            // With 40000 bytes and `end` at 20000, parts of 16384 and 3616 bytes are sent before
            // this ends the transfer.
            if (from >= end) return false;  // simulates a broken connection
            const std::size_t size = std::min(partSize, end - from);
            // The speed is read for each part, so a change affects downloads that are under way.
            // At 65536 bytes per second, a full part waits a quarter of a second; 0 means no
            // limit.
            if (const int speed = server.bandwidth; speed > 0)
                std::this_thread::sleep_for(std::chrono::duration<double>(static_cast<double>(size) / speed));
            return sink.write(contents.data() + from, size);
        });
}

void Answer(httplib::Response& answer, WebQuestions::Question question) {
    const WebAnswer given = WebQuestions::Ask(std::move(question));
    // Ask() has already returned, so the wait delays just this answer, on a thread of the HTTP
    // server.
    std::this_thread::sleep_for(std::chrono::duration<double>(given.seconds));
    answer.status = given.status;
    answer.set_content(given.text, given.text.starts_with('{') ? "application/json" : "text/plain");
}

// `service` gets the match of the path's first group, and the query.
httplib::Server::Handler FromTheWorld(WebAnswer (*service)(World&, const std::string&, const WebQuery&)) {
    return [service](const httplib::Request& request, httplib::Response& answer) {
        // The question gets copies of the name and the query and so doesn't depend on the request
        // object.
        Answer(answer, [service, name = request.matches[1].str(), query = request.params](World& world) {
            return service(world, name, query);
        });
    };
}

void FromWallets(const httplib::Request& request, httplib::Response& answer) {
    // Unlike the other questions, this one carries the body too, since wallet requests also come
    // as POST.
    Answer(answer, [path = request.matches[1].str(), query = request.params, body = request.body](World& world) {
        return AnswerWalletRequest(world, path, query, body);
    });
}

}  // namespace

// The first call starts the server. If the constructor throws, the next call tries again.
LocalServer& LocalServer::Get() {
    static auto* server = new LocalServer;  // never destroyed: its threads run until the end of the program
    return *server;
}

LocalServer::LocalServer() {
    auto* server = new httplib::Server;
    // Each connection serves one request and is closed, so idle ones don't occupy the server's
    // threads.
    server->set_keep_alive_max_count(1);
    server->Get("/(cdn|storage)/AssetBundles/(.+)",
                [this, folder = MirrorFolder()](const httplib::Request& request, httplib::Response& answer) {
                    // Simulated trouble affects "cdn" alone; the same files under "storage" always
                    // arrive as they are.
                    const Trouble now = request.matches[1] == "cdn" ? trouble.load() : Trouble::None;
                    std::optional<std::string> contents = ReadBelow(folder, request.matches[2].str());
                    if (!contents || now == Trouble::Off) {
                        // A missing file gives 404 even while the service is switched off.
                        answer.status = contents ? 503 : 404;
                        return;
                    }
                    // Flips one bit in the middle. The size stays right, so only a check of the
                    // contents reveals the damage.
                    if (now == Trouble::Damaged) contents->at(contents->size() / 2) ^= 1;
                    Send(*this, answer, *contents, now == Trouble::Cut ? contents->size() / 2 : contents->size());
                });
    server->Get("/news/",
                [folder = FindContentFolder() / "news"](const httplib::Request& request, httplib::Response& answer) {
                    // For "lang=en" this reads en.html; a language without a page gets index.html.
                    std::optional<std::string> page = ReadBelow(folder, request.get_param_value("lang") + ".html");
                    if (!page) page = ReadFile(folder / "index.html");
                    if (page)
                        answer.set_content(*page, "text/html; charset=utf-8");
                    else
                        answer.status = 404;
                });
    // The fonts lie beside the content folder, not in it. The bandwidth limits them, but simulated
    // trouble doesn't.
    server->Get("/pkgs/(.+)", [this, folder = FindContentFolder().parent_path() / "fonts/pkgs"](
                                  const httplib::Request& request, httplib::Response& answer) {
        if (const std::optional<std::string> pack = ReadBelow(folder, request.matches[1].str()))
            Send(*this, answer, *pack, pack->size());
        else
            answer.status = 404;
    });
    server->Get("/ip", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(request.remote_addr, "text/plain");
    });
    server->Get("/game-login/([a-z]+)", FromTheWorld(AnswerAccountRequest));
    server->Get("/game-community(/[a-z/]+)", FromTheWorld(AnswerCommunityRequest));
    // The outer group comes first, so matches[1] is the path without its leading slash:
    // "/wallet/a/b" gives "wallet/a/b".
    constexpr const char* ofWallets = "/((wallet|chain|game-web3)/.+)";
    server->Get(ofWallets, FromWallets);
    server->Post(ofWallets, FromWallets);
    server->Get("/avatars/([a-z]+)\\.png", [folder = FindContentFolder() / "pictures"](const httplib::Request& request,
                                                                                       httplib::Response& answer) {
        // The pattern admits only small letters, so the name can't contain a slash or a dot and
        // isn't passed through ReadBelow.
        if (const auto picture = ReadFile(folder / ("wallet-avatar-" + request.matches[1].str() + ".png")))
            answer.set_content(*picture, "image/png");
        else
            answer.status = 404;
    });
    // The system chooses a free port. Binding it here, before the thread starts, makes the address
    // known when the constructor returns and lets a failure reach the caller.
    const int port = server->bind_to_any_port("127.0.0.1");
    if (port <= 0) throw Error("no port for the services on this machine");
    address_ = "http://127.0.0.1:" + std::to_string(port) + "/";
    // The thread is never joined, and the server object is never deleted, because both serve until
    // the program ends.
    std::thread([server] { server->listen_after_bind(); }).detach();
}

}  // namespace Korrund
