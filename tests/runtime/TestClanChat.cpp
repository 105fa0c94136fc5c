/*
 * Checks the clan chat on the community page by feeding it made-up messages and reading back the
 * rows it builds. The helpers describe the rows as text, from top to bottom, so a whole list can
 * be compared at once, while heights on the screen show whether the view has jumped. Message n is
 * n seconds after a fixed time, which ties ids, texts, order and what was seen to the same number.
 * Later tests cover dates, notices, the phone's keyboard and removal from the clan, where the
 * session's own chat is used.
 */
#include <gmock/gmock.h>

#include "Engine/Input/ScreenKeyboard.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/community/chat/MessageDisplay.h"
#include "Tovrenn.Runtime/community/chat/SampleChat.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"
#include "Tovrenn.Runtime/ui/popups/PopupMail.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

// The player is in a clan and has opened its chat.
class InTheChat : public LobbyVisit {
protected:
    void SetUp() override {
        LobbyVisit::SetUp();
        World("quiet 1");
        World("clan \"Duck Ferry\" Normal");
        // Each round first lets a second pass and then looks for the lobby window, so popups that
        // appear late are closed too. After five the loop gives up and the checks below decide.
        for (int popups = 0; popups < 5 && (Pass(1), !Shown<LobbyWindow>()); popups++) Back();
        Window().SetPage(3);
        ASSERT_TRUE(Opens<CommunityView>());
        Pass(1);
    }
    // A failed ASSERT_TRUE leaves only this function, so the calling test goes on, with the
    // command in its output.
    static void World(const std::string& command) { ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command; }
    static CommunityView& Page() { return *Scenes::FindComponent<CommunityView>(); }
    static ClanChat& Chat() { return *Page().chat; }

    // Messages whose id and text are these numbers, one second apart.
    std::vector<ClanMessage> Numbered(int from, int to) const {
        std::vector<ClanMessage> all;
        for (int n = from; n < to; n++)
            all.push_back(SampleMessage(std::to_string(n), "Osric", std::to_string(n), noon.AddSeconds(n)));
        return all;
    }
    void Open(std::vector<ClanMessage> messages, int lastSeen) {
        // The old list is emptied and the time of the last view set before the messages come,
        // because both decide where the list opens. With lastSeen 25, messages up to 25 count as
        // read.
        Chat().SetMessages({});
        Chat().LastViewMessageTimestamp = noon.Seconds() + lastSeen;
        Chat().SetMessages(std::move(messages));
        Pass(1);
    }
    // The rows that are built, from top to bottom: a message's text, or the kind of the row.
    static std::vector<std::pair<std::string, SceneObject*>> Rows() {
        std::vector<std::pair<std::string, SceneObject*>> rows;
        for (ClanBaseMessageWidget* row : Chat().chatTransform->GetAllInChildren<ClanBaseMessageWidget>()) {
            // A row that isn't activated shows no message at present and is left out.
            if (!row->Activated()) continue;
            // Rows for dates, decks, emotes and the unread line have no "message" object and go by
            // their object's name, such as "dateWidget".
            const SceneObject* text = row->Object().FindBelow("message");
            rows.emplace_back(text ? text->Get<Label>()->ShownText() : row->Object().Name(), &row->Object());
        }
        return rows;
    }
    static std::string Listed() {
        std::string all;
        for (const auto& [name, row] : Rows()) all += name + " ";
        return all;
    }
    static float HeightOnScreen(const std::string& wanted) {
        for (const auto& [name, row] : Rows())
            if (name == wanted && row->IsActive()) return row->Place().Position().y;
        // Reports the rows that are there and returns 0, so that the test fails with a useful text
        // and doesn't stop at a null pointer.
        ADD_FAILURE() << wanted << " is not in view: " << Listed();
        return 0;
    }

    const Time noon = Time::FromSeconds(1704024000);  // on a New Year's Eve in the past
};

TEST_F(InTheChat, WhatIsInViewStaysWhileRowsAboveComeGrowAndGo) {
    std::vector<ClanMessage> messages = Numbered(0, 60);
    // This request for a duel lies above the part in view, which is what lets the button to the
    // previous duel appear.
    messages[21].type = "Encoded";
    messages[21].encodedMessage = std::make_shared<ClanDuelRequest>("a duel");
    Open({messages.begin() + 20, messages.end()}, 25);
    const float before = HeightOnScreen("27");
    EXPECT_TRUE(Chat().previousDuelBtn->Object().IsActive());

    // Twenty older messages are added above the view. Row 27 must not move at all.
    Chat().SetMessages(messages);
    Pass(0.5);
    EXPECT_EQ(HeightOnScreen("27"), before);
    // The text of message 22 now takes several lines. Since the row is above 27, the growth must
    // be taken up by scrolling.
    messages[22].text = std::string(200, 'w');
    Chat().UpdateMessage(messages[22]);
    EXPECT_NEAR(HeightOnScreen("27"), before, 0.01);
    // Removes the row of message 21, and with the only duel gone the button has to go as well.
    messages[21].InvalidateMessage();
    Chat().UpdateMessage(messages[21]);
    EXPECT_NEAR(HeightOnScreen("27"), before, 0.01);
    EXPECT_FALSE(Chat().previousDuelBtn->Object().IsActive());

    Chat().ScrollToMessage(0);
    Pass(4);
    EXPECT_THAT(Listed(), testing::StartsWith("dateWidget 0 1 "));
    // Message 21 is missing between 20 and the long text of 22.
    EXPECT_THAT(Listed(), testing::HasSubstr(" 19 20 ww"));  // the date line has moved up
}

TEST_F(InTheChat, ANewMessageIsFollowedAndFillsNoOtherRow) {
    Open(Numbered(0, 30), 29);
    // Marks the last row by hand. If the new message caused this row to be filled again, the mark
    // would turn back into "29".
    Rows().back().second->FindBelow("message")->Get<Label>()->SetText("untouched");
    Chat().AddMessage(Numbered(30, 31).front());
    Pass(0.5);
    EXPECT_THAT(Listed(), testing::EndsWith(" 28 untouched 30 "));
    // The list was at its end, so the new message comes into view and counts as seen at once.
    EXPECT_EQ(Chat().LastViewMessageTimestamp, noon.Seconds() + 30);
    EXPECT_FALSE(Chat().newMessageBtn->Object().IsActive());
}

TEST_F(InTheChat, TheButtonScrollsToTheFirstUnreadMessage) {
    std::vector<ClanMessage> messages = Numbered(0, 60);
    // The player has written message 40, so all before it counts as read although the last view
    // was at 2. The unread line therefore stands in front of 41.
    messages[40].author->isPlayer = true;
    Open(messages, 2);
    ASSERT_TRUE(Chat().newMessageBtn->Object().IsActive());
    Chat().newMessageBtn->onClick();
    Pass(6);
    EXPECT_THAT(Listed(), testing::HasSubstr(" 40 newWidget 41 "));
    EXPECT_NEAR(HeightOnScreen("newWidget"), Chat().viewport->Place().Position().y, 10);
    // The button stops at the unread line. The messages further down, up to 59, haven't been seen
    // yet.
    EXPECT_LT(Chat().LastViewMessageTimestamp, noon.Seconds() + 59);
}

TEST_F(InTheChat, EachKindOfMessageHasItsOwnRow) {
    std::vector<ClanMessage> messages = Numbered(0, 9);
    // Messages 0 to 2 get no row: a match without an end, one without an author and one without
    // text.
    messages[0] = SampleChat(noon)[6];  // a match whose end was never reported
    messages[0].id = "0", messages[0].time.epoch_time = noon.Seconds();
    messages[1].author.reset();
    messages[2].text = "";
    // A deck or emote whose data can't be used is shown as the plain text it came as, like
    // messages 3 and 5. The valid ones, 4 and 6, get their widgets.
    messages[3].text = R"(#{"type":"deck","slots":"none"})";
    messages[4].text = R"(#{"type":"deck","slots":[5,6]})";
    messages[5].text = R"(#{"type":"emote","emoteId":"../none"})";
    messages[6].text = R"(#{"type":"emote","emoteId":"cheer"})";
    messages[7].text = "<b>bold";
    // One day later, so a second date line comes before it.
    messages[8].time.epoch_time += 86400;
    // The last message is at 86408 seconds. With 100000 everything counts as seen, and no unread
    // line gets into the list.
    Open(messages, 100000);
    EXPECT_EQ(Listed(), "dateWidget " + messages[3].text + " deckWidget " + messages[5].text +
                            " emoteWidget <b>bold dateWidget 8 ");
}

TEST_F(InTheChat, DaysAreNamedByTheServersClock) {
    World("skip 172800");  // now the phone's clock is two days behind
    Pass(0.5);
    const Time now = PluginManager::ServerTime();
    // By the phone's own clock this moment would be the day after tomorrow.
    EXPECT_EQ(UIConfiguration::FormatLocalDate(now), "Today");
    EXPECT_EQ(UIConfiguration::FormatLocalDate(now.AddSeconds(-86400)), "Yesterday");
}

TEST_F(InTheChat, NoticesNameFormerMembersAndShowThePlayersTeamFirst) {
    const ClanData& clan = *Session().clanManager()->GetClan()->data;
    ClanMemberData gone = clan.members.front();
    gone.id = "gone", gone.name = "Edda";
    // The former member is known only to the cache and not to the clan's list of members. As the
    // author of a normal message such a player is "Unknown", but a notice takes the name from the
    // cache. The kicker is in neither and stays "Unknown".
    PlayerProfilesCache::UpdatePlayerProfil(gone, *clan.clan);
    const auto prepared = [&](const char* type, std::string text) {
        ClanMessage message;
        message.member = "gone", message.type = type, message.text = std::move(text);
        message.Parse();
        return PreparedForDisplay(message, clan, "me");
    };
    EXPECT_EQ(prepared("Normal", "Bye").author->Name(), "Unknown");
    EXPECT_EQ(FormatMessage(prepared("System", R"({"id":"member_kicked_clan","kicker":"nobody"})")),
              "Unknown has sent Edda away.");
    const ClanMessage duel = prepared("System", R"({"id":"member_duel_clan","data":{"winner":0,"type":"ClanDuel",
        "teama":{"members":[{"id":"Bot","human":false}]},"teamb":{"members":[{"id":"me"}]}}})");
    // The reference points into the duel message, which must outlive it. The cast throws if the
    // notice was read as another kind.
    const ClanMatchResultData& match = *dynamic_cast<MatchSystemMessage&>(*duel.systemMessage).data;
    // The data has the bot in the first team and the player in the second. Preparing the message
    // swaps them.
    EXPECT_TRUE(match.teama.members.front().isPlayer);
    EXPECT_EQ(match.teamb.members.front().name, "Bot");
}

TEST_F(InTheChat, APhonesKeyboardSendsKeepsOrDropsWhatWasTyped) {
    // Reads its state through pointers, so the test can type and close the keyboard after the page
    // has taken it over.
    struct Typed : ScreenKeyboard {
        Status* status;
        std::string* text;
        Status GetStatus() const override { return *status; }
        std::string Text() const override { return *text; }
    };
    ScreenKeyboard::Status status{};
    std::string text;
    std::vector<std::string> openedWith;
    // Replaces the way keyboards are opened for the whole program and refers to local variables,
    // so it must be cleared before the test ends.
    ScreenKeyboard::Open = [&](const std::string& begun, int) {
        openedWith.push_back(begun);
        auto keyboard = std::make_unique<Typed>();
        keyboard->status = &status, keyboard->text = &text;
        return keyboard;
    };
    IClanManager& clans = *Session().clanManager();
    const std::size_t before = clans.GetChat().size();
    using enum ScreenKeyboard::Status;
    // Losing the focus keeps the draft for the next opening, cancelling drops it, an empty text
    // isn't sent, and a long one is sent.
    for (const auto& [typed, ending] : {std::pair<std::string, ScreenKeyboard::Status>{"Half a", LostFocus},
                                        {"Never mind", Canceled},
                                        {"", Done},
                                        {std::string(300, 'a'), Done}}) {
        status = Visible, text = typed;
        Page().onChat();
        Page().onChat();  // ignored while the keyboard is open
        Pass(0.1);
        EXPECT_TRUE(clans.IsTyping() && !Page().ShowInput());
        status = ending;
        Pass(0.5);
        EXPECT_FALSE(clans.IsTyping());
    }
    ScreenKeyboard::Open = nullptr;
    // There are four openings for eight presses, and only the second starts with a draft.
    EXPECT_THAT(openedWith, ElementsAre("", "Half a", "", ""));
    ASSERT_EQ(clans.GetChat().size(), before + 1);
    // Of the 300 letters typed, 256 are sent.
    EXPECT_EQ(clans.GetChat().back().text, std::string(256, 'a'));
}

TEST_F(InTheChat, AMemberWhoIsKickedLosesTheChatAndIsTold) {
    const ClanStatusData& clan = *Session().clanManager()->GetClan();
    // The command runs in the name of another member. The clan's id is read here, before the
    // player is removed from it.
    World(R"(as "Nimble Teapot" ClanAction {"action": "kick-member", "clan": ")" + clan.id + R"(", "member": ")" +
          Player().dbid + "\"}");
    ASSERT_TRUE(FramesUntil([] { return Chat().Messages().empty(); }));
    ASSERT_TRUE(Opens<PopupMail>());
    EXPECT_THAT(Shown<PopupMail>()->text->Text(), testing::HasSubstr("sent away"));
}

}  // namespace
}  // namespace Korrund
