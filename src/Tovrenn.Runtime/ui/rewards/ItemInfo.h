#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct BattlepassRewardData;

// A slot for one item with its amount, in the artwork of an offer: the template ItemSlot.
class ItemInfo : public Corvane::Component {
public:
    Corvane::Maybe<RewardTile> tile;
    Corvane::Maybe<Corvane::Label> quantity;
    Corvane::Maybe<Corvane::LocalizeText> chestName;
    PARTS(tile, quantity, chestName)

    ERewardType kind = ERewardType::none;  // the kind of reward that fits; none: a resource
    EntityId itemId = 0;
    bool forceItemId = false;  // accepts only the item `itemId`
    bool formatAmountWithIcon = true;

    Corvane::Signal<> onClick;  // only sent if there is a button on its object

    // The amount is formatted for the previous item, so a slot that shows a currency's icon needs forceItemId.
    void Fill(EntityId item, int amount);

    void Created();

private:
    std::string FormatAmount(int amount) const;

    Corvane::Subscription click_;
};

struct SlotRow {
    EntityId item = 0;
    int amount = 0;
    std::function<bool(ERewardType slotKind)> fits;
};

// Returns for each row the first free slot below `artwork` that accepts it, or null.
std::vector<ItemInfo*> FindSlots(const Corvane::SceneObject& artwork, std::span<const SlotRow> rows);
// Fills these slots and hides all others.
std::vector<ItemInfo*> FillSlots(const Corvane::SceneObject& artwork, std::span<const SlotRow> rows);

void ShowPassRewards(const Corvane::SceneObject& artwork, std::span<const std::optional<BattlepassRewardData>> rewards);

}  // namespace Korrund
