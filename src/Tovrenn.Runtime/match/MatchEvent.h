#pragma once

#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Two against two has screens of its own, but for the ranked kind.
inline bool HasTeamScreens(std::string_view matchType) {
    return matchType == "Event2vs2" || matchType == "ClanDuel2vs2";
}

// Name, icon and rules of the event that a match belongs to. A presenter keeps one, and depends on what Load() answers.
class MatchEvent {
public:
    // Null where there is nothing to load, as in a duel.
    ContentInstancier::Loading Load(EntityId eventId) {
        const auto* event = StaticDataManager::GetEntityComponent<GEvent>(eventId);
        if (!event || event->assetId.empty()) return nullptr;
        return ContentInstancier::GetEventDescription(event->assetId,
                                                      [kept = kept_](auto loaded) { *kept = std::move(loaded); });
    }
    const EventDescription* Description() const { return kept_->get(); }  // null without one
    Corvane::SpritePtr Icon() const {
        return *kept_ && !(*kept_)->icon.empty() ? Corvane::Pictures::Find((*kept_)->icon) : nullptr;
    }

private:
    using Loaded = std::shared_ptr<const EventDescription>;
    std::shared_ptr<Loaded> kept_ = std::make_shared<Loaded>();  // shared with a load that ends late
};

}  // namespace Korrund
