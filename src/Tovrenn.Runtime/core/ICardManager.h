#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"

namespace Korrund {

struct HeroMasteryData;
struct MetaCard;
struct MetaCardsData;
struct MetaDecksData;
struct RewardResult;

// Cards, decks and heroes. A returned bool says whether the library accepted the request; the result arrives through
// the change notices.
class ICardManager {
public:
    using Done = std::function<void(bool succeeded)>;

    static constexpr std::uint32_t NoSkin = 0xFFFFFFFF;

    struct MasteryProgress {
        int level = 0, xp = 0, xpLimit = 0;  // xpLimit: experience needed for the next level
    };

    virtual ~ICardManager() = default;

    virtual bool IsCardActiveSkin(std::uint64_t cardId, std::uint64_t skinId) = 0;
    virtual bool IsCardInActiveDeck(std::uint64_t id) = 0;
    virtual bool UpgradeCard(std::uint64_t id) = 0;
    // `purchase`: buys the missing experience.
    virtual void UpgradeHeroLevel(std::uint64_t id, bool purchase,
                                  std::function<void(bool succeeded, const std::optional<RewardResult>&)> callback) = 0;
    virtual std::optional<MetaCard> GetCardData(std::uint64_t id) = 0;
    virtual const MetaCardsData* GetCardsData() = 0;  // both: valid until the next frame; null without a player
    virtual const MetaDecksData* GetDeckData() = 0;
    virtual std::vector<MetaCard> GetActiveDeck() = 0;  // in slot order, without empty slots
    virtual void MarkCardAsOld(std::uint64_t id) = 0;
    // `path`: the card's path in the document, which ends in its slot; `value`: the CardUpdate as JSON.
    [[nodiscard]] virtual Subscription ListenCardChanges(
        std::function<void(const std::string& path, const std::string& value)> callback) = 0;
    [[nodiscard]] virtual Subscription ListenDeckChanges(std::function<void()> callback) = 0;
    // `deckSlot`: number of the deck; `deckIndex`: position in the deck.
    virtual bool AddCardToDeck(std::uint32_t cardSlot, std::uint32_t deckSlot, std::uint32_t deckIndex) = 0;
    // returns false: `callback` isn't called
    virtual bool EquipSkin(std::uint32_t skinId, std::uint32_t deckSlot, Done callback) = 0;
    virtual bool SetActiveDeck(std::uint32_t deckIndex) = 0;
    virtual std::uint32_t GetActiveSkin(std::uint64_t cardId) = 0;  // NoSkin for all heroes but the active one
    virtual std::uint32_t GetHeroSkinForDeck(std::uint32_t deckIndex) = 0;
    virtual std::optional<HeroMasteryData> GetMasteryForCard(std::uint64_t cardId) = 0;
    virtual MasteryProgress GetMasteryProgressForCard(std::uint64_t cardId) = 0;
};

}  // namespace Korrund
