/*
 * Plays the wallet's functions from the login to the burning of crates and the loading of avatar
 * pictures, using the session's own manager. Console commands change the world around it, for
 * instance by making the wallet refuse or taking the game offline. Requests come back as tasks or
 * callbacks, so the helpers of the fixture run frames until an answer is there. Near the end a
 * second manager gets a service made for the test, and the encoding of avatar strings is checked
 * without any game running.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/NftAvatarAssetLoader.h"
#include "Tovrenn.Runtime/web3/Web3Manager.h"
#include "Tovrenn.Runtime/web3/wallet/WalletChooser.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using BurnResponse = IWeb3Manager::BurnResponse;

// Starts in the lobby with a manager that has finished its initialisation, which every test here
// relies on.
class Wallet : public LobbyVisit {
protected:
    void SetUp() override {
        LobbyVisit::SetUp();
        ASSERT_TRUE(FramesUntil([] { return Web3().IsInit(); }));
    }
    static IWeb3Manager& Web3() { return *Session().web3Manager(); }
    // The assertion leaves only this function: after a refused command the test is marked as
    // failed but goes on.
    static void World(const char* command) { ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command; }

    // Runs frames until the task has ended and returns its result. It expects rather than asserts,
    // since a fatal assertion is possible only in functions without a return value. A task that is
    // meant to fail is therefore examined directly, as with the broken request in
    // ListsWhatLiesInIt.
    template <class T>
    T ResultOf(const Task<T>& task) {
        EXPECT_TRUE(FramesUntil([&] { return task.IsCompleted(); }));
        return task.Result();
    }
    // The login is started first and awaited last, because it needs the choice that the tap makes
    // in between.
    void Choose(Ref<Button> PopupTestWallets::*wallet) {
        const Task<> login = Web3().PassportLogin();
        Tap(wallet);
        ResultOf(login);
    }
    void Connect(Ref<Button> PopupTestWallets::*wallet) {
        Choose(wallet);
        // The end of the login is not yet the connection with the game server, so this is waited
        // for separately.
        ASSERT_TRUE(FramesUntil([] { return Web3().IsConnectedWithServer(); }));
    }
    // Ends the game and starts it again within one test, to show what survives a restart. SetUp is
    // called by hand, as the test framework calls it only once.
    void Restart() {
        End();
        Start();
        SetUp();
    }
    SpritePtr PictureOf(const std::string& avatar, bool mayDownload) {
        // Tells "no answer yet" from "answered without a picture": the optional is filled in both
        // outcomes, and only then does the waiting end.
        std::optional<SpritePtr> picture;
        NftAvatarAssetLoader::GetAvatarSprite(avatar, [&](const SpritePtr& loaded) { picture = loaded; });
        EXPECT_TRUE(FramesUntil([&] {
            // Checked each time the condition is asked, so a request that runs in between is
            // noticed too.
            EXPECT_TRUE(mayDownload || WebRequest::RunningCount() == 0);
            return picture.has_value();
        }));
        return picture.value_or(nullptr);
    }
};

TEST_F(Wallet, IsConnectedOnceItsOwnerHasSignedIn) {
    int updates = 0;
    const Subscription listening = Web3().ListenUpdate([&] { updates++; });
    Choose(&PopupTestWallets::failButton);
    EXPECT_FALSE(Web3().IsPassportConnected());
    World("wallet refuse");
    Choose(&PopupTestWallets::full);
    EXPECT_FALSE(Web3().IsPassportConnected());
    World("wallet fine");
    // The two failed logins may have sent updates of their own; from here exactly one is expected.
    updates = 0;
    Connect(&PopupTestWallets::full);
    EXPECT_EQ(updates, 1);
    const std::string address = Web3().WalletAddress();
    EXPECT_EQ(Player().web3connected, address);

    Restart();
    // No wallet is chosen this time: the connection must come back from what was saved. After the
    // logout below, a restart must not bring it back.
    ASSERT_TRUE(FramesUntil([] { return Web3().IsConnectedWithServer(); }));
    EXPECT_EQ(Web3().WalletAddress(), address);
    ResultOf(Web3().PassportLogout());
    EXPECT_EQ(Web3().WalletAddress(), "");
    EXPECT_FALSE(Web3().IsConnectedWithServer());
    Restart();
    EXPECT_FALSE(Web3().IsPassportConnected());
}

TEST_F(Wallet, ListsWhatLiesInIt) {
    Connect(&PopupTestWallets::many);
    const std::string address = Web3().WalletAddress();
    EXPECT_EQ(ResultOf(Web3().GetAllLootCrates(address)).size(), 120);
    EXPECT_EQ(ResultOf(Web3().GetAllMineBots(address)).size(), 80);
    EXPECT_EQ(ResultOf(Web3().GetAllTokens(address)).size(), 50);
    World("wallet off");
    // A wallet that cannot be reached must give a faulted task, not an empty list that looks like
    // an empty wallet.
    const Task<std::vector<Token>> broken = Web3().GetAllLootCrates(address);
    ASSERT_TRUE(FramesUntil([&] { return broken.IsCompleted(); }));
    EXPECT_TRUE(broken.IsFaulted());
}

TEST_F(Wallet, BurnsACrateForItsChest) {
    Connect(&PopupTestWallets::full);
    const std::string crate = ResultOf(Web3().GetAllLootCrates(Web3().WalletAddress())).at(0).blockchainId;
    // A crate is no mine bot. The attempt must fail and leave the crate in place, since it is
    // burnt for good below.
    EXPECT_EQ(ResultOf(Web3().BurnMineBot(crate)), BurnResponse::Error);
    World(R"(player {"web3connected":""})");  // the ownership must be proven again before burning
    ASSERT_TRUE(FramesUntil([] { return !Web3().IsConnectedWithServer(); }));
    // A mail of another type with an empty body, which the search for the crate has to pass over
    // and which must still exist at the end.
    World(R"(mail {"type":"BasicText","body":[]})");
    EXPECT_EQ(ResultOf(Web3().BurnLootCrate(crate)), BurnResponse::Success);
    World("skip 2");
    IMailManager& mails = *Session().mailManager();
    ASSERT_TRUE(FramesUntil([&] { return mails.FindMail("ConsumeEntity", crate).has_value(); }));
    // The type alone is not enough: the mail is found only by the id of the crate it was sent for.
    EXPECT_EQ(mails.FindMail("ConsumeEntity", "1"), std::nullopt);
    EXPECT_GT(Web3().GetNextChestOpenTime().milliseconds, 0);

    std::optional<RewardResult> reward;
    Session().rewardManager()->OpenMailReward([&](const std::optional<RewardResult>& result) { reward = result; }, {},
                                              mails.FindMail("ConsumeEntity", crate).value());
    ASSERT_TRUE(FramesUntil([&] { return reward.has_value(); }));
    EXPECT_EQ(reward->chests.size(), 1);
    EXPECT_TRUE(mails.MailExist("BasicText"));
}

TEST_F(Wallet, AsksTheServersWithinTheirRules) {
    Connect(&PopupTestWallets::full);
    std::string told;
    const auto done = [&] { told = "done"; };
    const auto failed = [&](const std::string& error) { told = error; };
    // Waits for either callback and compares what it wrote. The exchange empties the word again;
    // otherwise the next wait would end at once with the old answer.
    const auto says = [&](const std::string& word) {
        EXPECT_TRUE(FramesUntil([&] { return !told.empty(); }));
        EXPECT_EQ(std::exchange(told, ""), word);
    };
    Web3().ConvertQLCoVNTR(0, "nowhere", done, failed);
    says("Web3MintVNTRError_AddressInvalid");
    const std::string avatar = ResultOf(Web3().GetAllTokens(Web3().WalletAddress())).at(0);
    Web3().EquipAvatar(avatar, done, failed);
    says("done");
    // The profile keeps the avatar string with a "#" in front.
    EXPECT_EQ(Player().profile->Avatar(), "#" + avatar);
    EXPECT_GT(Web3().GetNextSetAvatarTime().milliseconds, 0);
    World("offline");
    Web3().EquipAvatar("", done, failed);
    says("Web3SetAvatarError_Unknown");
}

TEST_F(Wallet, ShowsItsAvatarsWithoutLoadingThemTwice) {
    Connect(&PopupTestWallets::full);
    const std::string avatar = ResultOf(Web3().GetAllTokens(Web3().WalletAddress())).at(0);
    ASSERT_TRUE(PictureOf(avatar, true));
    // Pictures are compared by pointer, so the second call must hand out the very same one.
    EXPECT_EQ(PictureOf(avatar, false), PictureOf(avatar, false));
    Restart();
    // Even after a restart no request may run, so the picture has to come from storage that
    // outlasts the game.
    EXPECT_TRUE(PictureOf(avatar, false));
    // A string that cannot be decoded, an address on another host and one on the expected host
    // that gives no picture. Each must still be answered, with null.
    for (const std::string& broken :
         {std::string("nonsense"), AvatarStringUtil::Encode("a", "http://elsewhere.example/a.png", "1"),
          AvatarStringUtil::Encode("a", "https://content.mirevale.example/avatars/none.png", "1")})
        EXPECT_FALSE(PictureOf(broken, true)) << broken;
    // The path climbs out of the avatars' folder, so no address is made from it.
    EXPECT_EQ(AvatarPictureUrl("https://content.mirevale.example/avatars/../game-login/logout"), "");
}

// A wallet service in which only some functions work.
class OddService : public WalletService {
public:
    explicit OddService(std::vector<std::string> accounts) : accounts_(std::move(accounts)) {}
    Task<> Init(const Client&) override { return Done(); }
    bool HasCredentialsSaved() const override { return false; }
    Task<> Login() override { return Done(); }
    Task<> LoginPKCE() override { return Done(); }
    Task<> LogoutPKCE() override {
        // The logout ends as cancelled, which is neither a success nor an error.
        const TaskSource<> source;
        source.SetCancelled();
        return source.GetTask();
    }
    void ClearStorage() override {}
    Task<std::vector<std::string>> ZkEvmRequestAccounts() override {
        const TaskSource<std::vector<std::string>> source;
        source.SetResult(accounts_);
        return source.GetTask();
    }
    std::string GetAccessToken() const override { return "unknown"; }
    std::string GetIdToken() const override { return "unknown"; }
    std::string GetEmail() const override { return ""; }
    // The source is dropped without a result, so this task never ends, and neither does a
    // transaction, which uses it too.
    Task<std::string> SignMessage(const std::string&) override { return TaskSource<std::string>().GetTask(); }
    Task<std::string> ZkEvmSendTransaction(const Transaction&) override { return SignMessage(""); }

private:
    static Task<> Done() {
        const TaskSource<> source;
        source.SetResult();
        return source.GetTask();
    }
    const std::vector<std::string> accounts_;
};

TEST_F(Wallet, IsNotConnectedWithoutAnAccountThatTheGameKnows) {
    // Once without any account and once with one that the game does not know. The login itself
    // ends normally in both rounds, yet the manager must not count as connected.
    for (const std::vector<std::string>& accounts : {std::vector<std::string>(), {"0xaa"}}) {
        Web3Manager& manager = dynamic_cast<Component&>(Session()).Object().Add<Web3Manager>();
        manager.SetService(std::make_unique<OddService>(accounts));
        ASSERT_TRUE(FramesUntil([&] { return manager.IsInit(); }));
        ResultOf(manager.PassportLogin());
        EXPECT_FALSE(manager.IsPassportConnected()) << accounts.size();
        // Since signing never ends with this service, the burn has to be turned down before it
        // gets that far.
        EXPECT_EQ(ResultOf(manager.BurnLootCrate("1")), BurnResponse::UserDataError);
    }
}

TEST(AvatarString, KeepsItsParts) {
    EXPECT_EQ(AvatarStringUtil::Encode("A", "u", "1"), "QXx1fDE ");
    const auto parts =
        AvatarStringUtil::Decode(AvatarStringUtil::Encode("Moss|Öre >>> ???", "https://a.example/b", "7"));
    ASSERT_TRUE(parts);
    // The name contains the bar character, a letter outside ASCII and punctuation, and must come
    // back unchanged.
    EXPECT_EQ(parts->name, "Moss|Öre >>> ???");
    EXPECT_EQ(parts->url, "https://a.example/b");
    EXPECT_EQ(parts->id, "7");
    // The third is the beginning of the string encoded above: a part that was cut off must give
    // nothing instead of half an avatar.
    for (const char* broken : {"", " ", "QXx1", "%%"}) EXPECT_FALSE(AvatarStringUtil::Decode(broken)) << broken;
}

}  // namespace
}  // namespace Korrund
