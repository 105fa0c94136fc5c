#pragma once

#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// True for unranked matches of two against two, which have their own screens.
inline bool HasTeamScreens(std::string_view matchType) {
    return matchType == "Event2vs2" || matchType == "ClanDuel2vs2";
}

// Name, icon and rules of the event that a match belongs to. Each presenter has its own object, and must add the
// operation from Load() as a dependency.
class MatchEvent {
public:
    // Null when there is nothing to load, for example in a duel.
    ContentInstancier::Loading Load(EntityId eventId) {
        const auto* event = StaticDataManager::GetEntityComponent<GEvent>(eventId);
        if (!event || event->assetId.empty()) return nullptr;
        return ContentInstancier::GetEventDescription(event->assetId,
                                                      [kept = kept_](auto loaded) { *kept = std::move(loaded); });
    }
    const EventDescription* Description() const { return kept_->get(); }  // null when there is no event
    SpritePtr Icon() const { return *kept_ && !(*kept_)->icon.empty() ? Pictures::Find((*kept_)->icon) : nullptr; }

private:
    using Loaded = std::shared_ptr<const EventDescription>;
    std::shared_ptr<Loaded> kept_ = std::make_shared<Loaded>();  // shared with a load that ends later
};

}  // namespace Korrund
