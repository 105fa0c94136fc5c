#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

class IPlayerManager;

// The free emotes, then the player's own ones; with `withUnowned` also all that can be obtained.
std::vector<EmoteTileData> KnownEmotes(IPlayerManager& player, bool withUnowned);

// A list of emotes, those of the player first. A tapped emote that he doesn't own is played.
class EmoteCollection : public Component {
public:
    Ref<SceneObject> tile;  // template for the tiles
    PARTS(tile)

    Signal<EntityId> onEmoteSelected;

    void SetCollection(std::vector<EmoteTileData> collection);
    void Clear();
    EmoteWidget* GetWidget(EntityId emoteId) const;  // null when the emote has no tile
    void StopAll();

private:
    void AddEmote(const EmoteTileData& data);

    std::optional<SimplePool<EmoteWidget>> pool_;
    std::vector<Ref<EmoteWidget>> activeEmotes_;
    Subscriptions clicks_;
};

}  // namespace Korrund
