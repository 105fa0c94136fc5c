#pragma once

#include <chrono>
#include <deque>
#include <filesystem>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/Time.h"
#include "clientdll/Document.h"
#include "clientdll/GameData.h"
#include "clientdll/MetaPlayer.h"

namespace Korrund {

class PhoneMatch;
class Call;
class World;
struct Player;
struct User;

// This phone's connection to the world: its state, the logged-in player, pending requests and messages. Requests are
// carried out, and messages delivered, inside a later Trigger().
class Connection {
public:
    explicit Connection(std::filesystem::path worldFolder);
    ~Connection();

    void Trigger();
    void PassTime(double seconds);  // see World::Pass
    // Ends the player's search for a match when the game is closed. If it is killed, or another phone is changing the
    // world just then, the others notice a little later that his phone no longer reports.
    void Close();
    // Called when Trigger() has thrown, as it may then do in every frame: reports the fault once, and sends the player
    // to the error screen.
    void BreakDown(std::string fault);

    // --- called by the front end; the functions return whether the call was accepted, the outcome comes later
    bool EnterLogin();
    bool Login(std::function<const User*(World&)> findUser, std::string tracking);
    bool Send(std::string name, std::string body);
    // Cancels a request that hasn't reached the servers yet; false when there is none.
    bool TakeBack(std::string_view name);
    bool Execute(std::string_view command);  // runs a command of the developer console
    // An action whose outcome the player sees at once. Returns false when it is refused or the servers can't be
    // reached.
    bool Decide(const std::function<void(Call&)>& work);

    // --- for requests, commands and matches
    World& Servers();  // throws an Error when there is no world
    Player* Me();      // the logged-in player; null when there is none
    const std::string& State() const { return standing_.state; }
    void EnterState(std::string state);             // changes to one of the states that follow a login
    void Fail(std::string error);                   // the front end shows the error and leads back to the login
    void LogOut();                                  // the state stays until the front end leaves it
    void Tell(std::function<void()> message);       // calls the front end in the next Trigger(), before anything else
    void Print(std::string line);                   // writes to the developer console
    void Warn(std::string text);                    // logs an impossible request
    void ReportFault(std::string text);             // logs a fault of the program
    void Push(std::string name, std::string json);  // sends a push, after the changes of the document
    // Tells the player why what he asked for doesn't happen, when that shows only after the answer.
    void PushRefusal(std::string_view request, std::string error);
    // Changes the world later; with 0 as soon as possible. Dropped when the state or the player changes before. If
    // `work` throws, the player returns to the lobby.
    void After(double seconds, std::function<void()> work);
    // changes the world as soon as possible, even if the state or the player changes
    void Soon(std::function<void()> work);
    void SetOnline(bool online);
    void SetOutdated(bool outdated);

    const std::string& Error() const { return standing_.error; }
    std::int64_t ClockAhead();          // milliseconds from this device's clock to the servers' clock
    float CaughtUp();                   // how far the servers have come since this phone's start: 1 when they answer
    struct Conditions {                 // Settings of developers for tests.
        double latency = 0;             // seconds until a request is answered
        std::set<std::string> refused;  // names of requests that are refused
        bool isVeteran = false;         // every player who logs in becomes a veteran
    } conditions;
    Document document;
    GameData gameData;
    std::shared_ptr<PhoneMatch> match;  // null when this phone is in no match
    std::uint64_t lastMatch = 0;        // the last match that this phone has entered since the login

private:
    struct Sent {
        std::string name, body;
        Time time;
    };
    struct Pushed {
        std::string name, json;
    };
    struct Later {
        Time due;
        std::function<void()> work;
    };
    struct Standing {
        std::string state, loginState = "loggedout";
        std::string error;
        std::string player;        // Player::document.dbid
        std::vector<Later> later;  // work of After() for this state
    };

    bool Open();
    const char* Trouble();  // the error that keeps players from logging in; null when there is none
    bool IsLost();          // true when the line has been gone for longer than `Patience`
    void Report(DllStateCallback callback, std::string state);
    void ReportLogin(std::string state);
    void LetIn(const std::function<const User*(World&)>& findUser, const std::string& tracking);
    bool Answer(const std::string& name, const std::string& body);
    // Changes the world together with this phone's state: if `work` throws, both are restored, and the front end is
    // told nothing. Returns false, without calling `work`, while another phone is changing the world.
    bool Change(const std::function<void()>& work);
    void ChangeAtOnce(const std::function<void()>& work);  // the same, but waits for other phones for up to 10 seconds
    bool CatchUp();                                        // does the work that is due; returns false like Change()
    Time ReportIn();  // reports that the player is online; returns when the next report is due
    void NoteChange();
    void TakeWebQuestions();
    void TakeArrived();
    void DoAsked();
    void DoLater();
    void Refresh();
    void Compare(const Player& me);
    void Deliver();

    std::filesystem::path worldFolder_;
    std::unique_ptr<World> world_;
    bool online_ = true;
    Time patientUntil_;
    bool outdated_ = false;  // the servers require a newer version of the game
    Standing standing_;
    std::deque<Sent> underWay_;
    std::deque<std::function<bool()>> asked_;  // pending requests; each returns true when it is done
    std::vector<std::function<void()>> messages_;
    bool hasNewCards_ = false;
    std::vector<const char*> notices_;
    std::vector<Pushed> pushes_;  // pushes and results
    MetaDigest meta_;             // the player's native records as last reported
    std::uint64_t lastPush_ = 0;  // number of the last push that came through the world
    Time caughtUp_, nextDue_;
    static constexpr std::chrono::steady_clock::time_point WholeAbsence = std::chrono::steady_clock::time_point::max();
    std::chrono::steady_clock::time_point pieceEnd_ = WholeAbsence;  // when a frame must go on with other work
    std::int64_t maintenanceTold_ = -1;  // -1: nothing was reported yet, and the phone may remember an old notice
    bool changed_ = false;               // the world has changed since the last Refresh
    std::string lastBreakDown_;
    unsigned frame_ = 0;
};

}  // namespace Korrund
