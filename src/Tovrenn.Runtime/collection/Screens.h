#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of cards, decks, heroes and cosmetics.

namespace Korrund {

class ScreenContext;

struct CardOffer {
    EntityId id = 0;  // of the shop's entry
    ShopPrice price;
};
// What the player may do on the page of a card. Where a skin is told, it is the one that he has turned to.
struct CardInfoOptions {
    bool AllowSelection = false, AllowUpgrade = false, AllowTry = false;
    std::uint32_t SelectedSkinId = 0xFFFFFFFF;
    std::function<void(std::uint32_t skinId)> onEquipCard{};  // before the popup closes
    // For a card that he doesn't own. Without one, the shop of his league is searched, unless `withShop` is off.
    std::optional<CardOffer> offer{};
    bool withShop = true;
};
// All about a card or a hero, as the player has it.
void ShowCardInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardId, CardInfoOptions options = {},
                  std::function<void(std::uint32_t skinId)> closed = {});
// The same of somebody else's, only to be read. Levels count from 0.
void ShowCardAtLevel(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardId, int level,
                     int masteryLevel = 0, EntityId skinId = 0);

// The road of a hero's mastery: as far as the player has come, or at somebody else's level, which counts from 0.
void ShowHeroLevels(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardId,
                    std::function<void()> closed = {});
void ShowHeroLevelsAt(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardId, int masteryLevel);
// Asks the servers for the hero's next level and celebrates it. When they refuse, it just closes.
enum class HeroLevelIs { Earned, Bought };
void ShowHeroLevelUp(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardId, HeroLevelIs how,
                     std::function<void()> closed = {});

// Lets the player choose the hero of his active deck. With `heroToShow`, that one's card is opened over the list.
void ShowHeroSelection(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId heroToShow = 0);

// Reveals a hero or a hero's skin, by the asset id of the item. The slot should be one that runs on.
void ShowNewHero(Corvane::PopupSlot& slot, const ScreenContext& context, std::string assetId, bool isSkin,
                 std::function<void()> closed = {});
// A badge of the mastery road. `heroId` is that of his match object.
void ShowBadgeInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                   std::string badgeAssetId);
// Explains mastery. It closes when the servers have noted the achievement "XPBooster".
void ShowMasteryInfo(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});
// Announces the boosters of experience.
void ShowXpBoostNotice(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Asks how hard a match against a trainer shall be, and starts it. With a hero, or his skin, the player tries those.
void ShowTraining(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId heroId = 0,
                  std::uint32_t skinId = 0);

// Lets the player arrange the eight emotes that he has in a match.
void ShowEmoteDeck(Corvane::PopupSlot& slot, const ScreenContext& context);
// Lets him pick one of his emotes. `closed` gets its asset id, or an empty text.
void ShowEmoteSelection(Corvane::PopupSlot& slot, const ScreenContext& context,
                        std::function<void(const std::string& emoteId)> closed);

// Lets him pick one of the game's avatars. `closed` gets its id, or `defaultId` when he has picked none.
void ShowAvatarChoice(Corvane::PopupSlot& slot, const ScreenContext& context, std::string defaultId,
                      std::function<void(const std::string& avatarId)> closed);

// The side towers' statistics, and the skins that they can wear.
void ShowTowers(Corvane::PopupSlot& slot, const ScreenContext& context);
// Reveals one that was bought.
void ShowNewTowerSkin(Corvane::PopupSlot& slot, const ScreenContext& context, std::string assetId);

// A deck from a link: the ids of its cards, the hero first, with ";" between them. For a text that is no deck there is
// an alert instead, and `closed` is called at once.
void ShowSharedDeck(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& rawData,
                    std::function<void()> closed = {});

}  // namespace Korrund
