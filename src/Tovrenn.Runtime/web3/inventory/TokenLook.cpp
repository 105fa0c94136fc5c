/*
 * Turns the rarity text of a wallet token into the locale id of its label and the asset id of its
 * picture. The two lookups are independent, so either can come back empty without affecting the
 * other.
 */
#include "Tovrenn.Runtime/web3/inventory/TokenLook.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

template <NamedEnum E>
std::string RarityIdOf(const Token& token) {
    E rarity{};
    // Text that ParseEnum refuses yields an empty id, and ProfileWallet's pages then drop the
    // token.
    return ParseEnum(token.rarity, rarity) ? Localisation::GetLocaleEnumId(rarity) : "";
}

template <class Component>
std::string AssetIdOf(EntityId entity) {
    const auto* component = StaticDataManager::GetEntityComponent<Component>(entity);
    return component ? component->assetId : "";
}

}  // namespace

TokenLook TokenLook::OfCrate(const Token& crate) {
    return {RarityIdOf<EChestRarity>(crate), AssetIdOf<GItem>(StaticDataManager::ChestMapper(crate.rarity))};
}

TokenLook TokenLook::OfMineBot(const Token& bot) {
    return {RarityIdOf<MineBotRarity>(bot), AssetIdOf<GGoldMine>(StaticDataManager::MineBotMapper(bot.rarity))};
}

}  // namespace Korrund
