/*
 * Plays a wallet server and one player's game requests against a simulated world, to check
 * signatures, burns, avatars, payouts and gifts. WalletWorld joins the two sides: its posts go to
 * the wallet server, its requests act as the player, and both run inside the world's Do. Signing
 * in must come first, because it fills the session and address that later calls send; connecting
 * then proves the wallet with a signature. Many effects come only after time passes, so the tests
 * skip seconds before they look at mails, gold or tokens.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Contract/requests/Web3.h"
#include "base/Json.h"
#include "clientdll/Request.h"
#include "clientdll/economy/WarPass.h"
#include "clientdll/shop/Offers.h"
#include "clientdll/wallets/Signatures.h"
#include "clientdll/wallets/WalletServer.h"
#include "clientdll/wallets/Wallets.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

using testing::HasSubstr;
using Data = StaticDataManager;

struct WalletWorld : OpenWorld {
    WalletWorld() {
        Do([&] { dbid = FindOrAddUser(world, "mira").player; });
    }

    // Looks the player up anew on each call and dereferences the result unchecked, so it must not
    // be called once the user has been removed.
    Player& Me() { return *world.players.Find(dbid); }
    template <class Body>
    std::string Post(const std::string& path, const Body& body, int status = 200) {
        // The status is checked here, so a test that wants a refusal passes 400. The text is
        // returned in both cases.
        WebAnswer answer;
        Do([&] { answer = AnswerWalletRequest(world, path, {}, ToJson(body)); });
        EXPECT_EQ(answer.status, status) << path;
        return answer.text;
    }
    // The error, or an empty text when the request is accepted.
    template <class Body, class Answer>
    std::string Refusal(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body) {
        // The body's type comes from the request alone, through type_identity_t, so callers can
        // pass a plain braced list.
        std::optional<Response> response;
        Do([&] { response = ActAs(world, dbid, request.name, BodyText(body)); });
        return RefusalIn(request, response->json).value_or("");
    }
    // Each call makes the server issue a newer message, after which the older one no longer proves
    // anything. Keep the result if it is needed twice.
    std::string MessageToSign() {
        std::optional<Response> response;
        Do([&] { response = ActAs(world, dbid, "Web3Sign", R"({"msg":"Hello"})"); });
        return FromJson<Web3SignResponse>(response->json).msg;
    }
    // Signs with the wallet of the current session and returns the signature, which arrives as a
    // JSON string and is unquoted by FromJson.
    std::string Signed(const std::string& message) {
        WalletMessage body;
        body.access_token = session.access_token, body.message = message;
        return FromJson<std::string>(Post("wallet/sign", body));
    }
    // The order matters: the login yields the access token that the accounts request needs, and
    // the first account becomes the address that is then reported together with the player. It
    // proves nothing to the game yet; that takes Connect.
    void SignIn(const std::string& wallet) {
        session = FromJson<WalletSession>(Post("wallet/login", WalletLogin{wallet}));
        address = FromJson<std::vector<std::string>>(Post("wallet/accounts", WalletAccess{session.access_token})).at(0);
        SayWhoseItIs(dbid);
    }
    // Only names the player to the wallet server. A player named here without having signed a
    // message still can't burn, so tests can name anyone.
    void SayWhoseItIs(const std::string& player) {
        Post("game-web3/web3/player-track",
             PlayerTrack{address, session.access_token, session.id_token, session.email, player});
    }
    void Connect(const std::string& wallet) {
        SignIn(wallet);
        EXPECT_EQ(Refusal(Requests::Web3Auth, {address, Signed(MessageToSign())}), "");
    }

    // Returns a filtered copy, so a list taken before a burn keeps the burnt tokens and can be
    // compared with a later one. The wallet must exist already.
    std::vector<ChainItem> Items(const char* contract) {
        std::vector<ChainItem> items = world.All<Wallet>().Peek(address)->items;
        std::erase_if(items, [&](const ChainItem& item) { return item.contract_address != contract; });
        return items;
    }
    // The id must be a decimal number that fits into 256 bits, otherwise value() throws before
    // anything is sent.
    void SendBurn(const std::string& contract, const std::string& tokenId, int status = 200) {
        WalletTransaction body;
        body.access_token = session.access_token, body.to = contract, body.data = BurnCall(tokenId).value();
        Post("wallet/send", body, status);
    }
    // The mails as JSON text, "[]" when there are none. Tests compare or search this text, so the
    // order and spelling of its keys matter.
    std::string Mails() { return FromJson<PlayerDocument>(DocumentText(world, Me())).mails.text; }
    void Trouble(WalletTrouble trouble) {
        Do([&] { SetTroubleOfWallets(world, trouble); });
    }

    std::string dbid, address;
    WalletSession session;
};

TEST(WalletSignatures, AreThoseOfTheChain) {
    const std::string key = "4c0883a69102937d6231471b5dbb6204fe5129617082792ae468d01a3f362318";
    const std::string signature =
        "0xb91467e570a6466aa9e9876cbcd013baba02900b8979d43fe208a4a4f339f5fd"
        "6007e74cd82e037b800186422fc2da167c747ef045e5d18a5f5d4300f8e1a0291c";
    const std::string address = "0x2c7536e3605d9c16a7a3d7b1898e529396a65c23";
    EXPECT_EQ(AddressOfKey(key), address);
    EXPECT_EQ(SignWithKey(key, "Some data"), signature);
    EXPECT_EQ(SignerOf("Some data", signature), address);
    // One changed letter in the message must not lead to the same signer.
    EXPECT_NE(SignerOf("Some date", signature), address);
    // In turn: nothing, a bare prefix, a prefix without its 0, one byte too many, and two texts of
    // the right length, 130 digits for 65 bytes, whose numbers lie outside the range that the
    // curve allows.
    for (const std::string& none : {std::string(), std::string("0x"), signature.substr(1), signature + "00",
                                    "0x" + std::string(130, '0'), "0x" + std::string(130, 'f')})
        EXPECT_EQ(SignerOf("Some data", none), "") << none;
}

TEST(WalletSignatures, TellWhichTokenATransactionBurns) {
    // This is 2^256 - 1, the largest id that the 32 bytes of the argument can hold.
    const std::string largest = "115792089237316195423570985008687907853269984665640564039457584007913129639935";
    for (const std::string& id : {std::string("0"), std::string("1234567"), largest})
        EXPECT_EQ(BurntToken(BurnCall(id).value()), id);
    // Eight digits choose the function, then the id follows padded to 64 digits: 255 is ff, so 62
    // zeros come before it.
    EXPECT_EQ(BurnCall("255"), "0x42966c68" + std::string(62, '0') + "ff");
    // The last id has as many digits as the largest one but a greater first digit, so counting
    // digits isn't enough to find an overflow.
    for (const std::string& none :
         {std::string(), std::string("12a"), std::string("-1"), largest + "0", "2" + largest.substr(1)})
        EXPECT_EQ(BurnCall(none), std::nullopt) << none;
    // The argument is well formed, but the function differs in its last digit, so it is no burn.
    EXPECT_EQ(BurntToken("0x42966c69" + std::string(64, '0')), std::nullopt);
}

TEST(Wallets, BelongToThePlayerWhoSignsTheServersMessage) {
    WalletWorld servers;
    // Signs in without connecting, because the proof itself is tested here.
    servers.SignIn("full");
    const auto prove = [&](const std::string& address, const std::string& signature) {
        return servers.Refusal(Requests::Web3Auth, {address, signature});
    };
    EXPECT_NE(prove(servers.address, servers.Signed("Hello")), "") << "no message was asked for";
    const std::string first = servers.MessageToSign();
    const std::string second = servers.MessageToSign();
    EXPECT_NE(prove(servers.address, servers.Signed(first)), "") << "there is a newer message";
    EXPECT_NE(prove(servers.address, "Hello"), "");
    // The signature fits the message, but the address claimed isn't the one that signed.
    EXPECT_NE(prove("0x2c7536e3605d9c16a7a3d7b1898e529396a65c23", servers.Signed(second)), "") << "another address";
    EXPECT_EQ(servers.Me().document.web3connected, "");

    // The second message still works after two failed proofs, so a failure doesn't use it up.
    // Success does, as the repeated call below shows.
    EXPECT_EQ(prove(servers.address, servers.Signed(second)), "");
    EXPECT_EQ(servers.Me().document.web3connected, servers.address);
    EXPECT_NE(prove(servers.address, servers.Signed(second)), "") << "used twice";
    const std::string late = servers.MessageToSign();
    servers.Skip(301);
    EXPECT_NE(prove(servers.address, servers.Signed(late)), "") << "too late";
}

TEST(Wallets, AreListedPageByPage) {
    WalletWorld servers;
    servers.SignIn("many");
    std::vector<std::size_t> pages;
    std::set<std::string> seen;
    // An empty cursor asks for the first page, and an empty next_cursor marks the last one.
    std::string cursor;
    do {
        WebAnswer answer;
        servers.Do([&] {
            answer = AnswerWalletRequest(
                servers.world, std::string("chain/v1/chains/") + Chain::Name + "/accounts/" + servers.address + "/nfts",
                {{"page_size", "100"}, {"page_cursor", cursor}}, "");
        });
        const auto page = FromJson<ChainPage>(answer.text);
        pages.push_back(page.result->size());
        // The key joins contract and token id, since an id is unique only within its contract. 250
        // different keys on pages of 100, 100 and 50 mean that no item was repeated.
        for (const ChainItem& item : *page.result) seen.insert(item.contract_address + item.token_id);
        cursor = page.page.next_cursor;
    } while (!cursor.empty());
    EXPECT_THAT(pages, testing::ElementsAre(100, 100, 50));
    EXPECT_EQ(seen.size(), 250);
}

TEST(Wallets, LoseWhatIsBurntOnceAndTheOwnerIsPaid) {
    WalletWorld servers;
    servers.Connect("full");
    const std::vector<ChainItem> crates = servers.Items(Chain::LootCrates);
    servers.SendBurn(Chain::LootCrates, "1", 400);
    // The id belongs to a crate but is sent to the contract of the bots, so it must be refused and
    // leave the crate for the next line.
    servers.SendBurn(Chain::MineBots, crates[0].token_id, 400);
    servers.SendBurn(Chain::LootCrates, crates[0].token_id);
    servers.SendBurn(Chain::LootCrates, crates[0].token_id, 400);
    servers.SendBurn(Chain::LootCrates, crates[1].token_id);
    // Both burns are accepted at once, but the mails follow only when time passes.
    EXPECT_EQ(servers.Mails(), "[]");

    servers.Skip(2);
    EXPECT_THAT(servers.Mails(), HasSubstr(R"({"type":"ConsumeEntity","tokenid":")" + crates[0].token_id));
    EXPECT_THAT(servers.Mails(), Not(HasSubstr(crates[1].token_id))) << "the next one waits for the cooldown";
    // The cooldown also holds for a burn requested through the game, and the refusal leaves the
    // crate in the wallet.
    EXPECT_NE(servers.Refusal(Requests::Web3BurnItem, {.tokenid = crates[2].token_id}), "");
    servers.Skip(3600);
    EXPECT_THAT(servers.Mails(), HasSubstr(crates[1].token_id));

    // Paying the second crate began another cooldown, so a further hour must pass before the
    // request can succeed.
    servers.Skip(3600);
    const std::int32_t gold = servers.Me().document.gold;
    EXPECT_EQ(servers.Refusal(Requests::Web3BurnItem, {.tokenid = crates[2].token_id}), "");
    EXPECT_GT(servers.Me().document.gold, gold);
    // Two crates went by transaction and one by request, hence three fewer.
    EXPECT_EQ(servers.Items(Chain::LootCrates).size(), crates.size() - 3);
}

TEST(Wallets, GiveTheirMiningBotsToTheMine) {
    WalletWorld servers;
    servers.Connect("full");
    const ChainItem bot = servers.Items(Chain::MineBots).back();
    ASSERT_EQ(bot.Rarity(), "LEGENDARY");
    servers.Do([&] { CatchUpPlayer(servers.world, servers.Me()); });
    // Lets the old bot mine for a day, so that it holds gold when the new one replaces it.
    servers.Skip(DaySeconds);
    servers.SendBurn(Chain::MineBots, bot.token_id);
    servers.Skip(2);
    EXPECT_EQ(servers.Me().document.goldmine.at(0).id, Data::MineBotMapper("LEGENDARY"));
    // Read after the replacement, so the rise can only come from deleting the mail.
    const std::int32_t gold = servers.Me().document.gold;
    EXPECT_EQ(servers.Refusal(Requests::DeleteMail, {.mint = {}, .idx = 0}), "");
    EXPECT_GT(servers.Me().document.gold, gold) << "what the old one held";
}

TEST(Wallets, BurnNothingForPlayersWhoHaveNotProvenThem) {
    WalletWorld servers;
    servers.Connect("full");
    const ChainItem bot = servers.Items(Chain::MineBots).front();
    std::string other;
    servers.Do([&] { other = FindOrAddUser(servers.world, "otto").player; });
    servers.SayWhoseItIs(other);
    servers.SendBurn(Chain::MineBots, bot.token_id, 400);
    servers.SayWhoseItIs(servers.dbid);
    // The same token burns now, so the refused attempt had left it in the wallet.
    servers.SendBurn(Chain::MineBots, bot.token_id);
}

TEST(Wallets, LendOnlyTheirOwnAvatars) {
    WalletWorld servers;
    servers.Connect("full");
    const auto wear = [&](const std::string& avatar) { return servers.Refusal(Requests::Web3SetAvatar, {avatar}); };
    const std::vector<ChainItem> avatars = servers.Items(Chain::Avatars);
    const auto text = [](const ChainItem& item, const std::string& image) {
        return AvatarStringUtil::Encode(item.name, image, item.token_id);
    };
    // Name and token id are right and only the image is foreign, so all of the text has to match,
    // not just the id.
    EXPECT_EQ(wear(text(avatars[0], "https://elsewhere.example/a.png")), Web3Errors::NotOwned);
    EXPECT_EQ(wear("nonsense"), Web3Errors::NotOwned);
    EXPECT_EQ(servers.Me().document.profile->web3avatar, "");
    const std::string first = text(avatars[0], avatars[0].image), second = text(avatars[1], avatars[1].image);
    // Accepted straight after two refusals, so a refusal starts no cooldown.
    EXPECT_EQ(wear(first), "");
    EXPECT_EQ(wear(second), Web3Errors::Cooldown);
    EXPECT_EQ(servers.Me().document.profile->web3avatar, first);
    // Taking the avatar off is allowed even while the cooldown forbids a change.
    EXPECT_EQ(wear(""), "") << "always";
    EXPECT_EQ(servers.Me().document.profile->web3avatar, "");
    servers.Skip(DaySeconds);
    EXPECT_EQ(wear(second), "");
}

TEST(Wallets, ArePaidInVNTRForHeroTokens) {
    WalletWorld servers;
    const std::string payee = "0x00000000000000000000000000000000000000Aa";
    const auto convert = [&](int index, const std::string& address) {
        return servers.Refusal(Requests::Web3MintVNTR, {index, address});
    };
    const auto change = [&](const std::function<void(PlayerDoc&)>& work) {
        servers.Do([&] { work(servers.Me().document); });
    };
    // Makes sure that there is a pass, because warpass.at(0) below throws without one.
    servers.Do([&] { CurrentPass(servers.world, servers.Me()); });
    EXPECT_EQ(convert(-1, payee), Web3Errors::OfferUnknown);
    EXPECT_EQ(convert(3, payee), Web3Errors::OfferUnknown);
    // An address is 0x and 40 digits, so one more makes it invalid. The pass isn't bought yet
    // either, which shows that offer and address are checked before the premium.
    EXPECT_EQ(convert(0, payee + "0"), Web3Errors::AddressInvalid);
    EXPECT_EQ(convert(0, payee), Web3Errors::PremiumMissing);
    // The first offer costs 1000 hero tokens, so 999 is one too few.
    change([](PlayerDoc& document) { document.warpass.at(0).bought = {1}, document.herotoken = 999; });
    EXPECT_EQ(convert(0, payee), Web3Errors::HTokenMissing);
    EXPECT_EQ(servers.Me().document.herotoken, 999);

    change([](PlayerDoc& document) { document.herotoken = 2500; });
    servers.Trouble(WalletTrouble::Refuse);
    // The request is accepted although the payout will fail later. The tokens are taken at once,
    // 2500 - 1000 = 1500, and come back when the failure is known.
    EXPECT_EQ(convert(0, payee), "");
    EXPECT_EQ(servers.Me().document.herotoken, 1500);
    EXPECT_GT(servers.Me().document.web3->vntr.amount, 0);
    EXPECT_EQ(convert(0, payee), Web3Errors::Pending);
    servers.Skip(60);
    EXPECT_EQ(servers.Me().document.herotoken, 2500) << "it failed";
    EXPECT_THAT(servers.Mails(), HasSubstr(R"("success":false)"));

    servers.Trouble(WalletTrouble::Fine);
    // A failed payout starts no cooldown, so the next try is accepted immediately.
    EXPECT_EQ(convert(0, payee), "");
    servers.Skip(60);
    EXPECT_EQ(servers.Me().document.herotoken, 1500);
    EXPECT_EQ(servers.Me().document.web3->vntr.amount, 0);
    EXPECT_THAT(servers.Mails(), HasSubstr(R"("success":true)"));
    EXPECT_EQ(convert(0, payee), Web3Errors::Cooldown);

    servers.Skip(DaySeconds);
    // Exactly the price is enough.
    change([](PlayerDoc& document) { document.herotoken = 1000; });
    ASSERT_EQ(convert(0, payee), "");
    // Removes the player while the payout is still pending. Its end must then cope with a missing
    // player and cause no fault.
    servers.Do([&] { RemoveUser(servers.world, "mira"); });
    servers.Skip(60);
    EXPECT_THAT(servers.faults, testing::IsEmpty());
}

TEST(Wallets, GetTheGiftsOfTheThirdLeagueOnce) {
    WalletWorld servers;
    const auto live = [&](double seconds) {
        servers.Skip(seconds);
        servers.Do([&] { CatchUpPlayer(servers.world, servers.Me()); });
    };
    live(DaySeconds);
    EXPECT_EQ(servers.Mails(), "[]");
    // Leagues are counted from 0, so index 2 is the third.
    servers.Do([&] { servers.Me().document.maxleagueid = Data::Leagues()[2]; });
    // Catches up twice in the new league, at once and a day later. One mail and one offer must be
    // all that comes of it.
    live(0);
    live(DaySeconds);
    EXPECT_EQ(servers.Mails(), R"([{"type":"MintGreetingsNft"}])");
    const auto& offers = OfferList(servers.Me(), OfferFamily::Special).entries;
    EXPECT_EQ(std::ranges::count(offers, WalletOfferId, &SpecialOffer::entity), 1);

    // The gift is accepted before any wallet is connected, so it has to wait and is minted after
    // Connect.
    EXPECT_EQ(servers.Refusal(Requests::DeleteMail, {.mint = true, .idx = 0}), "");
    live(10);
    EXPECT_EQ(servers.Mails(), "[]") << "he has no wallet";
    servers.Connect("empty");
    live(10);
    EXPECT_EQ(servers.Mails(), R"([{"type":"NotifyNftMinted","body":{"type":"minerbot"}}])");
    EXPECT_EQ(servers.Items(Chain::MineBots).size(), 1);
}

}  // namespace
}  // namespace Korrund
