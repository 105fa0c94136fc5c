/*
 * Links the clan tab's chat list with the clan manager in both directions. News from the manager
 * passes IsShown() and Prepared() before it reaches the list, while taps in the list arrive with a
 * message id that Find() looks up in the manager's chat. Texts come from the ChatInput, which
 * hands them back here for sending or editing, and a refusal ends in an alert. The handlers
 * capture `this`; Disconnect() ends their subscriptions. Three flags record whether the chat may
 * be read and whether a history request or the emote picker is still open.
 */
#include "Tovrenn.Runtime/community/chat/ChatActions.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Engine.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "Tovrenn.Runtime/community/chat/MessageDisplay.h"
#include "Tovrenn.Runtime/community/chat/Reactions.h"
#include "Tovrenn.Runtime/community/chat/SharedText.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/popups/RowMenu.h"
#include "base/Format.h"
#include "base/Letters.h"

namespace Korrund {
namespace {

constexpr double pauseAfterFailure = 3;  // seconds until the next request for older messages

// Cuts the text to the chat's limit, without splitting a character.
std::string CutToChatText(const std::string& text) {
    // Cutting by letters isn't enough, because the limit counts UTF-16 units and a letter such as
    // an emoji takes two. With a limit of 4, four emojis pass the first cut but have 8 units, so
    // the loop drops two of them.
    std::u32string letters = LettersOf(text).substr(0, LongestChatText);
    while (Utf16Length(TextOfLetters(letters)) > LongestChatText) letters.pop_back();
    return TextOfLetters(letters);
}

}  // namespace

ChatActions::ChatActions(PresenterBase& page, const ScreenContext& context, CommunityView& view, ClanTab& tab)
    : page_(page),
      context_(context),
      view_(&view),
      tab_(tab),
      playerId_(context.Session().playerDoc().dbid),
      input_(view, Clans(), playerId_) {
    // Set before the chat is followed, so that the first messages are already compared with what
    // the player saw last time.
    view.chat->LastViewMessageTimestamp = context.Session().prefsManager()->LastChatMessageSeenTimestamp();
    FollowChat();
    ConnectMessages();
    ConnectMatches();
}

void ChatActions::Disconnect() {
    input_.Close();
    subscriptions_.End();
    history_ = {};
}

IClanManager& ChatActions::Clans() const {
    return *context_.Session().clanManager();
}

// The pointer leads into the manager's vector and is good only until the chat changes. Callbacks
// that run later therefore keep the id and search again.
const ClanMessage* ChatActions::Find(const std::string& messageId) const {
    const std::vector<ClanMessage>& chat = Clans().GetChat();
    const auto found = std::ranges::find(chat, messageId, &ClanMessage::id);
    return found == chat.end() ? nullptr : &*found;
}

// An empty error means that the request was accepted. The page is checked when the answer arrives,
// not when the request is sent.
std::function<void(const std::string&)> ChatActions::ShowingRefusal() {
    return [this](const std::string& error) {
        if (!error.empty() && page_.IsPresenting()) FloatingAlert::ShowRefusal(error);
    };
}

// --- changes of the clan's chat

void ChatActions::FollowChat() {
    subscriptions_ += tab_.onChatDue.Connect([this](bool mayRead) {
        // The exchange yields the old value, so the popups are closed only on the step from true
        // to false, not when the right to read was missing before.
        if (std::exchange(mayRead_, mayRead) && !mayRead) ClosePopups();
        mayRead ? ShowAll() : view_->chat->SetMessages({});
    });
    subscriptions_ += Clans().ListenChatRefreshed([this](const auto&) {
        if (IsShown()) ShowAll();
    });
    subscriptions_ += Clans().ListenNewMessage([this](const ClanMessage& message) {
        if (IsShown()) view_->chat->AddMessage(Prepared(message));
    });
    subscriptions_ += Clans().ListenMessageUpdate([this](const ClanMessage& message) {
        if (IsShown()) view_->chat->UpdateMessage(Prepared(message));
    });
    subscriptions_ += view_->chat->onRequestHistory.Connect([this] { OnRequestChatHistory(); });
}

// Called when the player is no longer in the clan: closes everything that was opened from its chat.
void ChatActions::ClosePopups() {
    for (PopupSlot* slot : {&popup_, &tooltip_, &emotes_}) slot->Dispose();
    // SendEmote() returns at once while this flag is set, so it has to be reset together with the
    // picker, as does the room made below the list.
    isSelectingEmote_ = false;
    view_->chat->SetBottomOffset(0);
}

// Whether changes can be shown now. If the page isn't visible, the tab is marked for a rebuild, which sends all
// messages again.
bool ChatActions::IsShown() {
    // Asking has a side effect: the tab is invalidated when it is off screen, so a change that is
    // dropped here isn't lost.
    if (!tab_.IsOnScreen()) tab_.Invalidate();
    return tab_.IsOnScreen() && mayRead_ && OwnClan(context_.Session());
}

// Needs a current clan, because the clan's data is dereferenced. The manager's listeners make sure
// of it through IsShown().
ClanMessage ChatActions::Prepared(const ClanMessage& message) {
    ClanMessage shown = PreparedForDisplay(message, *Clans().GetClan()->data, playerId_);
    if (auto* coop = dynamic_cast<ClanCoopRequest*>(shown.encodedMessage.get())) {
        UpdateEventInfo(*coop);
        // Requests of other teams leave the view's waiting state alone. It follows only a team
        // that the player belongs to, and is on when that team is full.
        if (std::ranges::any_of(coop->team, &TeamMemberData::isPlayer)) view_->SetIsWaitingOpponant(coop->IsFull());
    }
    return shown;
}

void ChatActions::ShowAll() {
    std::vector<ClanMessage> shown;
    for (const ClanMessage& message : Clans().GetChat()) shown.push_back(Prepared(message));
    view_->chat->SetMessages(std::move(shown));
}

void ChatActions::OnRequestChatHistory() {
    // The exchange comes last, so the flag is set only when the other conditions let the request
    // through. After a failure at 100 s, requests are ignored until 103 s.
    if (!mayRead_ || Clock::RealTime() < historyDue_ || std::exchange(isRequestingHistory_, true)) return;
    history_ = Clans().LoadChatHistory([this](bool isLoaded) {
        isRequestingHistory_ = false;
        if (!isLoaded) historyDue_ = Clock::RealTime() + pauseAfterFailure;
    });
}

// --- actions of the player

void ChatActions::ConnectMessages() {
    ClanChat& chat = *view_->chat;
    subscriptions_ += view_->onChat.Connect([this] { OnChat(); });
    subscriptions_ += view_->onEmote.Connect([this] { SendEmote(); });
    subscriptions_ += chat.onInteractMessage.Connect(std::bind_front(&ChatActions::OnInteractMessage, this));
    subscriptions_ += chat.onAddReaction.Connect(std::bind_front(&ChatActions::OnAddReaction, this));
    subscriptions_ += chat.onClickReaction.Connect(std::bind_front(&ChatActions::OnClickReaction, this));
    subscriptions_ += chat.onCopyDeck.Connect(std::bind_front(&ChatActions::OnCopyDeck, this));
    subscriptions_ += chat.onPlayerProfil.Connect(std::bind_front(&ChatActions::ShowPlayerProfil, this));
    subscriptions_ += chat.onCard.Connect([this](EntityId card) {
        CardInfoOptions options;
        options.withShop = false;
        if (page_.IsPresenting()) ShowCardInfo(popup_, context_, card, options);
    });
}

void ChatActions::OnChat() {
    if (!page_.IsPresenting()) return;
    view_->chat->ScrollToLastMessage();
    input_.Write([this](const std::string& text) { OnWriteMessage(text); });
}

void ChatActions::OnWriteMessage(const std::string& text) {
    if (text.empty()) return;
    // Both versions are passed on: the cut text goes to the servers, the full one is what becomes
    // the draft after a refusal.
    input_.Send(text, CutToChatText(text), ShowingRefusal());
    view_->chat->ScrollToLastMessage();
}

void ChatActions::SendEmote() {
    constexpr int roomForPicker = 300;
    // Further taps do nothing until the picker has answered or ClosePopups() has reset the flag.
    if (std::exchange(isSelectingEmote_, true)) return;
    view_->chat->SetBottomOffset(roomForPicker);
    view_->chat->ScrollToLastMessage();
    ShowEmoteSelection(emotes_, context_, [this](const std::string& emoteId) {
        isSelectingEmote_ = false;
        view_->chat->SetBottomOffset(0);
        // An empty id means that no emote was chosen; the flag and the room below the list are
        // reset in that case too.
        if (!emoteId.empty())
            subscriptions_ += Clans().SendMessage(ChatTextOf(ClanUserEmote(emoteId)), ShowingRefusal());
    });
}

void ChatActions::OnInteractMessage(const std::string& messageId, Vec2 position) {
    const ClanMessage* message = Find(messageId);
    const ClanData* clan = OwnClan(context_.Session());
    if (!message || !clan) return;
    // System messages have no menu and lead straight to the profile of the member they are about.
    if (message->Type() == EClanMessageType::System) return ShowPlayerProfil(message->member);
    RowMenu menu{.entries = {RowMenuEntry::Profile()}, .position = position};
    if (!message->text.empty())
        menu.entries.push_back(RowMenuEntry::Of("copy", "scroll-unfurled", "clan_message_copy"));
    if (MayEditMessage(*clan, playerId_, *message))
        menu.entries.push_back(RowMenuEntry::Of("edit", "pencil", "clan_message_edit"));
    // The id is bound as a copy, since the choice comes after this method has returned.
    ShowRowMenu(tooltip_, context_, std::move(menu), std::bind_front(&ChatActions::OnMenuChoice, this, messageId));
}

void ChatActions::OnMenuChoice(const std::string& messageId, const std::string& word) {
    // The message may have left the chat while the menu was open.
    const ClanMessage* message = Find(messageId);
    if (!message) return;
    if (word == "profile") {
        ShowPlayerProfil(message->member);
    } else if (word == "edit") {
        input_.Edit(messageId, message->text, std::bind_front(&ChatActions::OnEditMessage, this, messageId));
    } else if (word == "copy") {
        System::CopyToClipboard(message->text);
        FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "community_message_copied"));
    }
}

// An empty text deletes the message, after a confirmation.
void ChatActions::OnEditMessage(const std::string& messageId, const std::string& text) {
    const ClanMessage* message = Find(messageId);
    if (!message) return;
    // The lambda copies the id and the text, because the question below may be answered long after
    // the references have ended.
    const auto send = [=, this] {
        subscriptions_ += Clans().EditMessage(messageId, text, [=, this](const std::string& error) {
            ShowingRefusal()(error);
            // On a refusal this keeps the edited text as a draft under the message's id, so the
            // next edit starts from it.
            input_.OnSent(messageId, text, error.empty());
        });
    };
    if (!CleanText(text).empty()) return send();
    // The message is escaped so that its own characters aren't taken for markup in the question.
    const std::string question =
        Format(Localisation::GetLocaleText("gui", "clan_message_confirm_delete"), EscapeMarkup(message->text));
    popup_.Show(std::make_shared<QueryPresenter>(context_.Views(), question, LossQuestion),
                [send](QueryPresenter& asked) {
                    if (asked.Result) send();
                });
}

void ChatActions::OnAddReaction(const std::string& messageId, Vec2 position) {
    ShowReactions(tooltip_, context_, position, [this, messageId](const std::string& emoteId) {
        const ClanMessage* message = Find(messageId);
        // OnClickReaction() toggles. Without this check, picking an emote that the player has
        // already given would take it back.
        if (message && !emoteId.empty() && !message->GetReaction(playerId_, emoteId))
            OnClickReaction(messageId, emoteId);
    });
}

void ChatActions::OnClickReaction(const std::string& messageId, const std::string& emoteId) {
    const ClanMessage* message = Find(messageId);
    if (!message) return;
    // The player's own reaction decides the direction: present, it is removed; absent, it is
    // added.
    const auto change =
        message->GetReaction(playerId_, emoteId) ? &IClanManager::RemoveReaction : &IClanManager::AddReaction;
    subscriptions_ += (Clans().*change)(messageId, emoteId, [](bool) {});
}

void ChatActions::OnCopyDeck(const std::string& messageId, Vec2 position) {
    const ClanMessage* message = Find(messageId);
    if (!message) return;
    // The deck is empty when the message doesn't share one; that case gets the same alert as a
    // deck that fails the rules.
    const std::optional<ClanUserDeck> deck = SharedIn<ClanUserDeck>(*message);
    if (!deck || !IsDeckValidForSharing(deck->slots))
        return FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_deck_invalid"));
    OfferDeckCopy(tooltip_, context_, {deck->slots.begin(), deck->slots.end()}, position);
}

void ChatActions::ShowPlayerProfil(const std::string& playerId) {
    if (page_.IsPresenting()) ShowPlayerProfile(popup_, context_, playerId);
}

}  // namespace Korrund
