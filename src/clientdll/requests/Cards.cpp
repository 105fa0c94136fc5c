/*
 * Handles the player's cards and the mastery of heroes. Requests mark cards as seen, fill decks
 * and raise mastery by one level, while the two commands set levels directly. Both ways of
 * changing mastery go through MasteryOfOwned, which checks ownership and creates a missing record.
 * RewardOfLevel then tells IncMasteryLevel what the new level gives.
 */
#include <algorithm>

#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {
namespace {

void MarkCardAsOld(Call& call, const MarkCardAsOldBody& body) {
    CardInSlot(call.Me().document, body.slot).isNew = false;
}
REQUEST(MarkCardAsOld)

void AddCardsToDeck(Call& call, const DataSetDeck& body) {
    PutIntoDeck(call.Me().document, body.deckSlot, body.cards);
}
REQUEST(AddCardsToDeck)

void SetCardLevel(Connection& connection, std::string_view arguments) {
    std::vector<CardData>& cards = Call(connection).Me().document.cards;
    // TakeWord takes the card's name off the arguments, so that only the level is left for
    // WholeNumberFrom further down.
    const auto owned = std::ranges::find(cards, ItemCalled(TakeWord(arguments)), &CardData::entity);
    if (owned == cards.end()) throw Refusal("the player doesn't own this card");
    const int last =
        StaticDataManager::GetCardMaxLevel(StaticDataManager::GetEntityComponent<GCard>(owned->entity)->rarity);
    // The number is clamped while it is still signed and 64 bits wide. After the cast, -1 would be
    // a huge level instead of 0.
    owned->level = static_cast<std::uint32_t>(std::clamp<std::int64_t>(WholeNumberFrom(arguments), 0, last));
}
COMMAND("cardlevel", "CARD LEVEL: of a card that he owns, from 0 and no higher than its last", SetCardLevel)

// --- mastery

// The mastery of a hero that the player owns, by the hero's card.
HeroMasteryData& MasteryOfOwned(PlayerDoc& me, EntityId cardId) {
    const GCard* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    // The null check has to come first, since IsHero needs the card itself.
    if (!card || !IsHero(*card) || std::ranges::count(me.cards, cardId, &CardData::entity) == 0)
        throw Refusal("the player doesn't own this hero");
    std::vector<HeroMasteryData>& heroes = me.mastery.value().heroes;
    const auto found = std::ranges::find(heroes, card->matchObj, &HeroMasteryData::id);
    // Records are kept by the hero's matchObj, not by the card id. Adding one can move the
    // vector's contents, so references to other records must not be held across this call.
    return found != heroes.end() ? *found : heroes.emplace_back(me.mastery->GetHeroMasteryData(card->matchObj));
}

// The reward that the hero's road shows at that level. Badges and stronger attributes need no reward: they follow from
// the level.
std::optional<MasteryLevel> RewardOfLevel(EntityId hero, int level) {
    const auto* titan = StaticDataManager::GetEntityComponent<GMatchTitan>(hero);
    const auto* road = titan ? StaticDataManager::GetEntityComponent<GMatchMastery>(titan->mastery) : nullptr;
    if (road) {
        // The hero's own road goes before the common table. An override that has an attribute
        // yields no item.
        const auto own = std::ranges::find(road->Overides, level, &MasteryLevelOverride::lvl);
        if (own != road->Overides.end())
            return own->attr.empty() ? std::optional(MasteryLevel{.item = own->item, .count = own->count})
                                     : std::nullopt;
        if (std::ranges::count(road->Badges, level, &MasteryLevelBadge::lvl)) return std::nullopt;
    }
    // The level is used as an index, so callers must keep it below the size of the table.
    return StaticDataManager::GetHeroMasteryLevels()[static_cast<std::size_t>(level)];
}

Reply<RewardRPCResult> IncMasteryLevel(Call& call, const IncMasteryLevelBody& body) {
    using Data = StaticDataManager;
    Player& me = call.Me();
    HeroMasteryData& mastery = MasteryOfOwned(me.document, body.id);
    // The next level must exist as an index: in a table of 10 levels, 9 is the last, and a hero at
    // 9 is refused.
    if (!Data::IsMasteryHeroUnlocked(me.document.maxmedals) ||
        mastery.lvl + 1 >= std::ssize(Data::GetHeroMasteryLevels()))
        return Refused();
    // A negative value means that the hero has more XP than the level needs.
    const int missing = Data::GetRequieredXpForMasterLevel(mastery.lvl + 1) - mastery.xp;
    if (missing > 0 && !body.purchase) return Refused();
    // Rounds up to whole gems: 25 missing XP at 10 per gem cost (25 + 9) / 10 = 3 gems.
    if (missing > 0) Take(call.world, me, Data::GemsId, (missing + Data::GetXpPerGems() - 1) / Data::GetXpPerGems());
    // Surplus XP carries over: with 130 of 100 needed, missing is -30 and 30 remain. After a
    // purchase nothing remains.
    mastery.xp = std::max(-missing, 0);
    mastery.lvl++;

    RewardRPCResult answer;
    answer.result.text = "true";
    // The level has already been raised here, so this is the reward of the new level.
    if (const auto reward = RewardOfLevel(mastery.id, mastery.lvl); reward && IsSet(reward->item)) {
        const EntityId item = Data::GetChestForLeague(reward->item, me.document.leagueid);
        // A reward without a count still gives one item.
        answer.items.push_back(Give(call.world, me, item, std::max(reward->count, 1)));
    }
    return answer;
}
REQUEST(IncMasteryLevel)

void SetMastery(Connection& connection, std::string_view arguments) {
    HeroMasteryData& mastery = MasteryOfOwned(Call(connection).Me().document, ItemCalled(TakeWord(arguments)));
    const auto last = std::ssize(StaticDataManager::GetHeroMasteryLevels()) - 1;
    mastery.lvl = static_cast<int>(std::clamp<std::int64_t>(WholeNumberFrom(TakeWord(arguments)), 0, last));
    mastery.xp = Balance(0, WholeNumberFrom(arguments));
}
COMMAND("mastery", "HERO LEVEL XP: of a hero whom he owns; the level counts from 0", SetMastery)

}  // namespace
}  // namespace Korrund
