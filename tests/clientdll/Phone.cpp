#include "tests/clientdll/Phone.h"
#include "tests/Places.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>

namespace {

Phone* running = nullptr;

void Told(std::string line) {
    running->told.push_back(std::move(line));
}

void DocumentChanged(const char*, const char* key, const char* value, std::uint32_t existed) {
    Told(key + std::string(existed ? " = " : " += ") + value);
}

std::filesystem::path FreshFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "phone-XXXXXX").string();
    return mkdtemp(name.data());
}

}  // namespace

Phone::Phone(const std::filesystem::path& sharedWorld) : folder(FreshFolder()), world(sharedWorld) {
    // A copy of the library has its own statics, like another phone.
    const auto copy = folder / "libclientdll.so";
    std::filesystem::copy_file(Places::ClientLibrary(), copy);
    std::filesystem::create_directory_symlink(Corvane::ProgramFolder() / "content", folder / "content");
    library_ = dlopen(copy.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!library_) throw std::runtime_error(dlerror());
    NATIVE_CALL(*this, SetStartStateFunction, [](const char* now, const char*) { Told("start " + std::string(now)); });
    NATIVE_CALL(*this, SetProxyStateFunction, [](const char* now, const char*) { Told("proxy " + std::string(now)); });
    NATIVE_CALL(*this, SetErrorStateFunction, [](const char* now, const char*) { Told("error " + std::string(now)); });
    NATIVE_CALL(*this, SetWarningFunction, [](const char* text) { Told("warning " + std::string(text)); });
    NATIVE_CALL(*this, SetErrorFunction, [](const char* text) { Told("fault " + std::string(text)); });
    NATIVE_CALL(*this, SetConsoleLogFunction, [](const char* text) { Told("console " + std::string(text)); });
    NATIVE_CALL(*this, SetReciveJsonRPCFunction, [](const char* name, const char* json) -> DllFlag {
        Told(name + (" " + std::string(json)));
        return true;
    });
    NATIVE_CALL(*this, SetWriteKeyValueFunction, [](const char* key, const char* value) -> DllFlag {
        Told("setting " + std::string(key) + " " + value);
        return true;
    });
}

Phone::~Phone() {
    End();
    dlclose(library_);
    std::filesystem::remove_all(folder);
}

void* Phone::Find(const char* name) {
    void* found = dlsym(library_, name);
    if (!found) throw std::runtime_error(dlerror());
    return found;
}

void Phone::Use() {
    running = this;
}

void Phone::Start() {
    world.empty() ? unsetenv("MIREVALE_WORLD") : setenv("MIREVALE_WORLD", world.c_str(), 1);
    EXPECT_TRUE(NATIVE_CALL(*this, AppStart, folder.c_str()));
}

void Phone::End() {
    NATIVE_CALL(*this, AppEnd);
}

void Phone::Frame() {
    NATIVE_CALL(*this, AppTrigger);
}

std::string Phone::Until(const std::string& line) {
    for (int frame = 0; frame < 1000; frame++) {
        const auto starts = [&](const std::string& t) { return t.starts_with(line); };
        const auto found = std::find_if(told.begin(), told.end(), starts);
        if (found != told.end()) {
            const std::string whole = *found;
            told.erase(told.begin(), found + 1);
            return whole;
        }
        Frame();
    }
    std::string all = "only this was told:";
    for (const std::string& t : told) all += "\n" + t;
    return all;
}

void Phone::LogIn(const std::string& user) {
    Start();
    EXPECT_TRUE(NATIVE_CALL(*this, EnterLoginScreen));
    EXPECT_EQ(Until("start login"), "start login");
    EXPECT_TRUE(NATIVE_CALL(*this, UserIdLogin, user.c_str(), "{}"));
    EXPECT_EQ(Until("proxy lobby"), "proxy lobby");
}

void Phone::Sql(const char* statement, const char* file) const {
    sqlite3* database = nullptr;
    sqlite3_open((folder / file).c_str(), &database);
    EXPECT_EQ(sqlite3_exec(database, statement, nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(database);
    sqlite3_close(database);
}

void Phone::Listen(const std::string& path) {
    EXPECT_TRUE(NATIVE_CALL(*this, JsonDocAddListener, path.c_str(), DocumentChanged));
}

void Phone::Forget(const std::string& path) {
    NATIVE_CALL(*this, JsonDocRemListener, path.c_str(), DocumentChanged);
}

void Phone::FollowNotices() {
    NATIVE_CALL(*this, SetMetaCallbackFunction, [](const char* type, const char* notice) {
        EXPECT_STREQ(type, "MetaPlayer");
        Told(notice);
    });
}

void Phone::FollowMatches() {
    NATIVE_CALL(*this, SetMatchCallbackFunction,
                [](const char* type, const char* param) { Told(type + (" " + std::string(param))); });
    NATIVE_CALL(*this, SetMatchShowInstanceFunction, [](std::uint64_t, DllMatchInstanceData instance) {
        running->isOptIn = instance.optInKi;
        running->matchId = instance.matchId;
        Told("instance " + std::string(instance.type));
    });
    NATIVE_CALL(*this, SetMatchHideInstanceFunction, [](std::uint64_t) { Told("no instance"); });
    NATIVE_CALL(*this, SetMatchLogicTickFunction, [](DllMatchTickData tick) {
        running->tick = tick;
        if (running->told.empty() || running->told.back() != "tick") Told("tick");
    });
    NATIVE_CALL(*this, SetMatchAddPlayerFunction, [](std::uint64_t, DllMatchPlayerData player) {
        Told((player.isHuman ? "player " : "bot ") + std::string(player.name));
    });
    NATIVE_CALL(*this, SetMatchRemSpectatorFunction, [](std::uint64_t) { Told("no spectator"); });
    NATIVE_CALL(*this, SetMatchAddSpectatorFunction, [](std::uint64_t, DllMatchSpectatorData spectator) {
        Told("spectator " + std::string(spectator.name));
    });
    // The entity's attributes must be available in this call.
    NATIVE_CALL(*this, SetMatchShowEntityFunction,
                [](std::uint64_t id, DllMatchEntityData entity, float, float, float, float) {
                    DllMatchEntityAttributes attributes{};
                    const bool isKnown = NATIVE_CALL(*running, GetMatchEntityAttr, id, &attributes);
                    Told((isKnown && attributes.health > 0 ? "entity " : "unknown ") + std::string(entity.assetId));
                });
    NATIVE_CALL(*this, SetMatchCardPlayedFunction, [](std::uint64_t, std::uint64_t card, float x, float y, double) {
        Told("played " + std::to_string(card));
        Told((std::ostringstream() << "at " << x << " " << y).str());
    });
    NATIVE_CALL(*this, SetMatchReciveChatMsgFunction,
                [](std::uint64_t, const char* text) { Told("says " + std::string(text)); });
}
