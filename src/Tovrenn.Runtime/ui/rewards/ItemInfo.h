#pragma once

#include <optional>
#include <span>

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct BattlepassRewardData;

// A place for one item with its amount in the artwork of an offer: the template ItemSlot.
class ItemInfo : public Corvane::Component {
public:
    Corvane::Maybe<RewardTile> tile;
    Corvane::Maybe<Corvane::Label> quantity;
    Corvane::Maybe<Corvane::LocalizeText> chestName;
    PARTS(tile, quantity, chestName)

    ERewardType kind = ERewardType::none;  // what it is made for; none: a resource
    EntityId itemId = 0;
    bool forceItemId = false;  // it takes no other item than that
    bool formatAmountWithIcon = true;

    Corvane::Signal<> onClick;  // if a button stands beside it

    // The amount is written for the item that it held before: a slot that shows a currency's sign needs a forced id.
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

// For each row the first free slot below `artwork` that takes it; null where there is none.
std::vector<ItemInfo*> FindSlots(const Corvane::SceneObject& artwork, std::span<const SlotRow> rows);
// Fills those, and hides the others.
std::vector<ItemInfo*> FillSlots(const Corvane::SceneObject& artwork, std::span<const SlotRow> rows);

void ShowPassRewards(const Corvane::SceneObject& artwork, std::span<const std::optional<BattlepassRewardData>> rewards);

}  // namespace Korrund
