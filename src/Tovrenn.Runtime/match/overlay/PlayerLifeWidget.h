#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// A life bar for use outside the overlay. Lost health stays visible behind the bar for a moment. ./play --view
// PlayerLifeWidget
class PlayerLifeWidget : public Component {
public:
    Ref<Image> lifebar, damageBar;
    Ref<SceneObject> edge;  // follows the end of the filled part
    Ref<Label> lifePoints, levelTxt;
    PARTS(lifebar, damageBar, edge, lifePoints, levelTxt)

    float damageDelay = 0.5f;      // seconds
    bool fillsFromFarEnd = false;  // must match the fill direction of the images

    int Health() const { return health_; }
    int MaxHealth() const { return maxHealth_; }
    int Level() const { return level_; }
    void SetHealth(int health);
    void SetMaxHealth(int maxHealth);
    void SetLevel(int level);
    void OnDamage();

    void Update();

private:
    void Refresh();

    int health_ = 0, maxHealth_ = 0, level_ = 0, lastHealth_ = 0;
    float timer_ = 0;
};

}  // namespace Korrund
