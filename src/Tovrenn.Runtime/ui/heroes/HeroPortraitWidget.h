#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// The data that a portrait shows.
struct HeroData {
    SpritePtr sprite{};
    int level = 0;  // mastery level, from 0
    int xp = 0, nextLevelXp = 0;
    bool showXp = false;
    bool isSkin = false;
    bool showLevel = false;
    EntityId id = 0;  // id of the hero's card

    // Sets `id`, `isSkin` and `sprite`: those of the skin if there is one, otherwise those of the hero.
    static HeroData Of(EntityId heroCardId, EntityId skinId = NoEntity);
};

// A hero's portrait in an arch: the template HeroPortrait.
class HeroPortraitWidget : public SimplePoolableObject {
public:
    Ref<Image> portrait;
    Ref<Label> level;
    Ref<Gauge> xpFiller;
    Ref<SceneObject> lvlGroup, xpGroup, normalFrame, premiumFrame;
    PARTS(portrait, level, xpFiller, lvlGroup, xpGroup, normalFrame, premiumFrame)

    void SetHeroData(const std::optional<HeroData>& data);
};

}  // namespace Korrund
