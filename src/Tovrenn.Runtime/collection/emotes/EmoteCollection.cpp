/*
 * Gathers the emotes a player can see and shows them as reusable tiles. SetCollection clears the
 * old tiles, sorts the data and adds one tile after another. A tap on a tile first stops the
 * emotes in the list and then sends the id through onEmoteSelected.
 */
#include "Tovrenn.Runtime/collection/emotes/EmoteCollection.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

std::vector<EmoteTileData> KnownEmotes(IPlayerManager& player, bool withUnowned) {
    std::vector<EmoteTileData> known;
    const auto add = [&](EntityId id, bool possessed) {
        const GItem* item = StaticDataManager::GetEntityComponent<GItem>(id);
        // The first entry for an id wins, so the possessed emotes must be added before the
        // available ones. An emote that is both owned and available gets one entry, marked as
        // possessed. Ids without an item are skipped.
        if (item && !std::ranges::count(known, id, &EmoteTileData::id)) known.push_back({id, item->assetId, possessed});
    };
    const GInitialTransaction& economy = *StaticDataManager::GetInitialTransaction();
    for (const GEmote& free : economy.FreeEmotes) add(free.Emote, true);
    for (const EmoteData& owned : player.GetEmotes()) add(owned.id, true);
    if (withUnowned)
        for (const GEmote& available : economy.AvailEmotes) add(available.Emote, false);
    return known;
}

void EmoteCollection::SetCollection(std::vector<EmoteTileData> collection) {
    Clear();
    std::ranges::sort(collection, [](const EmoteTileData& a, const EmoteTileData& b) {
        return a.possessed != b.possessed ? a.possessed : a.emoteId < b.emoteId;
    });
    for (const EmoteTileData& data : collection) AddEmote(data);
}

void EmoteCollection::Clear() {
    // The connections end before the tiles go back, so a reused tile doesn't report a tap twice.
    clicks_.End();
    for (const auto& widget : std::exchange(activeEmotes_, {})) widget->PutInPool();
}

void EmoteCollection::AddEmote(const EmoteTileData& data) {
    if (!pool_) pool_.emplace(*tile, 0, &Object());
    EmoteWidget& widget = *pool_->Pop();
    // A tile from the pool may still have its old place among the children, so it is moved to the
    // end to match the sorted order.
    widget.Object().SetSiblingIndex(Object().ChildCount() - 1);
    widget.PlayOnClick = !data.possessed;
    widget.Show();
    widget.SetEmote(data);
    widget.Object().SetName(data.emoteId);
    clicks_ += widget.onClick.Connect([this](EntityId id) {
        StopAll();
        onEmoteSelected(id);
    });
    activeEmotes_.push_back(&widget);
}

EmoteWidget* EmoteCollection::GetWidget(EntityId emoteId) const {
    const auto found = std::ranges::find(activeEmotes_, emoteId, [](const auto& widget) { return widget->Data()->id; });
    return found == activeEmotes_.end() ? nullptr : found->Get();
}

void EmoteCollection::StopAll() {
    for (const auto& widget : activeEmotes_) widget->StopEmote();
}

ELEMENT(EmoteCollection);

}  // namespace Korrund
