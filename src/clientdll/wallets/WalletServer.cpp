/*
 * Answers the simulated web requests for wallets. AnswerWalletRequest finds the path in `routes`
 * and runs the handler inside World::Attempt; the handler reads its input from the JSON body, the
 * query or the rest of the path. SignIn opens a session under the digest of its access token, and
 * the handlers that act for a signed-in wallet look that digest up and answer 401 when it is
 * missing. The wallets' current trouble can silence, refuse or delay answers.
 */
#include "clientdll/wallets/WalletServer.h"

#include <algorithm>

#include "base/Error.h"
#include "base/Json.h"
#include "base/ReadNumber.h"
#include "clientdll/Digest.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/wallets/Conversion.h"
#include "clientdll/wallets/Signatures.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {

// A signed-in wallet, by the digest of its access token.
struct OpenWallet {
    // The key of its Wallet, which SignIn has created if needed.
    std::string address;
    // TrackPlayer compares it, to be sure that both tokens come from the same sign-in.
    std::string idToken;  // digest of its identity token
    FIELDS(OpenWallet, address, idToken)
};
RECORD(OpenWallet)

namespace {

constexpr double slowAnswer = 2;  // seconds
constexpr int longestPage = 100;

struct WalletRequest {
    World& world;
    // Only routes that end in a slash leave something here, such as the address in
    // "game-web3/web3/chest/inventory/ADDRESS".
    std::string_view rest;  // the rest of the path
    const WebQuery& query;
    const std::string& body;
};

template <class Answer>
WebAnswer Answered(const Answer& answer) {
    return {200, ToJson(answer)};
}

const WebAnswer unknownToken{401, "UNKNOWN_TOKEN"};

// --- the service at which players sign in with a wallet

// Null for an invalid access token.
Wallet* WalletOf(World& world, const WalletAccess& access) {
    // The table's keys are digests, so a token has to be hashed before each lookup.
    const OpenWallet* open = world.All<OpenWallet>().Peek(Digest(access.access_token));
    return open ? world.All<Wallet>().Find(open->address) : nullptr;
}

WebAnswer SignIn(const WalletRequest& request) {
    const std::string name = FromJson<WalletLogin>(request.body).wallet;
    // Creates the wallet at the first sign-in. An unknown name throws, which AnswerWalletRequest
    // turns into a 400.
    const std::string address = AddressOfTestWallet(request.world, name);
    const WalletSession session{Secret(), Secret(), name + "@wallets.example"};
    // Each sign-in adds a session of its own, so a wallet can be signed in several times at once.
    // The tokens themselves go only into the answer.
    OpenWallet& open = request.world.All<OpenWallet>().Add(Digest(session.access_token));
    open.address = address, open.idToken = Digest(session.id_token);
    return Answered(session);
}

WebAnswer SignOut(const WalletRequest& request) {
    // Ends the session of this token only; others of the same wallet stay open.
    request.world.All<OpenWallet>().Remove(Digest(FromJson<WalletAccess>(request.body).access_token));
    return {200, "{}"};
}

WebAnswer Accounts(const WalletRequest& request) {
    const auto access = FromJson<WalletAccess>(request.body);
    const OpenWallet* open = request.world.All<OpenWallet>().Peek(Digest(access.access_token));
    // A list, although a session has just one address.
    return open ? Answered(std::vector{open->address}) : unknownToken;
}

WebAnswer Sign(const WalletRequest& request) {
    const auto message = FromJson<WalletMessage>(request.body);
    const Wallet* wallet = WalletOf(request.world, message);
    return wallet ? Answered(SignWithKey(wallet->key, message.message)) : unknownToken;
}

WebAnswer SendTransaction(const WalletRequest& request) {
    const auto transaction = FromJson<WalletTransaction>(request.body);
    Wallet* wallet = WalletOf(request.world, transaction);
    if (!wallet) return unknownToken;
    // The receiver of the transaction is the item's contract, and the item's number is read out of
    // its data.
    Burn(request.world, *wallet, transaction.to, BurntToken(transaction.data).value_or(""));
    return Answered("0x" + Secret());  // stands for the transaction's hash
}

// --- the chain's index

WebAnswer ItemsOf(const WalletRequest& request) {
    // What is left of the path has the form ADDRESS/nfts.
    const std::string_view end = "/nfts";
    if (!request.rest.ends_with(end)) return {404, "NOT_FOUND"};
    const std::string address(request.rest.substr(0, request.rest.size() - end.size()));
    const auto number = [&](const char* name, int otherwise) {
        // A number that is missing or unreadable counts as not given.
        return ReadNumber<int>(ValueIn(request.query, name)).value_or(otherwise);
    };
    const Wallet* wallet = request.world.All<Wallet>().Peek(address);
    const std::vector<ChainItem> none;
    // Both sides are const vectors, so `all` refers to one of them without a copy. An unknown
    // address has an empty list instead of an error.
    const std::vector<ChainItem>& all = wallet ? wallet->items : none;
    const int count = static_cast<int>(all.size());
    // Clamped to the list, so a cursor past the end gives an empty page.
    const int from = std::clamp(number("page_cursor", 0), 0, count);
    // Of 250 items, cursor 200 with page size 100 gives min(250, 300) = 250, so the page holds the
    // last 50.
    const int to = std::min(count, from + std::clamp(number("page_size", longestPage), 1, longestPage));
    ChainPage page;
    page.result.emplace(all.begin() + from, all.begin() + to);
    // The cursor is the index of the next item. It is set only if items remain, which tells the
    // reader when to stop.
    if (to < count) page.page.next_cursor = std::to_string(to);
    return Answered(page);
}

// --- the game's own service

WebAnswer TrackPlayer(const WalletRequest& request) {
    const auto track = FromJson<PlayerTrack>(request.body);
    const OpenWallet* open = request.world.All<OpenWallet>().Peek(Digest(track.jwt_token));
    // Token, address and identity token must all belong to one session; whichever is wrong, the
    // answer is the same.
    if (!open || open->address != track.address || open->idToken != Digest(track.id_token)) return unknownToken;
    if (!request.world.players.Has(track.player_id)) return {404, "ID_NOT_FOUND"};
    // The last report wins: another player who reports the same wallet replaces the former one.
    request.world.All<Wallet>().Find(open->address)->player = track.player_id;
    return {200, "{}"};
}

WebAnswer CratesOf(const WalletRequest& request) {
    TokenResponse crates;
    if (const Wallet* wallet = request.world.All<Wallet>().Peek(std::string(request.rest)))
        for (const ChainItem& item : wallet->items)
            if (item.contract_address == Chain::LootCrates) crates.tokens.push_back({item.token_id, item.Rarity()});
    // Everything goes into one page, so its size equals the total.
    crates.total = crates.pageSize = static_cast<std::int32_t>(crates.tokens.size());
    return Answered(crates);
}

WebAnswer AvatarsOf(const WalletRequest& request) {
    std::string numbers;
    if (const Wallet* wallet = request.world.All<Wallet>().Peek(std::string(request.rest)))
        for (const ChainItem& item : wallet->items)
            if (item.contract_address == Chain::Avatars) numbers += (numbers.empty() ? "" : ",") + item.token_id;
    AvatarInventoryResponse avatars;
    avatars.defaultAvatars.text = "{}";
    // The numbers stand in the JSON without quotes: items 12 and 7 give {"lanterns":[12,7]}. This
    // works because AddItem makes an avatar's number from a plain integer.
    avatars.externalAvatars.text = "{\"lanterns\":[" + numbers + "]}";
    return Answered(avatars);
}

WebAnswer Price(const WalletRequest& request) {
    return Answered(VNTRPriceResponse{VNTRPrice(request.world)});
}

WebAnswer IsAddressValid(const WalletRequest& request) {
    return {200, IsWalletAddress(ValueIn(request.query, "address")) ? "true" : "false"};
}

struct Route {
    std::string_view path;  // the whole path, or its beginning if it ends in a slash
    WebAnswer (*answer)(const WalletRequest& request);
    // Whether the route answers 403 while the trouble is Refuse. The others keep working then.
    bool isRefusable = false;
};
// Defined before `routes`, whose string_view points into this string, and alive as long as the
// table.
const std::string accounts = std::string("chain/v1/chains/") + Chain::Name + "/accounts/";
const Route routes[] = {{"wallet/login", SignIn, true},
                        {"wallet/logout", SignOut},
                        {"wallet/accounts", Accounts},
                        {"wallet/sign", Sign, true},
                        {"wallet/send", SendTransaction, true},
                        {accounts, ItemsOf},
                        {"game-web3/web3/player-track", TrackPlayer},
                        {"game-web3/web3/chest/inventory/", CratesOf},
                        {"game-web3/web3/player-avatar/inventory/", AvatarsOf},
                        {"game-web3/vntr/price", Price},
                        {"game-web3/isAddressValid", IsAddressValid}};

}  // namespace

WebAnswer AnswerWalletRequest(World& world, const std::string& path, const WebQuery& query, const std::string& body) {
    const WalletTrouble trouble = TroubleOfWallets(world);
    // The empty answer comes before the path is even looked at, so no service seems to be there.
    if (trouble == WalletTrouble::Off) return {};
    const auto route = std::ranges::find_if(routes, [&](const Route& known) {
        // A path without a final slash must match whole: "wallet/login/x" is not found.
        return known.path.ends_with('/') ? path.starts_with(known.path) : path == known.path;
    });
    if (route == std::end(routes)) return {404, "NOT_FOUND"};
    if (trouble == WalletTrouble::Refuse && route->isRefusable) return {403, "REFUSED"};
    // Stays in place when the handler throws, since the assignment below is then never reached.
    WebAnswer answer{400, "BAD_REQUEST"};
    try {
        world.Attempt([&] {
            answer = route->answer({world, std::string_view(path).substr(route->path.size()), query, body});
        });
    } catch (const Error&) {  // the sender gets an error, and the world stays as it was
    }
    // Delays errors of the handler too, but not the 404 for an unknown path, which has returned
    // already.
    if (trouble == WalletTrouble::Slow) answer.seconds = slowAnswer;
    return answer;
}

}  // namespace Korrund
