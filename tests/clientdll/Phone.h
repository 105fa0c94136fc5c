#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "Tovrenn.Contract/clientdll.h"

// A phone that runs the real library, in a folder of its own. What the library tells is kept as lines:
//
//     start login, proxy lobby, error Error
//     SetPlayerNameResult {"result":""}
//     /game/player/name = "Mira"        a change of the document; += for what is new
class Phone {
public:
    // Its world is its own, unless it shares one.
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
    void End();  // Start() runs it again, in the same folders
    // Runs frames until the library has told a line that starts so, 1000 at most; answers the line, or what was told.
    std::string Until(const std::string& line);
    void Frame();
    void LogIn(const std::string& user);  // from the start to the lobby
    void Listen(const std::string& path);
    void Forget(const std::string& path);
    // From now on `told` has what the library reports of matches, too: "instance Ranking", "player Mira", "entity
    // commando", "MatchState Combat", "tick" once for several in a row, "played 1008" with "at 0.5 3.5" behind it,
    // "says #smile".
    void FollowMatches();
    void FollowNotices();  // and "CardsUpdate", "PlayerUpdate", …
    std::string Doc(const std::string& path) {
        return NATIVE_CALL(*this, JsonDocFind, path.c_str());
    }
    bool Send(const std::string& name, const std::string& json) {
        return NATIVE_CALL(*this, SendJsonRPC, name.c_str(), json.c_str());
    }
    bool Command(const std::string& line) {
        return NATIVE_CALL(*this, ExecDevConsoleCmd, line.c_str());
    }
    void Sql(const char* statement) const;  // to its own world's file, past the library

    std::vector<std::string> told;
    DllMatchTickData tick{};  // the last one, without its texts
    bool isOptIn = false;     // of the last match
    std::uint64_t matchId = 0;
    const std::filesystem::path folder;
    const std::filesystem::path world;  // empty: inside `folder`

private:
    void* Find(const char* name);
    void Use();  // callbacks have no place for "whose": the phone that runs is noted

    void* library_ = nullptr;
};
