// The rows for matches: requests, running matches and results.

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/widgets/Timer.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/community/chat/rows/ClanBaseMessageWidget.h"
#include "Tovrenn.Runtime/community/chat/rows/MemberSlots.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"
#include "base/Format.h"

namespace Korrund {

namespace {

// Returns null if the text is empty or the payload is of another kind. The request still belongs
// to the message, so the pointer mustn't outlive it.
template <class Request>
const Request* RequestIn(const ClanMessage& message) {
    return message.text.empty() ? nullptr : dynamic_cast<const Request*>(message.encodedMessage.get());
}

// The text that the author added to a request, filtered like his messages.
std::string NoteOf(ClanMessage request, const std::string& note, const char* placeholderId) {
    if (note.empty()) return Localisation::GetLocaleText("gui", placeholderId);
    // The request was passed by value, so the message in the chat keeps its own text. The rest of
    // the copy gives FormatMessage the same author and type as the original.
    request.text = note;
    return FormatMessage(request);
}

bool HasPlayer(const TeamData& team) {
    return std::ranges::any_of(team.members, &TeamMemberData::isPlayer);
}

}  // namespace

// Base of the rows for matches, which all show players.
class ClanMatchWidget : public ClanBaseMessageWidget {
protected:
    // A template, because SetMemberData isn't virtual: the slot's own type has to be known here,
    // or a CoopMemberSlot would be filled without its cards.
    template <class Slot>
    void ShowMember(Slot& slot, const TeamMemberData& member) {
        slot.SetMemberData(member);
        // Members that aren't human get no link to a profile, and neither do slots whose template
        // has no such button.
        if (member.human && slot.profilBtn) Wire(*slot.profilBtn, &ChatEvents::onPlayerProfil, member.id);
    }
};

// Shows the notice about a match, in the state "progress" or "result".
class ClanTeamMatchWidget : public ClanMatchWidget {
public:
    std::vector<Ref<TeamMemberSlot>> blueTeam, redTeam;
    Ref<StateSelector> stateSelector;
    Ref<Label> result;
    Ref<Timer> timer;
    Ref<Button> spectateBtn;
    Maybe<StateSelector> matchType;
    PARTS(blueTeam, redTeam, stateSelector, result, timer, spectateBtn, matchType)

protected:
    bool Fill(const ClanMessage& message) override { return FillMatch(message, &ChatEvents::onSpectateTeamMatch); }

    // Fills the row from a match notice and returns false if there is nothing to show. The event
    // is a parameter because ClanDuelWidget shares this code but raises onSpectateDuel instead.
    bool FillMatch(const ClanMessage& message, Signal<ChatEvents::MessageId> ChatEvents::*onSpectate) {
        constexpr std::int64_t longestMatch = 10 * 60 * 1000;
        const auto* notice = dynamic_cast<const MatchSystemMessage*>(message.systemMessage.get());
        // The lines below depend on this check: they dereference the data and read the first
        // member of both teams.
        if (message.text.empty() || !notice || !notice->IsValid()) return false;
        const ClanMatchResultData& match = *notice->data;
        // In milliseconds by the server's clock. It is negative if the message is stamped later
        // than the current server time.
        const std::int64_t age = PluginManager::ServerTime() - message.Time();
        if (match.winner < 0 && age > longestMatch) return false;  // the servers have never reported its end

        // A negative winner means that the match is still running; 0 is already a result.
        stateSelector->SetState(match.winner < 0 ? "progress" : "result");
        if (matchType) matchType->SetState(std::string(EnumName(match.MatchType())));
        // Turns the age into a start time on the local clock: with an age of 90000 the timer
        // starts from 1:30 ago. A negative age counts as 0, so that the start never lies in the
        // future.
        timer->SetStartTime(Time::Now().AddMilliseconds(-std::max<std::int64_t>(age, 0)));
        // The first member's stars stand for the whole team: 3 and 1 give "3 : 1".
        result->SetText(Format("{0} : {1}", match.teama.members.front().stars, match.teamb.members.front().stars));
        ShowTeam(blueTeam, match.teama);
        ShowTeam(redTeam, match.teamb);
        Wire(*spectateBtn, onSpectate, message.id);
        return true;
    }

private:
    // Slots beyond the team's size are hidden, and members beyond the number of slots are left
    // out. Each slot is switched both ways, because a reused row may have shown a larger or
    // smaller team before.
    void ShowTeam(const std::vector<Ref<TeamMemberSlot>>& slots, const TeamData& team) {
        for (std::size_t i = 0; i < slots.size(); i++) {
            slots[i]->Object().SetActive(i < team.members.size());
            if (i < team.members.size()) ShowMember(*slots[i], team.members[i]);
        }
    }
};
ELEMENT(ClanTeamMatchWidget);

// A row for one against one: a request, or a match with one slot in each team.
class ClanDuelWidget : public ClanTeamMatchWidget {
public:
    Ref<StateSelector> kind;  // "request" or "match"
    Ref<Label> author, message;
    Ref<Avatar> authorAvatar;
    Ref<Button> duelBtn, cancelBtn;
    PARTS_FROM(ClanTeamMatchWidget, kind, author, message, authorAvatar, duelBtn, cancelBtn)

private:
    // A message without a duel request is taken for a match notice. FillMatch then decides whether
    // the row can be shown at all.
    bool Fill(const ClanMessage& said) override {
        const auto* request = RequestIn<ClanDuelRequest>(said);
        kind->SetState(request ? "request" : "match");
        if (!request) return FillMatch(said, &ChatEvents::onSpectateDuel);
        author->SetPlainText(said.author->Name());
        authorAvatar->SetID(said.author->Avatar());
        message->SetPlainText(NoteOf(said, request->message, "duel_placeholder"));
        // The author can only cancel his request, and the others can only accept it.
        cancelBtn->Object().SetActive(said.author->isPlayer);
        duelBtn->Object().SetActive(!said.author->isPlayer);
        Wire(*cancelBtn, &ChatEvents::onCancelDuel);
        Wire(*duelBtn, &ChatEvents::onAcceptDuel, said.id);
        return true;
    }
};
ELEMENT(ClanDuelWidget);

// A request for a match of two against two. A member who hasn't joined is offered one free place in each team.
class ClanFriendlyTeamMatchWidget : public ClanMatchWidget {
public:
    std::vector<Ref<FriendlyTeamMemberSlot>> blueTeam, redTeam;
    Ref<Label> message;
    Ref<Button> cancelBtn;
    PARTS(blueTeam, redTeam, message, cancelBtn)

private:
    bool Fill(const ClanMessage& said) override {
        const auto* request = RequestIn<ClanTeamMatchRequest>(said);
        if (!request) return false;
        // Looks at both teams, since joining either one takes away the offers in both.
        const bool isPlayerInMatch = HasPlayer(request->teama) || HasPlayer(request->teamb);
        message->SetPlainText(NoteOf(said, request->message, "teammatch_placeholder"));
        for (const int side : {0, 1}) {
            const auto& slots = side == 0 ? blueTeam : redTeam;
            const auto& members = (side == 0 ? request->teama : request->teamb).members;
            for (std::size_t i = 0; i < slots.size(); i++) {
                using enum EFriendlySlotState;
                FriendlyTeamMemberSlot& slot = *slots[i];
                // Only the first free slot of a team offers to join. With two slots a side, one
                // member in blue and none in red, blue shows player, join and red shows join,
                // available. Once the player is in the match, all free slots are merely available.
                slot.SetState(i < members.size() ? player : i == members.size() && !isPlayerInMatch ? join : available);
                // The side tells the receiver which team was chosen: 0 is teama, 1 is teamb.
                Wire(*slot.joinBtn, &ChatEvents::onJoinTeamMatch, said.id, side);
                if (i < members.size()) ShowMember(slot, members[i]);
            }
        }
        cancelBtn->Object().SetActive(isPlayerInMatch);
        Wire(*cancelBtn, &ChatEvents::onCancelTeamMatch);
        return true;
    }
};
ELEMENT(ClanFriendlyTeamMatchWidget);

// A request for a partner in an event. Its state is "request" until somebody joins, then "matching".
class ClanCoopRequestWidget : public ClanMatchWidget {
public:
    Ref<StateSelector> stateSelector;
    Ref<Label> message, ticketsCount;
    Ref<Button> acceptBtn, cancelBtn;
    Ref<CoopMemberSlot> playerSlot;
    std::vector<Ref<CoopMemberSlot>> teamSlots;
    Ref<SceneObject> tickets, lockGo;
    PARTS(stateSelector, message, ticketsCount, acceptBtn, cancelBtn, playerSlot, teamSlots, tickets, lockGo)

private:
    bool Fill(const ClanMessage& said) override {
        const auto* request = RequestIn<ClanCoopRequest>(said);
        // An empty team is rejected because the author is read from its front below.
        if (!request || request->team.empty()) return false;
        stateSelector->SetState(request->IsFull() ? "matching" : "request");
        // A full team needs only the partners' slots. The return comes before any cancel or accept
        // button is wired, and the earlier connections have already been ended by SetMessageData.
        if (request->IsFull()) {
            // The template mustn't have more teamSlots than a full team has members, since at()
            // throws beyond the end.
            for (std::size_t i = 0; i < teamSlots.size(); i++) ShowPartner(*teamSlots[i], request->team.at(i));
            return true;
        }
        // A negative number of tickets marks a locked event, whereas 0 still counts as unlocked.
        const bool isOwn = request->team.front().isPlayer, isUnlocked = request->eventTickets >= 0;
        message->SetPlainText(NoteOf(said, request->message, "coop_placeholder"));
        ShowPartner(*playerSlot, request->team.front());
        ticketsCount->SetText(std::to_string(request->eventTickets));
        // Another member's request with 3 tickets shows the accept button and the tickets; with -1
        // it shows only the lock. The player's own request shows the cancel button, plus the lock
        // if the event is locked.
        cancelBtn->Object().SetActive(isOwn);
        acceptBtn->Object().SetActive(!isOwn && isUnlocked);
        tickets->SetActive(!isOwn && isUnlocked);
        lockGo->SetActive(!isUnlocked);
        Wire(*cancelBtn, &ChatEvents::onCancelTeamMatch);
        Wire(*acceptBtn, &ChatEvents::onAcceptCoopMatch, said.id);
        return true;
    }

    // ShowMember has to come first, because it fills the card tiles that At(i) then looks up.
    void ShowPartner(CoopMemberSlot& slot, const TeamMemberData& member) {
        ShowMember(slot, member);
        // A hero id of 0 means that there is no hero, so there is no card to open.
        if (member.hero != 0) Wire(*slot.heroBtn, &ChatEvents::onCard, member.hero);
        for (std::size_t i = 0; i < member.cards.size(); i++)
            Wire(*slot.cards.At(i).button, &ChatEvents::onCard, member.cards[i]);
    }
};
ELEMENT(ClanCoopRequestWidget);

}  // namespace Korrund
