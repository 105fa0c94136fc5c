#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "Tovrenn.Contract/clientdll.h"

// A phone that runs the real library in a folder of its own. Everything that the library reports is stored as lines:
//
//     start login, proxy lobby, error Error
//     SetPlayerNameResult {"result":""}
//     /game/player/name = "Mira"        a change of the document; += for a new value
class Phone {
public:
    // With `sharedWorld`, several phones play in the same world.
    explicit Phone(const std::filesystem::path& sharedWorld = {});
    ~Phone();
    Phone(const Phone&) = delete;
    Phone& operator=(const Phone&) = delete;

    template <class... Parameters, class... Arguments, class Result>
    Result Call(Result (*)(Parameters...), const char* name, Arguments... arguments) {
        Use();
        return reinterpret_cast<Result (*)(Parameters...)>(Find(name))(arguments...);
    }
#define NATIVE_CALL(phone, function, ...) \
    (phone).Call(static_cast<decltype(&::function)>(nullptr), #function __VA_OPT__(, ) __VA_ARGS__)

    void Start();
    void End();  // ends the game; Start() runs it again in the same folders
    // Runs up to 1000 frames until the library reports a line with this beginning. Returns that line, or all reported
    // lines if there is none.
    std::string Until(const std::string& line);
    void Frame();
    void LogIn(const std::string& user);  // starts the game and logs in, up to the lobby
    void Listen(const std::string& path);
    void Forget(const std::string& path);
    // After this call, `told` also contains the library's reports about matches: "instance Ranking", "player Mira",
    // "entity commando", "MatchState Combat", "tick" once for several in a row, "played 1008" followed by "at 0.5 3.5",
    // "says #smile".
    void FollowMatches();
    void FollowNotices();  // `told` also contains "CardsUpdate", "PlayerUpdate", …
    std::string Doc(const std::string& path) {
        return NATIVE_CALL(*this, JsonDocFind, path.c_str());
    }
    bool Send(const std::string& name, const std::string& json) {
        return NATIVE_CALL(*this, SendJsonRPC, name.c_str(), json.c_str());
    }
    bool Command(const std::string& line) {
        return NATIVE_CALL(*this, ExecDevConsoleCmd, line.c_str());
    }
    // Changes a file of the world without the library.
    void Sql(const char* statement, const char* file = "world/world.db") const;

    std::vector<std::string> told;
    DllMatchTickData tick{};  // the last tick, without its texts
    bool isOptIn = false;     // belongs to the last match
    std::uint64_t matchId = 0;
    const std::filesystem::path folder;
    const std::filesystem::path world;  // empty: the world is inside `folder`

private:
    void* Find(const char* name);
    void Use();  // stores the running phone, because the library's callbacks don't say which phone called

    void* library_ = nullptr;
};
