#pragma once

#include <map>
#include <string>

#include "Engine/Component.h"
#include "Tovrenn.Content/Prefab.h"

namespace Korrund {

// On a hero: when he spawns, plays the effect of the highest badge that his player has earned with him.
class HeroMasteryVisualization : public Component {
public:
    std::map<std::string, Prefab, std::less<>> visualRewardMap;  // by the asset ids of the badges

    void Load(std::string_view prefabMap);  // fills the map from the content, and loads the templates
    void PlaySpawnFx();
    MESSAGES(PlaySpawnFx)
};

}  // namespace Korrund
