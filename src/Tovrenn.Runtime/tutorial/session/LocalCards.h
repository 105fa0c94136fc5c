#pragma once

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/tutorial/session/Refused.h"

namespace Korrund {

class LocalPlayer;

// The cards and decks of the tutorial. Its notices have the same format as those of the servers' document.
class LocalCards : public ICardManager {
public:
    LocalCards(PlayerDoc& document, LocalPlayer& player) : document_(document), player_(player) {}

    Signal<> onDeckChanged;
    void TellOf(const CardData& card);
    void FillUpDecksWithCard(std::uint32_t cardSlot);  // puts the card into the first empty position of each deck

    std::optional<MetaCard> GetCardData(std::uint64_t id) override;
    const MetaCardsData* GetCardsData() override;
    bool UpgradeCard(std::uint64_t id) override;  // the copies are only removed when the document is rebuilt
    void MarkCardAsOld(std::uint64_t id) override;
    Subscription ListenCardChanges(
        std::function<void(const std::string& path, const std::string& value)> callback) override;

    const MetaDecksData* GetDeckData() override;
    std::vector<MetaCard> GetActiveDeck() override;
    bool IsCardInActiveDeck(std::uint64_t id) override;
    bool AddCardToDeck(std::uint32_t cardSlot, std::uint32_t deckSlot, std::uint32_t deckIndex) override;
    bool SetActiveDeck(std::uint32_t deckIndex) override;
    Subscription ListenDeckChanges(std::function<void()> callback) override;

    std::optional<HeroMasteryData> GetMasteryForCard(std::uint64_t cardId) override;
    MasteryProgress GetMasteryProgressForCard(std::uint64_t cardId) override;

private:
    CardData* FindCard(std::uint64_t id) const;

    PlayerDoc& document_;
    LocalPlayer& player_;
    MetaCardsData cards_;
    MetaDecksData decks_;
    Signal<const std::string&, const std::string&> onCardChanged_;

    // Nobody has a skin in the tutorial, so every card wears its only look.
    bool IsCardActiveSkin(std::uint64_t, std::uint64_t) override { return true; }
    bool EquipSkin(std::uint32_t, std::uint32_t, Done) override { return false; }
    std::uint32_t GetActiveSkin(std::uint64_t) override { return 0; }
    std::uint32_t GetHeroSkinForDeck(std::uint32_t) override { return 0; }

    // clang-format off
    void UpgradeHeroLevel(std::uint64_t, bool, std::function<void(bool, const std::optional<RewardResult>&)>) REFUSED
    // clang-format on
};

}  // namespace Korrund
