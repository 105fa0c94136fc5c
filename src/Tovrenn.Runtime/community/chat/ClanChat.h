#pragma once

#include <deque>
#include <map>
#include <optional>

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/community/chat/ChatScrollbar.h"
#include "Tovrenn.Runtime/community/chat/rows/ClanBaseMessageWidget.h"

namespace Korrund {

// The scrolling list of a clan's messages. It builds rows when they come near the visible area, at most one a frame at
// each end, and keeps them. It knows nothing of the clan: it gets messages that are prepared for display, and sends
// events for taps.
//
// y points upwards. A row's y is its top edge relative to the content. position_ is the content's y relative to the
// viewport's middle, so a larger position shows newer messages. ClanChat.cpp builds rows, ChatRows.cpp manages them,
// ChatScrolling.cpp scrolls them.
class ClanChat : public Component, public ChatEvents {
public:
    static constexpr int SPACING = 80, TOP_SPACING = 200, BOTTOM_SPACING = 400;

    Ref<SceneObject> viewport, chatTransform;
    Ref<SceneObject> messageWidget, messagePlayerWidget, notificationWidget, deckWidget, duelWidget, teamMatchWidget,
        friendlyTeamMatchWidget, coopRequestWidget, emoteWidget, emotePlayerWidget, dateWidget,
        newWidget;  // prototypes of the rows
    Ref<Button> newMessageBtn, previousDuelBtn, nextDuelBtn;
    Ref<ChatScrollbar> scrollbar;
    PARTS(viewport, chatTransform, messageWidget, messagePlayerWidget, notificationWidget, deckWidget, duelWidget,
          teamMatchWidget, friendlyTeamMatchWidget, coopRequestWidget, emoteWidget, emotePlayerWidget, dateWidget,
          newWidget, newMessageBtn, previousDuelBtn, nextDuelBtn, scrollbar)

    SoundEventPtr onNewMessageSound;
    float decelerationRate = 0.135f;  // fraction of the speed that remains after a second
    float scrollSensitivity = 8;

    double LastViewMessageTimestamp = 0;  // time of the newest seen message; the list opens there
    Signal<double> onNewMessage;          // sent when a newer message than that becomes visible
    Signal<> onRequestHistory;            // sent every frame while the oldest message is near the visible area

    // Oldest first. Rows and position are kept if messages were only added at the ends; rows of `dirty` messages are
    // redrawn.
    const std::vector<ClanMessage>& Messages() const { return messages_; }
    void SetMessages(std::vector<ClanMessage> messages);
    void AddMessage(ClanMessage message);
    void UpdateMessage(ClanMessage message);

    float Position() const { return position_; }
    std::size_t RowCount() const { return rows_.size(); }
    void ScrollToLastMessage();
    void ScrollToMessage(int index);
    void ScrollBy(float shareOfAllRows);
    void SetBottomOffset(int offset);  // space below the newest message

    void Created();
    void Enabled();
    void Disabled();
    void Update();
    void LateUpdate();
    void OnPossibleDrag(PointerEvent& event);
    void OnBeginDrag(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnEndDrag(PointerEvent& event);
    void OnScroll(PointerEvent& event);

private:
    enum class End { Top, Bottom };
    struct Row {
        enum Kind { Message, Date, NewLine } kind = Message;
        Ref<ClanBaseMessageWidget> widget{};
        const SceneObject* prototype = nullptr;
        std::string id{};  // id of the row's message
        TimestampData time{};
        bool isOthersRequest = false;
        int y = 0, height = 0;
        std::optional<bool> culled{};  // empty until the first visibility check

        void SetY(int top);
    };
    using RowAt = std::deque<Row>::iterator;
    struct Limits {
        float top, bottom;
    };

    // ClanChat.cpp
    static bool IsValid(const ClanMessage& message);
    static bool IsOthersRequest(const ClanMessage& message);
    int Count() const { return static_cast<int>(messages_.size()); }
    const ClanMessage& Message(int index) const { return messages_[static_cast<std::size_t>(index)]; }
    void UpdateIndex(const std::vector<ClanMessage>& messages);
    void OnMessagesChanged();
    void Clear();
    void Init();
    void DisplayNextMessage();
    void DisplayPreviousMessage();
    ClanBaseMessageWidget& Take(SceneObject& prototype);
    SceneObject* PrototypeFor(const ClanMessage& message) const;
    void AddMessageRow(int index, End end);
    void CheckDate(int index, End end);
    void CheckNew(int index, End end);

    // ChatRows.cpp
    void Insert(Row row, End end);
    void Remove(RowAt row);
    void CleanAndRemove(RowAt row);
    void Refill(ClanMessage& message);
    void UpdateDirtyMessages();
    void OnLanguageChanged();
    void NameDays();  // updates the date lines: "today" may have become "yesterday"
    RowAt RowOf(const std::string& id);
    RowAt NewLine();
    void CheckCull();
    void OnSeen(double time);
    void CheckNewMessages(bool force);
    void TryClearNew();
    void UpdateDuelRequestVisibility();

    // ChatScrolling.cpp
    float Height() const;
    int MaxPos() const { return rows_.empty() ? 0 : rows_.front().y; }
    int MinPos() const { return rows_.empty() ? 0 : rows_.back().y - rows_.back().height; }
    float Length() const { return static_cast<float>(MaxPos() - MinPos()); }
    float TopOf(const Row& row) const { return position_ + static_cast<float>(row.y); }  // y relative to the viewport
    Limits GetScrollLimits() const;
    bool IsMaxScrolled() const { return position_ >= GetScrollLimits().bottom - 1; }
    void SetPosition(float position);
    void MoveTo(float position);
    void EnsureBounds();
    void OffsetPosition(float way);
    void SetAtCurrentBottom();
    void StopDragging();
    void ScrollToNewMessages(bool instant);
    bool HasReachNewMessages();
    void SeekMessage(float stride);
    void SeekNewMessages(float stride);
    void UpdateScrollbar();

    std::vector<ClanMessage> messages_;
    int startIndex_ = 0, endIndex_ = 0;  // range of the messages that have been processed; some have no row
    std::deque<Row> rows_;               // from top to bottom
    std::map<const SceneObject*, SimplePool<ClanBaseMessageWidget>> pools_;  // by prototype
    bool needInit_ = true, hasNewLine_ = false;
    // Indices in `messages_`, or -1: the first unread message, the nearest requests above and below the visible area,
    // and the target of the scrolling.
    int newMessageIndex_ = -1, beforeRequest_ = -1, afterRequest_ = -1, scrollToMessageIndex_ = -1;

    float position_ = 0, previousPos_ = 0, velocity_ = 0;
    int offsetBottomLimit_ = 0;
    std::optional<int> draggedBy_;  // id of the pointer
    bool scrollToNewMessage_ = false, scrollToLastMessage_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
