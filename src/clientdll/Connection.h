#pragma once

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

// This phone's line to the world: its state, who is logged in, what it has asked and what it is to be told. All that it
// asks is done, and all that it is told arrives, inside a later Trigger().
class Connection {
public:
    explicit Connection(std::filesystem::path worldFolder);
    ~Connection();

    void Trigger();
    void PassTime(double seconds);  // see World::Pass
    // After a Trigger that threw, as each next one may: tells why, once, and sends the player to the error screen.
    void BreakDown(std::string fault);

    // --- what the front end asks; the answer is whether it was accepted, the outcome comes later
    bool EnterLogin();
    bool Login(std::function<const User*(World&)> findUser, std::string tracking);
    bool Send(std::string name, std::string body);
    bool TakeBack(std::string_view name);    // a request that hasn't arrived yet; false when there is none
    bool Execute(std::string_view command);  // of the developer console
    // What the player does and hears of at once. False when it is refused or the servers are out of reach.
    bool Decide(const std::function<void(Call&)>& work);

    // --- what requests, commands and matches use
    World& Servers();  // an Error when there is no world
    Player* Me();      // who is logged in; null when nobody is
    const std::string& State() const { return standing_.state; }
    void EnterState(std::string state);             // one of those that follow a login
    void Fail(std::string error);                   // the front end shows it and leads back to the login
    void LogOut();                                  // the state stays until the front end leaves it
    void Tell(std::function<void()> message);       // calls the front end in its next turn, before all else
    void Print(std::string line);                   // on the developer console
    void Warn(std::string text);                    // somebody asked for what can't be
    void ReportFault(std::string text);             // something is broken here
    void Push(std::string name, std::string json);  // a message that answers no request; behind the document
    // Changes the world later, with 0 at the next chance, unless the state or the player changes before. When that
    // throws, the player is back in the lobby.
    void After(double seconds, std::function<void()> work);
    void Soon(std::function<void()> work);  // changes the world at the next chance, whatever else happens
    void SetOnline(bool online);
    void SetOutdated(bool outdated);

    const std::string& Error() const { return standing_.error; }
    std::int64_t ClockAhead();          // milliseconds from this device's clock to the servers'
    struct Conditions {                 // as developers have set them
        double latency = 0;             // seconds until a request is answered
        std::set<std::string> refused;  // names of requests
        bool isVeteran = false;         // whoever logs in here is made one
    } conditions;
    Document document;
    GameData gameData;
    std::shared_ptr<PhoneMatch> match;  // null when this phone is in none
    std::uint64_t lastMatch = 0;        // in which it has taken a seat since the login

private:
    struct Sent {
        std::string name, body;
        Corvane::Time time;
    };
    struct Pushed {
        std::string name, json;
    };
    struct Later {
        Corvane::Time due;
        std::function<void()> work;
    };
    struct Standing {
        std::string state, loginState = "loggedout";
        std::string error;
        std::string player;        // Player::document.dbid
        std::vector<Later> later;  // of this state
    };

    bool Open();
    const char* Trouble();  // the error that keeps players out; null when there is none
    bool IsLost();          // the line, for longer than a player should be spared
    void Report(DllStateCallback callback, std::string state);
    void ReportLogin(std::string state);
    void LetIn(const std::function<const User*(World&)>& findUser, const std::string& tracking);
    bool Answer(const std::string& name, const std::string& body);
    // Changes the world, and with it how this phone stands to it: when that throws, nothing of either stays, and the
    // front end hears nothing. False, with nothing done, while another phone is changing the world.
    bool Change(const std::function<void()>& work);
    void ChangeAtOnce(const std::function<void()>& work);  // waits for another phone, 10 seconds at most
    bool CatchUp();                                        // with the clock; false as above
    Corvane::Time ReportIn();                              // that the player is online; answers when that is due again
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
    Corvane::Time patientUntil_;
    bool outdated_ = false;  // the servers want a newer game
    Standing standing_;
    std::deque<Sent> underWay_;
    std::deque<std::function<bool()>> asked_;  // each answers whether it is done
    std::vector<std::function<void()>> messages_;
    bool hasNewCards_ = false;
    std::vector<const char*> notices_;
    std::vector<Pushed> pushes_;  // and answers
    MetaDigest meta_;             // of the player, as he was last told
    std::uint64_t lastPush_ = 0;  // the number of the last that came through the world
    Corvane::Time caughtUp_, nextDue_;
    std::int64_t maintenanceTold_ = -1;  // nothing yet: what the phone remembers may be old
    bool changed_ = false;               // the world, since the last Refresh
    std::string lastBreakDown_;
    unsigned frame_ = 0;
};

}  // namespace Korrund
