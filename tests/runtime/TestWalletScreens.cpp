// The screens for the player's wallet, with a wallet that the test controls.

#include <gmock/gmock.h>

#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/profile/PopupPlayerProfil.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/popups/CancelPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/web3/MineBotOffers.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/conversion/ConversionResult.h"
#include "Tovrenn.Runtime/web3/conversion/PopupConvertVNTR.h"
#include "Tovrenn.Runtime/web3/inventory/InventoryViews.h"
#include "Tovrenn.Runtime/web3/inventory/WalletInventory.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/FakeWallet.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

// A wallet whose answers the test gives by hand. Requests are not answered when they come in:
// their callbacks are stored, or a task of an open source is returned, and the test decides when
// and how they end. Only burning is answered at once, with burnResponse.
class TestWallet : public FakeWallet {
public:
    BurnResponse burnResponse = BurnResponse::Success;
    // Counts the calls, so that a second burn of the same item would be noticed.
    int burnt = 0;
    // Every request gets the task of the current source. To have a later request wait again, the
    // test puts a new source in its place; tasks already handed out stay with the old one.
    TaskSource<std::vector<Token>> crates;
    std::function<void()> accept;
    // Shared by the authentication and the question for the price: it belongs to whichever was
    // asked last.
    Failed refuse;
    std::function<void(float)> tellPrice;

    Task<BurnResponse> BurnMineBot(const std::string&) override {
        burnt++;
        return Ended<BurnResponse>(burnResponse);
    }
    Task<std::vector<Token>> GetAllLootCrates(const std::string&) override { return crates.GetTask(); }
    bool IsConnectedWithServer() const override { return isProven; }
    // Until a screen has called this, accept is empty, and calling an empty std::function throws.
    // The tests therefore wait for the popup first.
    void AuthenticateWithGameServer(const std::string&, const std::string&, Done onSucceed, Failed onError) override {
        accept = std::move(onSucceed), refuse = std::move(onError);
    }
    void GetVNTRPrice(std::function<void(float)> onSucceed, Failed onError) override {
        tellPrice = std::move(onSucceed), refuse = std::move(onError);
    }
    bool isProven = false;
};

// The player's own session, with the test's wallet.
class SessionWithWallet : public ISession {
public:
    // Keeps references only, so both the session and the wallet must outlive this object.
    SessionWithWallet(ISession& session, IWeb3Manager& wallet) : session_(session), wallet_(wallet) {}

    IRewardManager* rewardManager() override { return session_.rewardManager(); }
    ICardManager* cardManager() override { return session_.cardManager(); }
    IQuestManager* questManager() override { return session_.questManager(); }
    IShopManager* shopManager() override { return session_.shopManager(); }
    IPlayerManager* playerManager() override { return session_.playerManager(); }
    IMailManager* mailManager() override { return session_.mailManager(); }
    ILeaderboardManager* leaderboardManager() override { return session_.leaderboardManager(); }
    IClanManager* clanManager() override { return session_.clanManager(); }
    PlayerPrefsManager* prefsManager() override { return session_.prefsManager(); }
    IBattlelogManager* battlelogManager() override { return session_.battlelogManager(); }
    IEventManager* eventManager() override { return session_.eventManager(); }
    // The one call that is not passed on: screens get the test's wallet while all other managers
    // and the player's data remain real.
    IWeb3Manager* web3Manager() override { return &wallet_; }
    const PlayerDoc& playerDoc() const override { return session_.playerDoc(); }
    std::string loginUrl() const override { return session_.loginUrl(); }

private:
    ISession& session_;
    IWeb3Manager& wallet_;
};

class WalletScreens : public LobbyVisit {
protected:
    void SetUp() override {
        LobbyVisit::SetUp();
        // Has to follow the base's SetUp, because the real session is taken from the lobby that it
        // opens.
        session.emplace(Session(), wallet);
    }
    // Closes the popups while the wallet and the session they were given still exist; the members
    // are destroyed only after this.
    void TearDown() override { slot.Dispose(); }
    // The context points to the fixture's own session, not to the lobby's, and is valid only as
    // long as the fixture.
    ScreenContext Context() { return {Views(), &*session, {}}; }
    template <class View>
    bool Closes() {
        return FramesUntil([] { return !IsOpen<View>(); });
    }

    static WalletInventory& Pages() { return *Scenes::FindComponent<WalletInventory>(); }
    // The page has one child object for each state, and the first active one tells which is shown.
    // If none is active, the answer is false for every name.
    static bool IsShown(std::string_view state) {  // state of the page of crates
        const SceneObject& states = Pages().crates->status->Object();
        for (std::size_t i = 0; i < states.ChildCount(); i++)
            if (states.Child(i).IsActive()) return states.Child(i).Name() == state;
        return false;
    }

    // Declared before the session that refers to it, so it is destroyed after it.
    TestWallet wallet;
    std::optional<SessionWithWallet> session;
    PopupSlot slot;
};

TEST_F(WalletScreens, EveryBurntItemEndsWithAMessage) {
    using enum IWeb3Manager::BurnResponse;
    struct Case {
        bool isConnected;
        IWeb3Manager::BurnResponse response;
        const char* message;
    };
    // Without a connection nothing is burnt, and the response is never asked for. The last case
    // burns successfully, but no chest arrives, so it ends with the message about the timeout.
    for (const auto& [isConnected, response, message] :
         {Case{false, Success, "web3_palyerID_missing"}, Case{true, Error, "burn_error"},
          Case{true, UserDataError, "burn_userdataerror"}, Case{true, Success, "burn_chest_timeout"}}) {
        wallet.isConnected = isConnected, wallet.burnResponse = response, wallet.burnt = 0;
        bool closed = false;
        ShowInventoryMineBot(slot, Context(), {"7", "RARE"}, [&] { closed = true; });
        Tap(&PopupInventoryMineBot::burn);
        // A second click straight on the handler, as from a quick double tap. The count below must
        // still be one.
        Scenes::FindComponent<PopupInventoryMineBot>()->burn->onClick();
        // Takes most of the timeout away in one step, so about five seconds are left for the
        // message to appear.
        if (isConnected && response == Success) Pass(10);  // less than the timeout of fifteen seconds
        EXPECT_EQ(Message(), Text(message));
        EXPECT_EQ(wallet.burnt, isConnected ? 1 : 0) << message;
        // The caller is told only at the end, and also when the burn has failed.
        EXPECT_TRUE(FramesUntil([&] { return closed; })) << message;
    }
}

TEST_F(WalletScreens, TheProofWaitsForItsAnswer) {
    wallet.isConnected = true;
    for (const bool isAccepted : {true, false}) {
        bool closed = false;
        ShowWalletProof(slot, Context(), [&] { closed = true; });
        ASSERT_TRUE(Opens<PopupCancel>());
        // A second without an answer must not close anything.
        Pass(1);
        EXPECT_FALSE(closed);
        isAccepted ? wallet.accept() : wallet.refuse("WEB3AUTH_FAILED");
        // Only a refusal shows a message. When the proof is accepted, the text is compared with
        // itself and Message() is not called.
        EXPECT_EQ(isAccepted ? Text("WEB3AUTH_FAILED") : Message(), Text("WEB3AUTH_FAILED"));
        EXPECT_TRUE(FramesUntil([&] { return closed; }));
    }
    // Closing the popup by hand, with no answer from the server, must take the loading popup away
    // as well.
    ShowWalletProof(slot, Context(), {});
    ASSERT_TRUE(Opens<PopupCancel>());
    Shown<PopupCancel>()->Close();
    EXPECT_TRUE(Closes<PopupLoading>());
}

TEST_F(WalletScreens, AWelcomeBotIsClaimedOnlyWithAWallet) {
    std::optional<bool> claimed;
    const auto told = [&](bool isClaimed) { claimed = isClaimed; };
    ShowClaimMineBot(slot, Context(), told);
    Tap(&PopupClaimMineBot::claim);
    // A failed login decides nothing: the popup stays, and the caller has not been told anything.
    wallet.End(false);
    Pass(0.5);
    EXPECT_FALSE(claimed);
    for (const bool isSure : {false, true}) {  // the back key asks for confirmation
        Back();
        ASSERT_TRUE(Opens<PopupQueryMessage>());
        EXPECT_EQ(Shown<PopupQueryMessage>()->Object().OwnScene().Name(), LossQuestion);
        Tap(isSure ? &PopupQueryMessage::yesButton : &PopupQueryMessage::noButton);
        ASSERT_TRUE(Closes<PopupQueryMessage>());
        Pass(0.5);
        // "No" returns to the popup with the claim still open; only "yes" gives it up, and the
        // caller then gets false.
        EXPECT_EQ(claimed.has_value(), isSure);
    }
    EXPECT_EQ(claimed, false);

    ShowClaimMineBot(slot, Context(), told);
    Tap(&PopupClaimMineBot::claim);
    wallet.End(true);
    // The variable still holds false from the first round, so only a new answer can end this wait.
    EXPECT_TRUE(FramesUntil([&] { return claimed == true; }));
}

TEST_F(WalletScreens, ABotOfTheShopIsNamedAndLeadsThere) {
    std::optional<bool> toShop;
    // The bot is looked up by its rarity, and the same rarity, in its readable form, must end the
    // title.
    const auto* mine = StaticDataManager::GetEntityComponent<GGoldMine>(StaticDataManager::MineBotMapper("EPIC"));
    ShowAvailableMineBot(slot, Context(), *mine, [&](bool goes) { toShop = goes; });
    ASSERT_TRUE(Opens<PopupAvailableMineBot>());
    EXPECT_THAT(Shown<PopupAvailableMineBot>()->title->Text(), testing::EndsWith("Epic"));
    Tap(&PopupAvailableMineBot::toShop);
    EXPECT_TRUE(FramesUntil([&] { return toShop == true; }));
}

TEST_F(WalletScreens, TokensAreOfferedAtTodaysPrice) {
    const std::vector<ShopOffer> offers = ConversionOffers(3, nullptr);
    ASSERT_FALSE(offers.empty());
    const VNTRConversion& row = StaticDataManager::GetInitialTransaction()->qcToUSD.back();
    // The price is that of one token, and parts of a token are dropped: at a price of 3, a row of
    // 10 dollars would give 3 tokens. The last offer belongs to the last row.
    EXPECT_EQ(offers.back().amount, static_cast<int>(row.USD / 3));

    ShowTokenConversion(slot, Context(), {});
    ASSERT_TRUE(Opens<PopupConvertVNTR>());
    PopupConvertVNTR& view = *Shown<PopupConvertVNTR>();
    // Until the price is known there is nothing to offer, so the packs stay hidden.
    EXPECT_FALSE(view.packageParent->Object().IsActiveSelf());
    wallet.tellPrice(0.5f);
    EXPECT_EQ(view.packageParent->packs.Count(), offers.size());
    // The same callback is used a second time. No amount can be worked out from a price of zero,
    // so it is treated like a failed request.
    wallet.tellPrice(0);
    EXPECT_EQ(view.noOffers->Object().Get<Label>()->Text(), Text("GetVNTRPriceFailed"));
}

TEST_F(WalletScreens, OnlyAWholeAddressIsPaid) {
    PlayerPrefsManager& preferences = *Session().prefsManager();
    ShowTokenConversion(slot, Context(), {});
    const std::string address = "0x" + std::string(40, 'a');
    // Nothing, one character too many, and a whole address of "0x" and 40 digits. The valid one
    // comes last because it ends the loop and leaves the popup ready for the logout.
    for (const std::string& typed : {std::string(), address + "a", address}) {
        ASSERT_TRUE(Opens<PopupConvertVNTR>());
        Shown<PopupConvertVNTR>()->walletAddressField->SetText(typed);
        Tap(&PopupConvertVNTR::btnConnect);
        EXPECT_EQ(preferences.UserWalletAddress(), typed == address ? address : "");
        if (typed == address) break;
        ASSERT_TRUE(Opens<PopupVNTRMessage>());
        // The message has to go before the next address can be typed into the popup beneath.
        Shown<PopupVNTRMessage>()->Close();
    }
    Tap(&PopupConvertVNTR::btnLogout);
    EXPECT_EQ(preferences.UserWalletAddress(), "");
}

TEST_F(WalletScreens, ALongWalletFillsOnlyWhatIsSeen) {
    wallet.isConnected = true;
    ShowPlayerProfile(slot, Context(), Player().dbid, ProfileFrom::Lobby);
    // The source of crates has no result yet, so the page must be waiting.
    ASSERT_TRUE(FramesUntil([] { return IsOpen<PopupPlayerProfil>() && IsShown("loading"); }));

    std::vector<Token> crates(250, {"7", "COMMON"});
    crates[1].rarity = "common";  // rarities are case-sensitive
    wallet.crates.SetResult(crates);
    ASSERT_TRUE(FramesUntil([] { return IsShown("ready"); }));
    const PoolableList& rows = *Pages().crates->rows;
    // One of the 250 crates is left out for its rarity. The other 249 fill 83 rows of three; with
    // all 250 there would be 84.
    EXPECT_EQ(rows.EntryCount(), 83);
    // Rows are built only for what is visible, however many entries the list has.
    EXPECT_LT(rows.list->ChildCount(), 12u);

    // The new source must be in place before the update, which makes the page ask again.
    wallet.crates = {};
    wallet.onUpdate();
    EXPECT_TRUE(IsShown("loading"));
    wallet.crates.SetException(std::make_exception_ptr(Error("broken off")));
    // Waits in vain on purpose: after the failure the page keeps showing that it loads.
    EXPECT_FALSE(FramesUntil([] { return !IsShown("loading"); }));
    // A source can end only once, so the next attempt needs a new one. No update is sent here.
    wallet.crates = {};
    wallet.crates.SetResult(crates);
    EXPECT_TRUE(FramesUntil([] { return IsShown("ready"); }));  // it tries again by itself
    wallet.PassportLogout();
    // Checked without a frame in between: the page must react to the logout at once.
    EXPECT_TRUE(Pages().connectWalletBtn->Object().IsActive());
}

}  // namespace
}  // namespace Korrund
