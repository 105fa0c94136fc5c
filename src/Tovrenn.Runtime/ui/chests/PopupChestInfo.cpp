/*
 * Shows what a chest contains and, depending on its type and slot, what the player can do with it.
 * SetChest comes first: it fills the contents and clears the slot. SetSlot then adds the player's
 * chest, and SetFortuneChestCards can replace the normal contents. CheckState turns type and slot
 * into the states of the selectors, and OnUpdate keeps the time and the price current while the
 * chest unlocks.
 */
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

std::string FormatRange(ChestContents::Range range) {
    // A range of 5 to 5 reads "5", one of 5 to 8 reads "5 - 8".
    return range.min == range.max ? Format("{0:N0}", range.min) : Format("{0:N0} - {1:N0}", range.min, range.max);
}

void PopupChestInfo::SetChest(EntityId chestId, EChestType type) {
    type_ = type;
    // Clears the chest of the previous showing; for this reason SetSlot must follow SetChest, not
    // precede it.
    slot_ = {};
    const std::string assetId = GetRewardAssetId(chestId);
    chestName->SetText(Localisation::GetLocaleText("item", assetId + "_name"));
    chestAssetLoader->LoadAsset(assetId, [type](ChestWidget* chest) {
        // The callback gets null for an unknown chest, and then nothing moves.
        if (chest) type == EChestType::shop ? chest->Open() : chest->Drop();
    });
    ShowContents(ChestContents::Of(chestId));
    SetLeagueNameId(GetChestLeagueNameId(chestId));
    battlepassLocked->SetActive(false);
    fortuneChestGrp->SetActive(false);
    CheckState();
}

void PopupChestInfo::ShowContents(const ChestContents& contents) {
    const auto show = [](SceneObject& group, Label& label, ChestContents::Range range) {
        // Only 0 to 0 hides the group; 0 to 5 stays visible, because the chest may contain some.
        group.SetActive(range.min != range.max || range.min > 0);
        label.SetText(FormatRange(range));
    };
    show(*goldGroup, *goldQuantity, contents.gold);
    show(*gemGroup, *gemQuantity, contents.gems);
    show(*htokenGroup, *htokenQuantity, contents.heroTokens);
    SetCardTotal(contents.cards);
    for (std::size_t index = 0; const ChestContents::Rarity& rarity : contents.rarities) {
        // Widgets and rarities are paired by position; at() throws if the contents have more
        // rarities than the popup has widgets.
        ChestRarityWidget& widget = *rarities.at(index++);
        widget.Object().SetActive(rarity.kinds > 0);
        widget.count->SetText(Format("x{0:N0}", rarity.kinds));
        widget.minMax->SetText(FormatRange(rarity.copies));
        const bool isMany = rarity.copies.max > 1;  // "1 each" would say nothing new
        widget.minMax->Object().SetActive(isMany);
        // Two kinds with 3 to 5 copies show "x2", "3 - 5" and the "each" part; a single kind shows
        // its range without it.
        widget.each->SetActive(isMany && rarity.kinds > 1);
    }
    // The number of kinds itself serves as the condition, so one rarity with any kinds is enough
    // to show the group.
    normalChestGrp->SetActive(std::ranges::any_of(contents.rarities, &ChestContents::Rarity::kinds));
}

void PopupChestInfo::SetLeagueNameId(const std::string& id) {
    arena->Object().SetActive(!id.empty());
    if (!id.empty()) arena->SetId("item", id);
}

void PopupChestInfo::SetFortuneChestCards(std::span<const DynamicCardData> cards) {
    // The two groups exclude each other; SetChest hides the fortune group again for the next
    // chest.
    normalChestGrp->SetActive(false);
    fortuneChestGrp->SetActive(true);
    fortuneCards.Show(cards, [](DynamicCardWidget& widget, const DynamicCardData& card) {
        widget.view->DisplayCard(card.id);
        widget.amount->SetText(UIConfiguration::FormatQuantity(card.amount));
    });
}

void PopupChestInfo::SetShopPrice(const ShopPrice& shown) {
    shopPrice->SetText(UIConfiguration::FormatCost(shown.Quantity, shown.Currency));
}

void PopupChestInfo::SetAdRewardTimeskip(std::int64_t milliseconds) {
    adSkipTimespan->SetText(Format(Localisation::GetLocaleText("gui", "chestinfo_skip"),
                                   UIConfiguration::GetFormatedTimeSpan(milliseconds)));
}

Vec2 PopupChestInfo::ChestPosition() const {
    return Utilities::GetScreenPosition(chestAssetLoader->Object());
}

// --- actions

void PopupChestInfo::SetSlot(const Slot& slot) {
    slot_ = slot;
    // The cooldown is in seconds and the formatter takes milliseconds: 43200 becomes 43200000.
    cooldown->SetText(UIConfiguration::GetFormatedTimeSpan(std::llrint(slot.chest.consumeCooldown) * 1000));
    fullPrice->SetText(UIConfiguration::FormatCost(static_cast<int>(slot.chest.consumeGems), Currency::Gems));
    CheckState();
}

const char* PopupChestInfo::WindowState() const {
    // Only a reward chest depends on its slot; the other types have one fixed state each.
    if (type_ != EChestType::reward) return type_ == EChestType::shop ? "Shop" : "Season";
    if (slot_.chest.isLocked) return slot_.unlockable ? "Lock" : "LockProgress";
    return slot_.chest.IsUnlocking() ? "Unlocking" : "Unlocked";
}

const char* PopupChestInfo::QueueState() const {
    // An empty name means that there is nothing to say about the queue, and CheckState then hides
    // the background too.
    if (slot_.isFtue || type_ != EChestType::reward || !slot_.chest.isLocked) return "";
    // Checked before unlockable, so a player without premium gets "locked" even for a chest that
    // could be unlocked now.
    if (!slot_.isPremium) return "locked";
    if (slot_.unlockable) return "premium";
    // Orders start at 0, so any value from 0 up means that the chest is already queued and can be
    // taken out.
    return slot_.chest.queueOrder >= 0 ? "dequeue" : "enqueue";
}

void PopupChestInfo::CheckState() {
    const std::string window = WindowState(), queue = QueueState();
    const bool isInSlot = type_ == EChestType::reward;
    const bool takesNoTime = slot_.chest.isLocked && slot_.chest.consumeCooldown == 0;  // chests of the tutorial
    isUnlocking_ = type_ != EChestType::shop && slot_.chest.IsUnlocking();  // also the free chest, until it is ready
    // A chest of another type than reward can be unlocking too: the time display then switches to
    // "Unlocking", while the actions below keep the state of the type.
    windowState->SetState(isUnlocking_ ? "Unlocking" : window);
    // For a shop chest both conditions fail, so it shows no time display.
    windowState->Object().SetActive(isUnlocking_ || (isInSlot && !takesNoTime));
    windowActions->SetState(window);
    queueState->SetState(queue);
    stateBg->SetActive(!queue.empty());
    // Makes the next OnUpdate write time and price at once, even within the same second.
    shownSecond_ = -1;
}

void PopupChestInfo::OnUpdate() {
    if (!isUnlocking_) return;
    const MetaReward& chest = slot_.chest;
    // The timer has ended: CheckState switches to the new state and clears isUnlocking_, which
    // stops these updates.
    if (!chest.IsUnlocking()) return CheckState();
    const std::int64_t left = chest.Eta() - PluginManager::ServerTime();
    // Time and price change at most once a second: 61900 and 61200 milliseconds left both count as
    // second 61.
    if (std::exchange(shownSecond_, left / 1000) == left / 1000) return;
    timeleft->SetText(UIConfiguration::GetFormatedTimeSpan(left));
    const int gems = GemsToOpenNow(chest.SecondsLeft(), chest.consumeCooldown, chest.consumeGems);
    price->SetText(UIConfiguration::FormatCost(gems, Currency::Gems));
}

PART(ChestRarityWidget);
PART(DynamicCardWidget);
VIEW(PopupChestInfo);
// Sample data to show the popup without a real presenter: a locked chest with a cooldown of 12
// hours, for a premium player.
FAKE_PRESENTER(PopupChestInfo, [](PopupChestInfo& view) {
    const EntityId league = StaticDataManager::Leagues().back();
    view.SetChest(StaticDataManager::GetChestForLeague(StaticDataManager::LegendaryChestId, league),
                  PopupChestInfo::EChestType::reward);
    view.SetSlot({.chest = {.assetId = "chest04", .consumeCooldown = 43200, .isLocked = true, .consumeGems = 72},
                  .isPremium = true});
})

}  // namespace Korrund
