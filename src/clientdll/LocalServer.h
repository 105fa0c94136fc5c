#pragma once

#include <atomic>
#include <string>

namespace Korrund {

// What servers elsewhere would answer over HTTP, on this machine only. It starts with the first use and runs until the
// program ends. It answers on threads of its own: what touches the world is asked through WebQuestions.
//
// "cdn/" and "storage/" are the two mirrors that have the content a game downloads, "game-login/" the account server,
// "wallet/", "chain/" and "game-web3/" all that has to do with wallets.
class LocalServer {
public:
    static LocalServer& Get();

    const std::string& Address() const { return address_; }  // "http://127.0.0.1:4711/"

    // What is wrong with the first mirror, for tests.
    enum class Trouble { None, Off, Cut, Damaged };
    std::atomic<Trouble> trouble = Trouble::None;
    std::atomic<int> bandwidth = 0;  // bytes a second for each download; 0: as fast as it goes

private:
    LocalServer();

    std::string address_;
};

}  // namespace Korrund
