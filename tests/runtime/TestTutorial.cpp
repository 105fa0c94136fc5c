#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/tutorial/match/MatchFtueResultPresenter.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Files.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::HasSubstr;

class Tutorial : public Journey {
protected:
    Tutorial() {
        End();
        unsetenv("MIREVALE_VETERAN");
        DeviceKeys::TutorialCompleted.Set(0);
        Start();
    }

    [[nodiscard]] bool StartAt(int step) {
        WriteFile("playerdoc.json",
                  R"({"name": "Mira", "gold": 999, "tutorial": {"step": )" + std::to_string(step) + "}}");
        return Reach(step >= 0 && step < 5 ? "tutorial" : "lobby");
    }
    std::string Said() {
        const auto box = [] { return Scenes::FindComponent<FtueDialogs>()->lobbyDialog; };
        return FramesUntil([&] { return IsOpen<FtueDialogs>() && box()->Interactable(); })
                   ? box()->dialog->Object().Get<Label>()->Text()
                   : "";
    }
};

TEST_F(Tutorial, TheDocumentFollowsFromTheProgress) {
    ASSERT_TRUE(StartAt(1));
    const struct {
        TutorialData progress;
        std::size_t cards;
        int gold, xp;
        EntityId chest;
        std::uint64_t sixth, ninth;
    } cases[] = {
        {{0, {}}, 6, 0, 0, 0, 5, DeckData::NoCard},
        {{1, {}}, 6, 0, 0, 1749280098, 5, DeckData::NoCard},
        {{1, {"FtueOpenChest_0"}}, 9, 30, 0, 0, 5, 8},
        {{1, {"FtueOpenChest_0", "FtueUpgradeCard"}}, 9, 10, 4, 0, 5, 8},
        {{3, {"FtueSelectCard"}}, 9, 10, 4, 62393085, 5, 8},
        {{3, {"FtueOpenChest_1"}}, 10, 500, 4, 0, 5, 8},
        {{4, {}}, 10, 500, 4, 0, 9, 8},
    };
    for (const auto& expected : cases) {
        PlayerDoc stored = Player();
        stored.tutorial = expected.progress;
        const PlayerDoc made = RebuildPlayerDoc(stored);
        EXPECT_EQ(
            std::tuple(made.cards.size(), made.gold, made.xp, made.rewards[0].entity, made.decks[0].card6,
                       made.decks[4].card9),
            std::tuple(expected.cards, expected.gold, expected.xp, expected.chest, expected.sixth, expected.ninth))
            << "step " << expected.progress.step << " with " << expected.progress.achievements.size();
    }
}

TEST_F(Tutorial, AChestFillsTheDecksAndPaysForOneUpgrade) {
    ASSERT_TRUE(StartAt(1));
    IRewardManager& chests = *Session().rewardManager();
    ICardManager& cards = *Session().cardManager();
    std::vector<std::string> heard;
    const auto opened = [&](const std::optional<RewardResult>& result) { heard.push_back(result ? "opened" : "shut"); };
    const auto unlocked = [&](bool done) { heard.push_back(done ? "unlocked" : "not again"); };
    const Subscription decks = cards.ListenDeckChanges([&] { heard.push_back("decks"); });
    EXPECT_FALSE(cards.UpgradeCard(82));
    chests.OpenMetaReward(0, opened);
    chests.UnlockMetaReward(0, unlocked);
    chests.UnlockMetaReward(0, unlocked);
    chests.OpenMetaReward(0, opened);
    chests.OpenMetaReward(0, opened);
    EXPECT_THAT(heard, ElementsAre("shut", "unlocked", "not again", "decks", "opened", "shut"));
    EXPECT_EQ(cards.GetActiveDeck().size(), 9u);
    EXPECT_TRUE(cards.GetActiveDeck().back().isNew);
    EXPECT_FALSE(cards.AddCardToDeck(3, 0, 1));  // the card is already in the deck

    EXPECT_TRUE(cards.UpgradeCard(82));
    EXPECT_FALSE(cards.UpgradeCard(82));
    EXPECT_EQ(std::tuple(Player().gold, Player().xp, cards.GetCardData(82)->amount), std::tuple(10, 4, 2u));
    EXPECT_THROW(chests.UnlockAndOpenMetaReward(0, opened), Error);
}

TEST_F(Tutorial, AnUnknownStepLeadsToTheLoginAndKeepsNameAndCountry) {
    ASSERT_TRUE(StartAt(-1));
    ASSERT_TRUE(FramesUntil([&] { return Player().name == "Mira"; }));
    EXPECT_EQ(Player().profile->country, System::GetCountryCode());
    EXPECT_EQ(Session().cardManager()->GetCardData(82)->level, 1);
    EXPECT_EQ(Player().xp, 4);
}

TEST_F(Tutorial, TheTrainingWaitsForBothQuestions) {
    ASSERT_TRUE(StartAt(0));
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    const Ref<TutorialManager> training = Scenes::FindComponent<TutorialManager>();
    AccountManager::SetSocialService("nobody");  // an unknown service makes the offer fail
    AccountManager::onSocialIdentityResolved()();
    EXPECT_FALSE(FramesUntil([&] { return training->Match() != nullptr; }));
    Tap(&PopupQueryMessage::noButton);
    EXPECT_TRUE(FramesUntil([&] { return training && training->IsFighting(); }));
    EXPECT_FALSE(IsOpen<PopupQueryMessage>());
}

TEST_F(Tutorial, TheResultDialogNamesItsTraining) {
    ASSERT_TRUE(StartAt(0));
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    MatchResultData lost;
    lost.players.emplace_back().isHuman = true;
    lost.winnerTeamId = 1;
    PopupSlot slot;
    slot.Show(std::make_shared<MatchFtueResultPresenter>(Views(), 1, lost));
    EXPECT_EQ(Said(), Text("ftuematch2result_lose"));
    EXPECT_THAT(ReadFile("services.log").value_or(""),
                AllOf(HasSubstr("FtueMatchLose1"), HasSubstr("FtueShowMatchResult1")));
}

}  // namespace
}  // namespace Korrund
