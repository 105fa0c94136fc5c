/*
 * Keeps a growing window of rows over a list of messages. New data is stored first and shown at
 * once only if the chat is active; otherwise Enabled catches up. Update starts the window at the
 * last seen message through Init, then extends startIndex_ and endIndex_ when the built rows end
 * too near the visible area. A processed message can add a date line, the line for new messages
 * and its own row, with widgets from a pool per prototype. When a new list no longer matches the
 * window, Clear returns the widgets and sets needInit_, so the next Update starts over.
 */
#include "Tovrenn.Runtime/community/chat/ClanChat.h"

#include <algorithm>
#include <chrono>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/community/CommunityCounters.h"
#include "Tovrenn.Runtime/community/chat/SharedText.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

bool OnSameDay(TimestampData one, TimestampData other) {
    return Time::FromSeconds(one.epoch_time).Local().SameDay(Time::FromSeconds(other.epoch_time).Local());
}

int DayOfYear(Time time) {
    using namespace std::chrono;
    const Date date = time.Local();
    const auto first = year(date.year) / January / 1;
    // Counts from 1: for 1 February the difference is 31 days, so the result is 32.
    return static_cast<int>((sys_days(year(date.year) / date.month / date.day) - sys_days(first)).count()) + 1;
}

}  // namespace

void ClanChat::Created() {
    subscriptions_ += Localisation::ListenLanguageChange([this] { OnLanguageChanged(); });
    subscriptions_ += onTapped.Connect([this] { StopDragging(); });
    subscriptions_ += nextDuelBtn->onClick.Connect([this] { ScrollToMessage(afterRequest_); });
    subscriptions_ += previousDuelBtn->onClick.Connect([this] { ScrollToMessage(beforeRequest_); });
    subscriptions_ += newMessageBtn->onClick.Connect([this] { ScrollToNewMessages(false); });
    subscriptions_ += scrollbar->onValueChanged.Connect([this](float value) {
        const Limits limits = GetScrollLimits();
        // Value 0 is the newest end, so the limits go in as bottom, top, which mirrors
        // UpdateScrollbar. MoveTo leaves the scrollbar alone, as it redraws its own handle after
        // this signal.
        MoveTo(std::lerp(limits.bottom, limits.top, value));
    });
    scrollbar->Object().SetActive(GraphicSettings::IsMouseControlled());
    if (!GraphicSettings::IsMouseControlled()) return;
    // A wheel gets a stronger push and a quicker stop: after a tenth of a second about 0.46 of the
    // speed is left, where a rate of 0.135 leaves 0.82.
    decelerationRate = 0.0004f;
    scrollSensitivity *= 20;
}

void ClanChat::Enabled() {
    StopDragging();
    NameDays();
    UpdateDirtyMessages();
    CheckNewMessages(true);
    ScrollToNewMessages(true);
    UpdateDuelRequestVisibility();
}

void ClanChat::Disabled() {
    if (chatTransform && chatTransform->IsActive()) TryClearNew();  // not when the whole page is hidden
    for (const auto& button : {previousDuelBtn, nextDuelBtn})
        if (button) button->Object().SetActive(false);
}

// --- messages

bool ClanChat::IsValid(const ClanMessage& message) {
    return message.author && GetsChatRow(message);
}

bool ClanChat::IsOthersRequest(const ClanMessage& message) {
    return message.encodedMessage && IsValid(message) && !message.author->isPlayer;
}

void ClanChat::SetMessages(std::vector<ClanMessage> messages) {
    // Has to run before the move, because it compares the window in the old list with the new one.
    // An empty old list has no message at startIndex_ to look for.
    if (!messages_.empty()) UpdateIndex(messages);
    messages_ = std::move(messages);
    messages_.empty() ? Clear() : OnMessagesChanged();
}

void ClanChat::AddMessage(ClanMessage message) {
    messages_.push_back(std::move(message));
    OnMessagesChanged();
}

// The message keeps its index, so the window stays valid. An unknown id is ignored.
void ClanChat::UpdateMessage(ClanMessage message) {
    const auto kept = std::ranges::find(messages_, message.id, &ClanMessage::id);
    if (kept == messages_.end()) return;
    *kept = std::move(message);
    // While the chat is inactive, this mark is what makes Enabled redraw the row.
    kept->dirty = true;
    if (!IsActive()) return;
    Refill(*kept);
    if (kept->Type() == EClanMessageType::Encoded) UpdateDuelRequestVisibility();
}

void ClanChat::OnMessagesChanged() {
    if (!IsActive()) return;
    UpdateDirtyMessages();
    CheckNewMessages(needInit_);
    UpdateDuelRequestVisibility();
}

// Moves the indices to the same messages in the new list. If the shown range is no longer complete there, the list is
// rebuilt.
void ClanChat::UpdateIndex(const std::vector<ClanMessage>& messages) {
    const auto first = std::ranges::find(messages, Message(startIndex_).id, &ClanMessage::id);
    if (first == messages.end()) return Clear();
    // An empty window gives -1, and then the first message alone has to be found.
    const int last = endIndex_ - 1 - startIndex_;  // relative to `first`
    if (last >= 0 && (last >= messages.end() - first || first[last].id != Message(endIndex_ - 1).id)) return Clear();
    // If 20 older messages were loaded before a window of 3 to 7, its first message is now at 23.
    // The shift of 20 makes it 23 to 27, and an index of -1 stays as it is.
    const int shift = static_cast<int>(first - messages.begin()) - startIndex_;
    for (int* index :
         {&startIndex_, &endIndex_, &beforeRequest_, &afterRequest_, &scrollToMessageIndex_, &newMessageIndex_})
        if (*index >= 0) *index += shift;
}

void ClanChat::Clear() {
    for (const Row& row : std::exchange(rows_, {})) row.widget->PutInPool();
    needInit_ = true, hasNewLine_ = false;
    startIndex_ = endIndex_ = 0;
    newMessageIndex_ = beforeRequest_ = afterRequest_ = scrollToMessageIndex_ = -1;
    velocity_ = previousPos_ = 0;
    SetPosition(0);
    for (const auto& button : {newMessageBtn, previousDuelBtn, nextDuelBtn}) button->Object().SetActive(false);
}

// --- building rows

void ClanChat::Update() {
    if (needInit_) Init();
    // The visible area ends at half a height from the middle, so this keeps another half in
    // reserve: with a height of 1000, rows are added until they reach 1000 below the middle.
    if (position_ + static_cast<float>(MinPos()) > -Height()) DisplayNextMessage();
    if (position_ + static_cast<float>(MaxPos()) < Height()) DisplayPreviousMessage();
}

void ClanChat::Init() {
    if (messages_.empty()) return;  // waits for the first messages
    int lastSeen = Count() - 1;
    while (lastSeen > 0 && Message(lastSeen).time.epoch_time > LastViewMessageTimestamp) lastSeen--;
    // The window starts empty, just before the newest message that was seen, or before the oldest
    // one if none was. Newer messages are added first, then older ones if the viewport is not yet
    // full.
    startIndex_ = endIndex_ = lastSeen;
    while (Height() > Length() && (endIndex_ < Count() || startIndex_ > 0))
        endIndex_ < Count() ? DisplayNextMessage() : DisplayPreviousMessage();
    // Cleared after the loop, so that DisplayNextMessage does not follow the bottom while the
    // first rows are built.
    needInit_ = false;
    // Puts the content's y of 0 at the viewport's upper edge. EnsureBounds then corrects this, and
    // CheckCull needs the final position.
    SetPosition(Height() / 2);
    EnsureBounds();
    CheckCull();
    UpdateScrollbar();
    UpdateDuelRequestVisibility();
}

void ClanChat::DisplayNextMessage() {
    if (endIndex_ >= Count()) return;
    const int index = endIndex_++;
    if (!IsValid(Message(index))) return;
    // Asked before the rows are added, because they move the bottom limit away. A reader at the
    // end stays there, but the first unread message does not pull the list along.
    const bool follows = !needInit_ && IsMaxScrolled();
    CheckDate(index, End::Bottom);
    CheckNew(index, End::Bottom);
    AddMessageRow(index, End::Bottom);
    if (follows && index != newMessageIndex_) SetAtCurrentBottom();
    CheckCull();
}

void ClanChat::DisplayPreviousMessage() {
    if (startIndex_ == 0) return onRequestHistory();
    const int index = --startIndex_;
    if (!IsValid(Message(index))) return;
    // The oldest row so far had a date line. It is obsolete if older messages of the same day were loaded.
    if (!rows_.empty() && rows_.front().kind == Row::Date && OnSameDay(rows_.front().time, Message(index).time)) {
        rows_.front().widget->PutInPool();
        rows_.pop_front();
    }
    // The reverse order of DisplayNextMessage, since each insertion goes on top. Both ways give
    // date, line and message from top to bottom.
    AddMessageRow(index, End::Top);
    CheckNew(index, End::Top);
    CheckDate(index, End::Top);
    CheckCull();
}

ClanBaseMessageWidget& ClanChat::Take(SceneObject& prototype) {
    // The pool is made at the first use of a prototype; later calls find it by the prototype's
    // address.
    return *pools_.try_emplace(&prototype, prototype, 0, chatTransform.Get()).first->second.Pop();
}

// Null for a message without a row.
SceneObject* ClanChat::PrototypeFor(const ClanMessage& message) const {
    // Needs an author. Both callers of AddMessageRow check IsValid first.
    const bool isOwn = message.author->isPlayer;
    switch (message.Type()) {
        case EClanMessageType::Member:
        case EClanMessageType::Normal:
            if (SharedIn<ClanUserDeck>(message)) return deckWidget.Get();
            if (SharedIn<ClanUserEmote>(message)) return (isOwn ? emotePlayerWidget : emoteWidget).Get();
            return (isOwn ? messagePlayerWidget : messageWidget).Get();
        case EClanMessageType::System: {
            if (!message.systemMessage) return nullptr;
            if (message.systemMessage->Type() != EClanNotice::member_duel_clan) return notificationWidget.Get();
            const auto* match = dynamic_cast<const MatchSystemMessage*>(message.systemMessage.get());
            const EMatchType type = match && match->data ? match->data->MatchType() : EMatchType::none;
            if (type == EMatchType::ClanDuel) return duelWidget.Get();
            return type == EMatchType::ClanDuel2vs2 || type == EMatchType::Event2vs2 ? teamMatchWidget.Get() : nullptr;
        }
        case EClanMessageType::Encoded: {
            const std::string type = message.encodedMessage ? message.encodedMessage->type : "";
            if (type == "duel") return duelWidget.Get();
            if (type == "teammatch") return friendlyTeamMatchWidget.Get();
            return type == "coop" ? coopRequestWidget.Get() : nullptr;
        }
        case EClanMessageType::None:
            break;
    }
    return nullptr;
}

void ClanChat::AddMessageRow(int index, End end) {
    ClanMessage& message = messages_[static_cast<std::size_t>(index)];
    // Cleared even if no row follows, so that a message without a prototype does not stay dirty.
    message.dirty = false;
    SceneObject* prototype = PrototypeFor(message);
    if (!prototype) return;
    ClanBaseMessageWidget& widget = Take(*prototype);
    widget.IsNew = LastViewMessageTimestamp < message.time.epoch_time;
    widget.IsFirstVisit = LastViewMessageTimestamp <= 0;
    // A widget can refuse the message. It then goes back to the pool and no row is added.
    if (!widget.SetMessageData(message, *this)) return widget.PutInPool();
    Insert({Row::Message, &widget, prototype, message.id, message.time, IsOthersRequest(message)}, end);
}

void ClanChat::CheckDate(int index, End end) {
    // Messages without a row are skipped, so the line depends on the nearest earlier message that
    // passes IsValid. The oldest such message gets a date, which DisplayPreviousMessage removes if
    // an older one of that day turns up.
    int previous = index - 1;
    while (previous >= 0 && !IsValid(Message(previous))) previous--;
    if (previous >= 0 && OnSameDay(Message(previous).time, Message(index).time)) return;
    LOG((end == End::Top ? "Adding previous date: " : "Adding next date: ") +
        std::to_string(DayOfYear(Message(index).Time())));
    NameDays();
    ClanBaseMessageWidget& widget = Take(*dateWidget);
    widget.SetMessageData(Message(index), *this);
    Insert({.kind = Row::Date, .widget = &widget, .time = Message(index).time}, end);
}

void ClanChat::CheckNew(int index, End end) {
    if (index != newMessageIndex_) return;
    // The old line goes first, so the list holds at most one.
    if (hasNewLine_) Remove(NewLine());
    Insert({.kind = Row::NewLine, .widget = &Take(*newWidget)}, end);
    hasNewLine_ = true;
}

ELEMENT(ClanChat)
    .Value("onNewMessageSound", &ClanChat::onNewMessageSound)
    .Value("decelerationRate", &ClanChat::decelerationRate)
    .Value("scrollSensitivity", &ClanChat::scrollSensitivity);

}  // namespace Korrund
