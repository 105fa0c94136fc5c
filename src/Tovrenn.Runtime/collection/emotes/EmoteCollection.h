#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

class IPlayerManager;

// The free emotes, then the player's own; with `withUnowned` also all that can be had.
std::vector<EmoteTileData> KnownEmotes(IPlayerManager& player, bool withUnowned);

// A list of emotes: those that the player owns first. One that he lacks plays when it is tapped.
class EmoteCollection : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> tile;  // what the tiles are copies of
    PARTS(tile)

    Corvane::Signal<EntityId> onEmoteSelected;

    void SetCollection(std::vector<EmoteTileData> collection);
    void Clear();
    EmoteWidget* GetWidget(EntityId emoteId) const;  // null when it has none
    void StopAll();

private:
    void AddEmote(const EmoteTileData& data);

    std::optional<Corvane::SimplePool<EmoteWidget>> pool_;
    std::vector<Corvane::Ref<EmoteWidget>> activeEmotes_;
    Corvane::Subscriptions clicks_;
};

}  // namespace Korrund
