/*
 * Plays the game's servers for the front end, on top of a world that other phones may change too.
 * Trigger() runs once per frame: it moves requests whose latency has passed from underWay_ to
 * asked_, carries out asked_ and the delayed work, compares the player with what the front end
 * knows, and delivers the outcome. Work goes through Change(), which first brings the world up to
 * the present. A false from such work means "not possible yet", and the queues keep it for another
 * try. Callbacks are not called on the spot but queued in messages_, pushes_ and notices_.
 */
#include "clientdll/Connection.h"

#include <algorithm>
#include <thread>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/Callbacks.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Pushes.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"
#include "clientdll/WebQuestions.h"
#include "clientdll/World.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/Matches.h"
#include "clientdll/match/PhoneMatch.h"
#include "clientdll/match/Watching.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {
namespace {

constexpr double Patience = 5;  // seconds for which the line may be gone before the player is told
// After a long absence, each frame spends that much time on catching up. A tenth of it is needed to store all players.
constexpr std::chrono::milliseconds CatchUpPiece{250};

}  // namespace

Connection::Connection(std::filesystem::path worldFolder) : worldFolder_(std::move(worldFolder)) {
    // A failure here doesn't throw: Open() reports the fault and world_ stays empty until a later
    // Open() succeeds.
    Open();
    Report(TheCallbacks().startState, "intro");
}

Connection::~Connection() = default;

bool Connection::Open() {
    if (world_) return true;
    try {
        gameData.Load();
        CheckServerNumbers();
        // The world is kept in a local variable until everything has succeeded, so a failed
        // attempt leaves world_ empty and can be repeated.
        auto world = std::make_unique<World>(worldFolder_);
        world->reportFault = [this](const std::string& fault) { ReportFault(fault); };
        world->warn = [this](const std::string& text) { Warn(text); };
        world->Now();  // throws when the servers' record is damaged
        world_ = std::move(world);
        return true;
    } catch (const std::exception& error) {
        ReportFault(error.what());
        return false;
    }
}

// Throws without a world. Code that can run before Open() has succeeded tests world_ first.
World& Connection::Servers() {
    if (!world_) throw Corvane::Error("there is no world in " + worldFolder_.string());
    return *world_;
}

Player* Connection::Me() {
    return standing_.player.empty() ? nullptr : Servers().players.Find(standing_.player);
}

void Connection::Close() {
    // Uses the world's own Change(), without catching up first, and tries it only once.
    if (standing_.state == "requestmatch")
        std::ignore = Servers().Change([this] { EndSearch(Servers(), standing_.player); });
}

// --- states

void Connection::Report(DllStateCallback callback, std::string state) {
    // Delayed work belongs to the state in which it was planned, so a new state cancels it.
    // Whoever plans work for the new state must call After() after this.
    const std::string previous = std::exchange(standing_.state, state);
    standing_.later.clear();
    if (callback) Tell([=] { callback(state.c_str(), previous.c_str()); });
}

// Unlike Report(), this keeps the delayed work and stays silent when the state is the same, so
// logging out twice is told once.
void Connection::ReportLogin(std::string state) {
    const std::string previous = std::exchange(standing_.loginState, state);
    const DllStateCallback callback = TheCallbacks().loginState;
    if (callback && state != previous) Tell([=] { callback(state.c_str(), previous.c_str()); });
}

void Connection::EnterState(std::string state) {
    Report(TheCallbacks().proxyState, std::move(state));
}

void Connection::Fail(std::string error) {
    standing_.error = std::move(error);
    LogOut();
    Report(TheCallbacks().errorState, "Error");
}

void Connection::LogOut() {
    // Only queued, since a logout can happen outside a change of the world. The player's id is
    // copied because it is cleared below.
    if (standing_.state == "requestmatch") Soon([this, me = standing_.player] { EndSearch(Servers(), me); });
    // Pending requests end with the connection. Otherwise they could be carried out for the next player.
    if (!standing_.player.empty()) underWay_.clear();
    lastMatch = 0;
    CloseMatch(*this);
    standing_.player.clear();
    standing_.later.clear();
    ReportLogin("loggedout");
}

// The order decides which trouble is named when there are several. A null pointer means that there
// is none.
const char* Connection::Trouble() {
    if (IsLost()) return "Disconnect";
    if (outdated_) return "VersionMismatch";
    return Servers().Server().maintenanceEnd > Servers().Now().milliseconds ? "Unknown" : nullptr;
}

bool Connection::EnterLogin() {
    const bool isOpen = Open();
    LogOut();
    Report(TheCallbacks().startState, "login");
    return isOpen;
}

bool Connection::Login(std::function<const User*(World&)> findUser, std::string tracking) {
    // While a login is under way the state is "authenticating", so a second call is turned down
    // here.
    if (standing_.state != "login" || standing_.loginState != "loggedout" || !Open()) return false;
    ReportLogin("authenticating");
    // DoLater() carries this out inside Change(), so LetIn() finds a world that is up to date. If
    // the world isn't ready, it is tried again in a later frame.
    After(0, [this, findUser = std::move(findUser), tracking = std::move(tracking)] { LetIn(findUser, tracking); });
    return true;
}

void Connection::LetIn(const std::function<const User*(World&)>& findUser, const std::string& tracking) {
    if (const char* trouble = Trouble()) return Fail(trouble);
    const User* user = findUser(Servers());
    Player* player = user ? Servers().players.Find(user->player) : nullptr;
    if (!player) return Fail("LoginRefused");
    player->tracking = tracking;
    if (conditions.isVeteran) MakeVeteran(*player);
    // Needed here because CatchUp() only takes care of the player who is logged in, and
    // standing_.player is still empty.
    CatchUpPlayer(Servers(), *player);
    for (const CardData& card : player->document.cards)
        if (!StaticDataManager::GetEntityComponent<GCard>(card.entity))
            Warn(player->document.name + " owns a card that no longer exists: " + std::to_string(card.entity));
    EndSearch(Servers(), user->player);  // left by a phone that was killed: it would draw the player out of the lobby
    // The document, the digest and the last push number are the starting point from which
    // Compare() works. Pushes stored before the login are skipped by starting after the last of
    // them.
    document.Begin("/game/player", DocumentText(Servers(), *player));
    meta_ = MetaDigest::Of(*player);
    const std::vector<StoredPush> missed = PushesAfter(Servers(), user->player, 0);
    lastPush_ = missed.empty() ? 0 : missed.back().number;
    standing_.player = user->player;
    ReportLogin("loggedin");
    // A player who already has a seat in a match goes there instead of to the lobby.
    if (!TakeSeat(*this)) EnterState("lobby");
}

void Connection::SetOnline(bool online) {
    // Only the moment when the line goes starts the wait; repeated reports of being offline don't
    // prolong it.
    if (online_ && !online) patientUntil_ = Servers().Now().AddSeconds(Patience);
    online_ = online;
    if (match) match->isConnected = online;
}

bool Connection::IsLost() {
    // Without a player the loss counts at once. With one, a line that went at 12:00:00 counts as
    // lost from 12:00:05, unless it is back before.
    return !online_ && (standing_.player.empty() || patientUntil_ <= Servers().Now());
}

void Connection::SetOutdated(bool outdated) {
    outdated_ = outdated;
}

void Connection::PassTime(double seconds) {
    if (world_) world_->Pass(seconds);
}

float Connection::CaughtUp() {
    // Progress is shown only until the world has been caught up for the first time. Without a
    // world or after a breakdown the result is 1, so that nobody waits for an end that may not
    // come.
    if (!world_ || caughtUp_ != Time() || !lastBreakDown_.empty()) return 1;
    return frame_ > 0 ? Korrund::CaughtUp(*world_) : 0;
}

std::int64_t Connection::ClockAhead() {
    return world_ ? world_->Now() - Time::Now() : 0;
}

// --- requests

bool Connection::Send(std::string name, std::string body) {
    if (!online_ || !Open()) return false;
    // The time stamp is the world's, since TakeArrived() compares it with the world's clock.
    underWay_.push_back({std::move(name), std::move(body), world_->Now()});
    return true;
}

bool Connection::TakeBack(std::string_view name) {
    // Reaches only requests still on their way. Those that TakeArrived() has moved to asked_ will
    // be carried out.
    return std::erase_if(underWay_, [&](const Sent& sent) { return sent.name == name; }) > 0;
}

// Takes the requests that have arrived, in their order. Those that a clock change has left in the future arrive at
// once.
void Connection::TakeArrived() {
    if (!online_) return;
    const Time now = world_->Now();
    for (; !underWay_.empty(); underWay_.pop_front()) {
        const Time sent = underWay_.front().time;
        // With a latency of 0.2, a request sent at 10.0 stays until 10.2. The first one that
        // hasn't arrived ends the loop, so none overtakes another.
        if (sent <= now && now < sent.AddSeconds(conditions.latency)) return;
        asked_.push_back([this, request = std::move(underWay_.front())] { return Answer(request.name, request.body); });
    }
}

// Returns false when the world couldn't be changed yet; the request then stays first in asked_ and
// is answered in a later attempt.
bool Connection::Answer(const std::string& name, const std::string& body) {
    // Earlier pushes go before the result, which may contain their effect already.
    if (Servers().ChangedByOthers()) NoteChange();
    if (Me() && !PushesAfter(Servers(), standing_.player, lastPush_).empty()) Compare(*Me());

    const Request* request = Request::Find(name);
    // Starts as a refusal, so that an unknown request, one listed in conditions.refused and one
    // that throws a Refusal need no further handling.
    std::optional<Response> response = Response(Refused());
    const std::size_t place = pushes_.size();  // the result goes before the pushes that the request causes
    const bool isKnown = request && request->answer;
    if (!isKnown)
        ReportFault(name + ": the servers know no such request");  // a fault of the program, not of the player
    try {
        Call call(*this);
        if (isKnown && !conditions.refused.contains(name) && !Change([&] { request->Run(call, body, response); }))
            return false;
    } catch (const Refusal&) {  // `response` holds the refusal
    } catch (const std::exception& error) {
        Warn(name + ": " + error.what());
        // The request may have altered the response before it failed, so it is set anew.
        response = Response(Refused());
    }
    std::vector<Pushed> answers;
    // A notice gets no result of its own. If a response is present, its `result` is passed on as
    // the error, in a general push unless the request is quiet, and under the name in refusedAs if
    // there is one.
    if (response && !(request && request->isNotice)) {
        answers.push_back({ResultNameOf(name), std::move(response->json)});
    } else if (response) {
        const std::string error = FromJson<RPCResponse>(response->json).result;
        if (!request->isQuiet)
            answers.push_back({std::string(Pushes::RequestRefused.name), ToJson(RefusedRequest{name, error})});
        if (!request->refusedAs.empty())
            answers.push_back({std::string(request->refusedAs), std::move(response->json)});
    }
    // If two pushes were waiting and the request caused three more, the result is inserted at
    // index 2, between them.
    pushes_.insert(pushes_.begin() + static_cast<std::ptrdiff_t>(place), std::make_move_iterator(answers.begin()),
                   std::make_move_iterator(answers.end()));
    return true;
}

void Connection::ChangeAtOnce(const std::function<void()>& work) {
    // For callers that need the outcome now and can't be queued. It blocks the thread for up to
    // 10,000 waits of 1 ms.
    for (int waited = 0; waited < 10'000; waited++) {
        if (Change(work)) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    throw Corvane::Error("the world's database has been locked by another phone for 10 seconds");
}

bool Connection::Decide(const std::function<void(Call&)>& work) {
    // world_ must be tested first, because Trouble() reads from the world.
    if (!world_ || !online_ || standing_.player.empty() || Trouble()) return false;
    try {
        Call call(*this);
        ChangeAtOnce([&] { work(call); });
        return true;
    } catch (const Refusal&) {
        return false;
    }
}

bool Connection::Execute(std::string_view line) {
    const std::string_view name = line.substr(0, line.find(' '));
    // For "seed 42" this gives "42". For a bare "seed", size + 1 is 5 and would lie beyond the
    // end, where substr() throws; the minimum makes it an empty text.
    const std::string_view arguments = line.substr(std::min(line.size(), name.size() + 1));
    const auto& all = Command::All();
    const auto command = std::find_if(all.begin(), all.end(), [&](const Command& c) { return c.name == name; });
    try {
        if (command == all.end()) throw Corvane::Error("there is no such command");
        ChangeAtOnce([&] { command->run(*this, arguments); });
        return true;
    } catch (const std::exception& error) {
        Print(std::string(name) + ": " + error.what());
        return false;
    }
}

// Nothing is read from the world in frames in which nothing is due and nothing has changed. As long as nobody is logged
// in, a long absence takes several frames, and whoever waits for the servers sees the progress.
bool Connection::CatchUp() {
    World& world = Servers();
    const Time now = world.Now();
    // A clock that was set back to before caughtUp_ also leads past this line.
    if (caughtUp_ <= now && now < nextDue_) return true;
    Time next;
    bool isDone = false;
    const auto mustPause = [this] { return standing_.player.empty() && std::chrono::steady_clock::now() >= pieceEnd_; };
    const auto work = [&] {
        Populate(world);
        next = CatchUpWorld(world, mustPause);
        // CatchUpWorld() returns the time of the next event. If that isn't in the future, it has
        // paused early and the next frame continues.
        isDone = next > now;
        if (Player* me = Me()) next = std::min(next, CatchUpPlayer(world, *me));
    };
    // caughtUp_ and nextDue_ are set only after complete success, so an interrupted attempt is
    // taken up again.
    if (!LiveOn(world, work) || !isDone) return false;
    caughtUp_ = now;
    nextDue_ = std::min(next, ReportIn());
    changed_ = true;
    return true;
}

Time Connection::ReportIn() {
    Time next;  // 1970, so due at once, if another phone is changing the world
    if (!Me()) return Never;
    try {
        // If this change can't be made, `next` stays at 1970, and CatchUp() runs again at its next
        // call.
        std::ignore = world_->Change(
            [&] { next = ReportPresence(*world_, standing_.player, standing_.state == "requestmatch"); });
    } catch (const Corvane::Error&) {
        // Not an error for the player: if the world can't be written, his next request reports it.
        return world_->Now().AddSeconds(1);
    }
    return next;
}

void Connection::NoteChange() {
    changed_ = true;
    // 1970 is always past, so the next CatchUp() doesn't take its short way out.
    nextDue_ = {};
}

bool Connection::Change(const std::function<void()>& work) {
    if (Servers().ChangedByOthers()) NoteChange();  // the change may have made something due
    // Comes before the copies below, so that an exception in `work` doesn't undo what catching up
    // has done.
    if (!CatchUp()) return false;
    NoteChange();
    const Standing standing = standing_;
    const std::shared_ptr<PhoneMatch> matchBefore = match;
    const std::uint64_t lastMatchBefore = lastMatch;
    const std::size_t told = messages_.size(), pushed = pushes_.size();
    try {
        return Servers().Change(work);
    } catch (...) {
        // Takes back what the failed work did to this object: its state, the work it planned, its
        // match and its output. The two queues have only grown meanwhile, so cutting them to their
        // old length is enough.
        standing_ = standing;
        match = matchBefore;
        lastMatch = lastMatchBefore;
        messages_.resize(told);
        pushes_.resize(pushed);
        throw;
    }
}

void Connection::After(double seconds, std::function<void()> work) {
    // Without a delay the due time is 1970, so the work is due whatever the clock is set to.
    const Time due = seconds > 0 ? Servers().Now().AddSeconds(seconds) : Time();
    standing_.later.push_back({due, std::move(work)});
}

void Connection::Soon(std::function<void()> work) {
    // Unlike work planned with After(), this survives a change of state and a logout. A false
    // result keeps it in the queue.
    asked_.push_back([this, work = std::move(work)] { return Servers().Change(work); });
}

// --- messages to the front end

void Connection::Tell(std::function<void()> message) {
    messages_.push_back(std::move(message));
}

void Connection::Push(std::string name, std::string json) {
    pushes_.push_back({std::move(name), std::move(json)});
}

void Connection::PushRefusal(std::string_view request, std::string error) {
    Push(std::string(Pushes::RequestRefused.name), ToJson(RefusedRequest{std::string(request), std::move(error)}));
}

void Connection::Print(std::string line) {
    Tell([line = std::move(line)] {
        // The callback is looked up on delivery, not when the line is queued.
        if (TheCallbacks().consoleLog) TheCallbacks().consoleLog(line.c_str());
    });
}

void Connection::Warn(std::string text) {
    Tell([text = std::move(text)] {
        if (TheCallbacks().warning) TheCallbacks().warning(text.c_str());
    });
}

void Connection::BreakDown(std::string fault) {
    // The same fault in a row is reported once, even if it comes back in every frame.
    if (fault != lastBreakDown_) ReportFault(fault);
    lastBreakDown_ = std::move(fault);
    if (standing_.loginState != "loggedout") {
        match = nullptr;  // dropped without closing, which would need the world
        Fail("Unknown");
    }
    // Sends the messages only; pushes and notices stay queued. The queue is emptied first, so a
    // message that a callback adds waits for the next delivery.
    for (const auto& message : std::exchange(messages_, {})) message();
}

void Connection::ReportFault(std::string text) {
    Tell([text = std::move(text)] {
        if (TheCallbacks().error) TheCallbacks().error(text.c_str());
    });
}

// --- each frame

void Connection::TakeWebQuestions() {
    for (const auto& pending : WebQuestions::Take()) {
        if (!online_ || !world_) continue;
        asked_.push_back([this, pending] {
            WebAnswer answer;
            try {
                if (!Change([&] { answer = pending->question(Servers()); })) return false;
                // Set only after the change has succeeded, so the asker never gets an answer from
                // work that is repeated.
                pending->answer.set_value(std::move(answer));
            } catch (const std::exception& error) {
                ReportFault(error.what());
            }
            // A question that failed is finished too; false would put it back in the queue.
            return true;
        });
    }
}

void Connection::Trigger() {
    pieceEnd_ = std::chrono::steady_clock::now() + CatchUpPiece;
    TakeWebQuestions();
    if (world_) {
        world_->Tick();
        // Other phones' changes are looked for in every eighth frame only. Requests look for
        // themselves in Answer() and Change().
        if (++frame_ % 8 == 0 && world_->ChangedByOthers()) NoteChange();
        TakeArrived();
        DoAsked();
        DoLater();
        CatchUp();
        // While the line is gone, changes aren't reported to the front end. They are reported together when it is back.
        if ((online_ || IsLost()) && std::exchange(changed_, false)) {
            // While the line is gone but not yet lost, && stops before the exchange, so changed_
            // stays set for the frame in which it returns.
            Refresh();
            TakeSeat(*this);  // another phone may have begun a match with this player
            NoteWatchers(*this);
        }
    }
    // Until the next frame, the limit is WholeAbsence instead of the 250 ms piece, so
    // ChangeAtOnce() calls between frames aren't held to the piece.
    pieceEnd_ = WholeAbsence;
    // Runs without a world too, so that a fault found by Open() reaches the front end.
    Deliver();
    if (online_) RunMatch(*this);
}

void Connection::DoAsked() {
    // The count is taken at the start, so tasks that are added meanwhile wait for the next frame.
    // A task that can't be done yet returns to the front and holds up the rest, which keeps the
    // order.
    for (std::size_t left = asked_.size(); left > 0; left--) {
        std::function<bool()> work = std::move(asked_.front());
        asked_.pop_front();
        if (!work()) return asked_.push_front(std::move(work));
    }
}

void Connection::DoLater() {
    std::vector<Later>& later = standing_.later;
    const auto isDue = [now = world_->Now()](const Later& item) { return item.due <= now; };
    // Searches anew after each item, because its work may clear or extend the list and make
    // iterators invalid.
    for (auto due = std::ranges::find_if(later, isDue); due != later.end(); due = std::ranges::find_if(later, isDue)) {
        const Later item = std::move(*due);
        // Removed before Change() copies standing_; otherwise a failure would restore the item and
        // repeat it in each frame.
        later.erase(due);
        try {
            // Another phone may have deleted the account. Refresh() tells the player.
            const std::string& player = standing_.player;
            const auto work = [&] { player.empty() || world_->players.Has(player) ? item.work() : void(); };
            if (!Change(work)) return later.push_back(item);
        } catch (const std::exception& error) {  // reports the failure, so that the player doesn't wait
            ReportFault(error.what());
            if (standing_.player.empty()) {
                Fail("Unknown");
            } else {
                CloseMatch(*this);
                EnterState("lobby");
            }
        }
    }
}

// Brings the front end's data up to date with the world.
void Connection::Refresh() {
    const Time now = world_->Now();
    // A planned end of 5000 gives 5000 at 4999 and 0 from 5000 on. The front end is told only when
    // this value changes.
    const std::int64_t planned = world_->Server().maintenanceEnd, end = planned > now.milliseconds ? planned : 0;
    if (std::exchange(maintenanceTold_, end) != end) {
        const std::string status = R"({"status":")" + std::string(end ? "maintenance" : "online") + R"(","start":)" +
                                   std::to_string(now.milliseconds) + R"(,"end":)" + std::to_string(end) + "}";
        Tell([status] {
            if (TheCallbacks().writeValue) TheCallbacks().writeValue("server_status", status.c_str());
        });
    }
    if (standing_.player.empty()) return;
    const Player* me = Me();
    if (const char* trouble = Trouble())
        Fail(trouble);
    else if (me)
        Compare(*me);
    else
        Fail("Disconnect");  // another phone has deleted the account
}

// Records the differences between the player and the state that this phone was last told.
void Connection::Compare(const Player& me) {
    document.Set("/game/player", DocumentText(*world_, me));
    const MetaDigest before = std::exchange(meta_, MetaDigest::Of(me));
    // Compare() can run several times before Deliver(), so a change noted earlier must not be
    // overwritten.
    hasNewCards_ |= meta_.cards != before.cards;
    if (meta_.player != before.player) notices_.push_back("PlayerUpdate");
    if (meta_.decks != before.decks) notices_.push_back("DecksUpdate");
    if (meta_.rewards != before.rewards) notices_.push_back("RewardsUpdate");
    for (StoredPush& push : PushesAfter(*world_, standing_.player, lastPush_)) {
        // Advanced for pushes that aren't needed as well, so that they aren't looked at again.
        lastPush_ = push.number;
        if (IsNeeded(*world_, push)) Push(std::move(push.name), std::move(push.json));
    }
}

// Reports changes before results, so that callbacks find the new state. Cards go first, because listeners to their part
// of the document read the collection again.
void Connection::Deliver() {
    const auto notify = [](const char* notice) {
        if (TheCallbacks().meta) TheCallbacks().meta("MetaPlayer", notice);
    };
    // Taken out before any callback runs, so pushes that a callback causes go out with the next
    // delivery.
    const std::vector<Pushed> pushes = std::exchange(pushes_, {});
    for (const auto& message : std::exchange(messages_, {})) message();
    if (std::exchange(hasNewCards_, false)) notify("CardsUpdate");
    document.Notify();
    for (const char* notice : std::exchange(notices_, {})) notify(notice);
    for (const Pushed& push : pushes)
        if (TheCallbacks().receive) TheCallbacks().receive(push.name.c_str(), push.json.c_str());
}

}  // namespace Korrund
