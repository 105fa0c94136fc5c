/*
 * Fills the reward slots placed in a piece of artwork. ShowPassRewards turns rewards into rows,
 * FindSlots picks a slot for each row, and FillSlots shows the picked slots, hides the others and
 * fills them. The list of found slots runs parallel to the rows, with null where nothing fits.
 */
#include "Tovrenn.Runtime/ui/rewards/ItemInfo.h"

#include <algorithm>

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(ItemInfo)
    .Value("madeFor", &ItemInfo::kind)
    .Value("itemId", &ItemInfo::itemId)
    .Value("forceItemId", &ItemInfo::forceItemId)
    .Value("formatAmountWithIcon", &ItemInfo::formatAmountWithIcon);

void ItemInfo::Created() {
    if (auto* button = Object().Get<PlainButton>()) click_ = button->onClick.Connect([this] { onClick(); });
}

void ItemInfo::Fill(EntityId item, int amount) {
    if (quantity) quantity->SetText(FormatAmount(amount));
    // An id forced in the scene stays, whatever item is passed.
    if (!forceItemId) itemId = item;
    const bool isChest = kind == ERewardType::chest;
    const RewardTileData reward =
        isChest ? RewardTileData{kind, itemId, GetRewardAssetId(itemId), amount} : RewardTileData::Of(itemId, amount);
    if (tile) tile->SetReward(reward);
    if (chestName) chestName->SetId("item", reward.assetId + "_name");
}

std::string ItemInfo::FormatAmount(int amount) const {
    // A single chest shows no number, while two or more do.
    if (kind == ERewardType::chest && amount <= 1) return "";
    if (kind == ERewardType::chest || kind == ERewardType::card) return UIConfiguration::FormatQuantity(amount);
    return formatAmountWithIcon ? UIConfiguration::FormatResourceById(amount, itemId) : Format("{0:N0}", amount);
}

// Rows choose in their order, and each takes the first slot that fits. If two rows fit only the
// same slot, the first gets it and the second gets null.
std::vector<ItemInfo*> FindSlots(const SceneObject& artwork, std::span<const SlotRow> rows) {
    std::vector<ItemInfo*> available = artwork.GetAllInChildren<ItemInfo>(), found;
    for (const SlotRow& row : rows) {
        const auto slot = std::ranges::find_if(available, [&row](const ItemInfo* one) {
            return (!one->forceItemId || one->itemId == row.item) && row.fits(one->kind);
        });
        found.push_back(slot == available.end() ? nullptr : *slot);
        // A slot is given away once. The pointer is stored before this, because erasing makes
        // `slot` invalid.
        if (found.back()) available.erase(slot);
    }
    return found;
}

std::vector<ItemInfo*> FillSlots(const SceneObject& artwork, std::span<const SlotRow> rows) {
    const std::vector<ItemInfo*> found = FindSlots(artwork, rows);
    // Goes through all slots, not just the found ones, so those left over from earlier rewards are
    // hidden.
    for (ItemInfo* slot : artwork.GetAllInChildren<ItemInfo>())
        slot->Object().SetActive(std::ranges::count(found, slot) > 0);
    for (std::size_t i = 0; i < rows.size(); i++)
        if (found[i]) found[i]->Fill(rows[i].item, rows[i].amount);
    return found;
}

void ShowPassRewards(const SceneObject& artwork, std::span<const std::optional<BattlepassRewardData>> rewards) {
    // Missing rewards are left out; the others keep their order, which decides who chooses a slot
    // first.
    std::vector<SlotRow> rows;
    for (const auto& reward : rewards)
        if (reward)
            rows.push_back({reward->rewardId, reward->quantity, [type = reward->rewardType](ERewardType slot) {
                                // Besides slots of its own type, a reward may take those made for
                                // `none` or `card`.
                                return slot == type || slot == ERewardType::none || slot == ERewardType::card;
                            }});
    FillSlots(artwork, rows);
}

}  // namespace Korrund
