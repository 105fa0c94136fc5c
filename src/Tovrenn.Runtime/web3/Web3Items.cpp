/*
 * Lists, burns and equips the items of a wallet, and converts tokens. Items are read page by page
 * from the chain's index, or from the game's own web service, while changes go to the game servers
 * through Ask or to the chain through the wallet service. Burning and opening a crate are separate
 * steps: Burn sends the transaction, and OpenChest then asks the servers for the rewards.
 * OpenChest also records the crate in burnedChests_, by which GetPlayerInventoryChests filters its
 * list. The waiting times come from the player document and the static data, without a request.
 */
#include <algorithm>
#include <ranges>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Web3.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/core/WebAnswers.h"
#include "Tovrenn.Runtime/web3/Web3Manager.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Json.h"
#include "base/Text.h"
#include "base/Value.h"

namespace Korrund {
namespace {

using Items = std::vector<ChainItem>;

// `prefix` followed by the servers' error, or by "Unknown".
std::string WhyRefused(std::string prefix, const Outcome<RPCErrorResult>& outcome) {
    // Only a refusal with an error of its own is passed on. A request that got no answer, a
    // general refusal and the text "false" all end in "Unknown", for example
    // "Web3SetAvatarError_Unknown".
    const bool isNamed =
        outcome.kind == Verdict::Refused && outcome.error != GeneralRefusal && outcome.error != "false";
    return prefix + (isNamed ? outcome.error : "Unknown");
}

// `cooldown` selects the field of the economy data to add, in seconds: a last time of 1000 and a
// cooldown of 60 give 1060. If the action has never been recorded, or the static data has no
// economy, the result is a default Time.
Time After(const std::optional<TimestampData>& last, double GInitialTransaction::*cooldown) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    return last && economy ? Time::FromSeconds(last->epoch_time + economy->*cooldown) : Time();
}

// Returns a copy, with defaults if the document has no web3 part, so that callers can read its
// fields without a check.
Web3Data DataOf(const ISession& session) {
    return session.playerDoc().web3.value_or(Web3Data());
}

}  // namespace

// --- items listed by the chain

Routine Web3Manager::ListItems(std::string walletAddress, TaskSource<Items> listed) {
    // The address without a cursor asks for the first page. The parameters of this routine are
    // taken by value because it goes on after its caller has returned.
    const std::string address = ChainIndexUrl() + "v1/chains/" + Chain::Name + "/accounts/" +
                                EscapeQueryValue(walletAddress) + "/nfts?page_size=100";
    try {
        Items items;
        std::string cursor;
        do {
            const std::string url = cursor.empty() ? address : address + "&page_cursor=" + EscapeQueryValue(cursor);
            const Task<std::string> answer = AskWebService(url);
            co_await Ended(answer);
            // A failure after the first page keeps what has been read: if the third page of 250
            // items can't be loaded, the first 200 are still listed. A failure of the first page
            // goes on to Result(), which throws, so that the whole list fails instead of looking
            // empty.
            if (answer.IsFaulted() && !cursor.empty()) {
                LOG("Error: a wallet's list breaks off after " + std::to_string(items.size()) + " items");
                break;
            }
            ChainPage page = FromJson<ChainPage>(answer.Result());
            LOG("Response: " + answer.Result());
            if (!page.result) LOG("No NFTs found.");
            // A page without a result adds nothing, but its cursor is still followed. Only an
            // empty cursor ends the loop.
            if (page.result) std::ranges::move(*page.result, std::back_inserter(items));
            cursor = page.page.next_cursor;
        } while (!cursor.empty());
        listed.SetResult(std::move(items));
    } catch (const std::exception& error) {
        LOG(std::string("Error: ") + error.what());
        listed.SetException(std::current_exception());
    }
}

Task<std::vector<std::string>> Web3Manager::GetAllTokens(const std::string& walletAddress) {
    const TaskSource<Items> listed;
    StartRoutine(ListItems(walletAddress, listed));
    return listed.GetTask().Then([](const Task<Items>& items) {
        std::vector<std::string> avatars;
        // Items without an image are left out, so the list can be shorter than the wallet's.
        for (const ChainItem& item : items.Result())
            if (!item.image.empty()) avatars.push_back(AvatarStringUtil::Encode(item.name, item.image, item.token_id));
        return avatars;
    });
}

// Reads the whole wallet and filters it afterwards, so listing crates costs as many requests as
// listing everything. The continuation keeps just the pointer `contract`, which must therefore
// outlive the requests; the callers pass constants of Chain.
Task<std::vector<Token>> Web3Manager::GetTokensOf(const std::string& walletAddress, const char* contract) {
    const TaskSource<Items> listed;
    StartRoutine(ListItems(walletAddress, listed));
    return listed.GetTask().Then([contract](const Task<Items>& items) {
        std::vector<Token> tokens;
        for (const ChainItem& item : items.Result())
            if (item.contract_address == contract) tokens.push_back({item.token_id, item.Rarity()});
        return tokens;
    });
}

Task<std::vector<Token>> Web3Manager::GetAllLootCrates(const std::string& walletAddress) {
    return GetTokensOf(walletAddress, Chain::LootCrates);
}

Task<std::vector<Token>> Web3Manager::GetAllMineBots(const std::string& walletAddress) {
    return GetTokensOf(walletAddress, Chain::MineBots);
}

// --- burning

Task<IWeb3Manager::BurnResponse> Web3Manager::BurnLootCrate(const std::string& tokenId) {
    return BurnToken(tokenId, Chain::LootCrates);
}

Task<IWeb3Manager::BurnResponse> Web3Manager::BurnMineBot(const std::string& tokenId) {
    return BurnToken(tokenId, Chain::MineBots);
}

Task<IWeb3Manager::BurnResponse> Web3Manager::BurnToken(const std::string& tokenId, const char* contract) {
    const TaskSource<BurnResponse> ended;
    StartRoutine(Burn(tokenId, contract, ended));
    return ended.GetTask();
}

// The servers learn of the burning from the chain. By then they must know who owns the wallet.
Routine Web3Manager::Burn(std::string tokenId, std::string contract, TaskSource<BurnResponse> ended) {
    // Stays Error until the transaction has gone through, so that an exception from any step below
    // ends as Error. The caller's task gets its result in one place, after the catch, and doesn't
    // fail.
    BurnResponse response = BurnResponse::Error;
    try {
        const Task<bool> sent = SendUserData();
        co_await Ended(sent);
        // Nothing is burned unless the game's service has stored the wallet's owner; otherwise the
        // answer is UserDataError.
        if (sent.Result()) {
            const std::optional<std::string> call = BurnCall(tokenId);
            // BurnCall gives nothing for an id it can't turn into a call. Throwing here ends the
            // burning before the wallet is asked for anything.
            if (!call) throw Error(tokenId + " is no token");
            if (!IsConnectedWithServer()) co_await ProveWallet();
            const WalletService::Transaction transaction{contract, *call, "0"};
            const Task<std::string> burnt = service_->ZkEvmSendTransaction(transaction);
            co_await Ended(burnt);
            // Throws if the transaction has failed, so the event and Success are reached only
            // after one that went through.
            burnt.Result();
            AnalyticsManager::LogEvent("nft_lootcrate_open");
            response = BurnResponse::Success;
        } else {
            response = BurnResponse::UserDataError;
        }
    } catch (const std::exception& error) {
        LOG_ERROR(std::string("The wallet item wasn't burned: ") + error.what());
    }
    ended.SetResult(response);
}

void Web3Manager::OpenChest(const std::string& blockchainId,
                            std::function<void(const std::vector<RewardResult>&)> onSucceed, Failed onError) {
    Web3BurnItemBody body;
    body.tokenid = blockchainId;
    Ask(Requests::Web3BurnItem, body, [=, this](const Outcome<RewardRPCResult>& outcome) {
        if (!outcome) return onError("Web3BurnItemFailed");
        // Recorded before onSucceed, so that a callback which reloads the inventory no longer gets
        // this crate, even if the service still lists it.
        burnedChests_.push_back(blockchainId);
        onSucceed(outcome.answer.items);
    });
}

// --- items listed by the game's own service

void Web3Manager::GetPlayerInventoryChests(const std::string& walletAddress,
                                           std::function<void(const std::optional<std::vector<Token>>&)> callback) {
    // The answer may come when the manager is gone, so `self` is tested before its burned crates
    // are read. Without a manager the list stays unfiltered.
    const auto list = [self = Ref<Web3Manager>(this)](const Task<std::string>& answer) {
        std::vector<Token> tokens = FromJson<TokenResponse>(answer.Result()).tokens;
        std::erase_if(tokens, [&](const Token& token) {
            return self && std::ranges::count(self->burnedChests_, token.blockchainId) > 0;
        });
        return tokens;
    };
    // The callback gets std::nullopt if the request fails, which differs from the empty list of a
    // player without crates.
    AskWebService(Web3ServiceUrl() + "web3/chest/inventory/" + EscapeQueryValue(walletAddress))
        .Then(list)
        .Then([callback](const std::vector<Token>& tokens) { callback(tokens); },
              [callback](const Error&) { callback(std::nullopt); });
}

void Web3Manager::GetPlayerInventoryAvatars(
    const std::string& walletAddress, std::function<void(const std::optional<std::vector<std::string>>&)> callback) {
    const auto list = [](const Task<std::string>& answer) {
        std::vector<std::string> avatars;
        const auto read = FromJson<AvatarInventoryResponse>(answer.Result());
        // This is JSON inside JSON: an object whose values are strings, each holding an array of
        // numbers. For example {"a":"[3,5]","b":"[8]"} gives "3", "5" and "8". The names of the
        // collections are dropped, so equal numbers from two collections can't be told apart
        // afterwards.
        const std::string& collections = read.externalAvatars.text;
        for (const auto& [name, numbers] : ParamsFromJson(collections.empty() ? "{}" : collections))
            for (const std::int64_t number : FromJson<std::vector<std::int64_t>>(std::get<std::string>(numbers)))
                avatars.push_back(std::to_string(number));
        return avatars;
    };
    AskWebService(Web3ServiceUrl() + "web3/player-avatar/inventory/" + EscapeQueryValue(walletAddress))
        .Then(list)
        .Then([callback](const std::vector<std::string>& avatars) { callback(avatars); },
              [callback](const Error&) { callback(std::nullopt); });
}

// --- avatars and tokens

void Web3Manager::EquipAvatar(const std::string& avatarId, Done onSucceed, Failed onError) {
    // The callbacks are copied into the lambda, since the answer comes after this method has
    // returned. onError gets a code made by WhyRefused, with a prefix that names the request.
    Ask(Requests::Web3SetAvatar, {avatarId}, [=](const Outcome<RPCErrorResult>& outcome) {
        outcome ? onSucceed() : onError(WhyRefused("Web3SetAvatarError_", outcome));
    });
}

void Web3Manager::ConvertQLCoVNTR(int index, const std::string& address, Done onSucceed, Failed onError) {
    Ask(Requests::Web3MintVNTR, {index, address}, [=](const Outcome<RPCErrorResult>& outcome) {
        outcome ? onSucceed() : onError(WhyRefused("Web3MintVNTRError_", outcome));
    });
}

void Web3Manager::GetVNTRPrice(std::function<void(float)> onSucceed, Failed onError) {
    AskWebService(Web3ServiceUrl() + "vntr/price")
        .Then([](const Task<std::string>& answer) { return FromJson<VNTRPriceResponse>(answer.Result()).price; })
        .Then(std::move(onSucceed), [onError](const Error&) { onError("GetVNTRPriceFailed"); });
}

Task<bool> Web3Manager::IsValidTonAddress(const std::string& address) {
    const TaskSource<bool> ended;
    AskWebService(Web3ServiceUrl() + "isAddressValid?address=" + EscapeQueryValue(address))
        .Then(
            [ended](const std::string& answer) {
                // The answer is plain text and may be surrounded by white space: in " True\n"
                // start is 1 and end is 4, which leaves "True". A blank answer has no start and
                // counts as false before substr is reached, which would throw for such a position.
                const std::size_t start = answer.find_first_not_of(" \t\r\n");
                const std::size_t end = answer.find_last_not_of(" \t\r\n");
                ended.SetResult(start != answer.npos &&
                                SameIgnoringCase(answer.substr(start, end - start + 1), "true"));
            },
            [ended](const Error& error) {
                LOG(std::string("Error: ") + error.what());
                // A failed request gives the same result as an invalid address, so the caller
                // can't tell them apart, but its task always ends.
                ended.SetResult(false);
            });
    return ended.GetTask();
}

// --- times

Time Web3Manager::GetNextChestOpenTime() const {
    // Worked out anew on each call, so it follows changes of the player document.
    return After(DataOf(*playerSession).chest.burn, &GInitialTransaction::nftItemBurnCooldown);
}

Time Web3Manager::GetNextSetAvatarTime() const {
    return After(DataOf(*playerSession).avatar.change, &GInitialTransaction::nftAvataChangeCooldown);
}

Time Web3Manager::GetNextVNTRConvertTime() const {
    return After(DataOf(*playerSession).vntr.mint, &GInitialTransaction::vntrConvesionCooldown);
}

bool Web3Manager::IsVNTRConversionPending() const {
    // An amount above zero in the player document marks a conversion as pending; without web3 data
    // the default amount is tested.
    return DataOf(*playerSession).vntr.amount > 0;
}

}  // namespace Korrund
