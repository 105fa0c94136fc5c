/*
 * Declares how the lobby reads and changes the player's cards, decks, active skins and hero
 * mastery. The class works on the player's document and on the cache of the native library's data,
 * and it owns neither: LobbyManager creates it with references to both. Changes of cards and of
 * decks have separate listeners, and only those for cards are told which path changed and its
 * value.
 */
#pragma once

#include <string_view>

#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/ICardManager.h"

namespace Korrund {

class MetaCache;
struct PlayerDoc;

class LobbyCards : public ICardManager {
public:
    LobbyCards(const PlayerDoc& document, MetaCache& cache);

    const MetaCardsData* GetCardsData() override;
    std::optional<MetaCard> GetCardData(std::uint64_t id) override;
    bool UpgradeCard(std::uint64_t id) override;
    void MarkCardAsOld(std::uint64_t id) override;
    Subscription ListenCardChanges(
        std::function<void(const std::string& path, const std::string& value)> callback) override;

    const MetaDecksData* GetDeckData() override;
    std::vector<MetaCard> GetActiveDeck() override;
    bool IsCardInActiveDeck(std::uint64_t id) override;
    bool AddCardToDeck(std::uint32_t cardSlot, std::uint32_t deckSlot, std::uint32_t deckIndex) override;
    bool SetActiveDeck(std::uint32_t deckIndex) override;
    Subscription ListenDeckChanges(std::function<void()> callback) override;

    std::uint32_t GetActiveSkin(std::uint64_t cardId) override;
    bool IsCardActiveSkin(std::uint64_t cardId, std::uint64_t skinId) override;
    std::uint32_t GetHeroSkinForDeck(std::uint32_t deckIndex) override;
    bool EquipSkin(std::uint32_t skinId, std::uint32_t deckSlot, Done callback) override;

    std::optional<HeroMasteryData> GetMasteryForCard(std::uint64_t cardId) override;
    MasteryProgress GetMasteryProgressForCard(std::uint64_t cardId) override;
    void UpgradeHeroLevel(std::uint64_t id, bool purchase,
                          std::function<void(bool succeeded, const std::optional<RewardResult>&)> callback) override;

private:
    const MetaCard* FindCard(std::uint64_t id);
    // Takes views, whereas the signal passes strings, so a text must be copied into a std::string
    // before it can go to the listeners.
    void OnCardChanged(std::string_view path, std::string_view value);

    // Both references must outlive this object.
    const PlayerDoc& document_;
    MetaCache& cache_;
    Signal<const std::string&, const std::string&> onCardChanged_;
    // Declared after the signal and therefore destroyed before it.
    Subscription listener_;
    Sender sender_;
};

}  // namespace Korrund
