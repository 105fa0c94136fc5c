#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct BattlepassRewardData;

// A slot for one item with its amount, in the artwork of an offer: the template ItemSlot.
class ItemInfo : public Component {
public:
    Maybe<RewardTile> tile;
    Maybe<Label> quantity;
    Maybe<LocalizeText> chestName;
    PARTS(tile, quantity, chestName)

    ERewardType kind = ERewardType::none;  // the kind of reward that fits; none: a resource
    EntityId itemId = 0;
    bool forceItemId = false;  // accepts only the item `itemId`
    bool formatAmountWithIcon = true;

    Signal<> onClick;  // only sent if there is a button on its object

    // The amount is formatted for the previous item, so a slot that shows a currency's icon needs forceItemId.
    void Fill(EntityId item, int amount);

    void Created();

private:
    std::string FormatAmount(int amount) const;

    Subscription click_;
};

struct SlotRow {
    EntityId item = 0;
    int amount = 0;
    std::function<bool(ERewardType slotKind)> fits;
};

// Returns for each row the first free slot below `artwork` that accepts it, or null.
std::vector<ItemInfo*> FindSlots(const SceneObject& artwork, std::span<const SlotRow> rows);
// Fills these slots and hides all others.
std::vector<ItemInfo*> FillSlots(const SceneObject& artwork, std::span<const SlotRow> rows);

void ShowPassRewards(const SceneObject& artwork, std::span<const std::optional<BattlepassRewardData>> rewards);

}  // namespace Korrund
