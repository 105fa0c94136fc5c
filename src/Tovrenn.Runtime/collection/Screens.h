#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// The screens of cards, decks, heroes and cosmetics that other features may open.

namespace Korrund {

class ScreenContext;

struct CardOffer {
    EntityId id = 0;  // id of the shop's entry
    ShopPrice price;
};
// What the player may do on a card's page. A `skinId` is the skin that the page currently shows.
struct CardInfoOptions {
    bool AllowSelection = false, AllowUpgrade = false, AllowTry = false;
    std::uint32_t SelectedSkinId = 0xFFFFFFFF;
    std::function<void(std::uint32_t skinId)> onEquipCard{};  // called before the popup closes
    // Offer for a card that the player doesn't own. Without one, the shop of his league is searched, unless `withShop`
    // is off.
    std::optional<CardOffer> offer{};
    bool withShop = true;
};
// Shows the player's own card or hero.
void ShowCardInfo(PopupSlot& slot, const ScreenContext& context, EntityId cardId, CardInfoOptions options = {},
                  std::function<void(std::uint32_t skinId)> closed = {});
// Shows another player's card, read-only. Levels count from 0.
void ShowCardAtLevel(PopupSlot& slot, const ScreenContext& context, EntityId cardId, int level, int masteryLevel = 0,
                     EntityId skinId = 0);

// Shows the road of a hero's mastery, with the player's own progress or at another player's level. Levels count from 0.
void ShowHeroLevels(PopupSlot& slot, const ScreenContext& context, EntityId cardId, std::function<void()> closed = {});
void ShowHeroLevelsAt(PopupSlot& slot, const ScreenContext& context, EntityId cardId, int masteryLevel);
// Requests the hero's next level from the servers and celebrates it. If they refuse, the popup just closes.
enum class HeroLevelIs { Earned, Bought };
void ShowHeroLevelUp(PopupSlot& slot, const ScreenContext& context, EntityId cardId, HeroLevelIs how,
                     std::function<void()> closed = {});

// Lets the player choose the hero of his active deck. With `heroToShow`, that hero's card page opens over the list.
void ShowHeroSelection(PopupSlot& slot, const ScreenContext& context, EntityId heroToShow = 0);

// Reveals a hero or a hero's skin by the item's asset id. The slot should be of the kind RunsOn.
void ShowNewHero(PopupSlot& slot, const ScreenContext& context, std::string assetId, bool isSkin,
                 std::function<void()> closed = {});
// Shows a badge of the mastery road. `heroId` is the id of the hero's match object.
void ShowBadgeInfo(PopupSlot& slot, const ScreenContext& context, EntityId heroId, std::uint32_t masteryLevel,
                   std::string badgeAssetId);
// Explains mastery. It closes when the servers have stored the achievement "XPBooster".
void ShowMasteryInfo(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});
// Announces the experience boosters.
void ShowXpBoostNotice(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Lets the player choose the difficulty of a match against a trainer, and starts it. With `heroId` or `skinId`, he
// plays with that hero or skin.
void ShowTraining(PopupSlot& slot, const ScreenContext& context, EntityId heroId = 0, std::uint32_t skinId = 0);

// Lets the player arrange the eight emotes for his matches.
void ShowEmoteDeck(PopupSlot& slot, const ScreenContext& context);
// Lets the player pick one of his emotes. `closed` gets its asset id, or an empty text.
void ShowEmoteSelection(PopupSlot& slot, const ScreenContext& context,
                        std::function<void(const std::string& emoteId)> closed);

// Lets the player pick one of the game's avatars. `closed` gets its id, or `defaultId` when he picked none.
void ShowAvatarChoice(PopupSlot& slot, const ScreenContext& context, std::string defaultId,
                      std::function<void(const std::string& avatarId)> closed);

// Shows the side towers' statistics and their skins.
void ShowTowers(PopupSlot& slot, const ScreenContext& context);
// Reveals a tower skin that was bought.
void ShowNewTowerSkin(PopupSlot& slot, const ScreenContext& context, std::string assetId);

// True when no position is empty and no card occurs twice.
bool IsDeckValidForSharing(std::span<const std::uint32_t> slots);

// Opens a menu at a point of the screen, in which the player chooses the deck to overwrite with this one: card ids, the
// hero first. If he lacks one of its cards, a message is shown instead.
void OfferDeckCopy(PopupSlot& slot, const ScreenContext& context, std::vector<EntityId> deck, Vec2 position);

// Shows a deck from a link: card ids separated by ";", the hero first. If the text isn't a deck, an alert is shown and
// `closed` is called at once.
void ShowSharedDeck(PopupSlot& slot, const ScreenContext& context, const std::string& rawData,
                    std::function<void()> closed = {});

}  // namespace Korrund
