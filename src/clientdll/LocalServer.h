#pragma once

#include <atomic>
#include <string>

namespace Korrund {

// Simulates web servers on this machine. It starts with the first use and runs until the program ends. Requests are
// answered on threads of its own; what needs the world goes through WebQuestions.
//
// "cdn/" and "storage/" are two mirrors of downloadable content, "game-login/" is the account server, "wallet/",
// "chain/" and "game-web3/" belong to wallets.
class LocalServer {
public:
    static LocalServer& Get();

    const std::string& Address() const { return address_; }  // "http://127.0.0.1:4711/"

    // A simulated fault of the first mirror, for tests.
    enum class Trouble { None, Off, Cut, Damaged };
    std::atomic<Trouble> trouble = Trouble::None;
    std::atomic<int> bandwidth = 0;  // limit in bytes a second for each download; 0: unlimited

private:
    LocalServer();

    std::string address_;
};

}  // namespace Korrund
