#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/cards/CardState.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// What a card's face is put together from: the template Card. The CardRenderer photographs one; screens show that
// photograph with a CardView.
class CardViewRenderer : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Image> picture;  // with the frame of its rarity
    Corvane::Maybe<Corvane::SceneObject> energyGroup, levelGroup, newFlag, lockFlag;
    Corvane::Maybe<Corvane::Label> energyCost, level;
    Corvane::Maybe<Corvane::Image> levelBg;
    Corvane::Maybe<Corvane::Label> league;
    PARTS(picture, energyGroup, levelGroup, newFlag, lockFlag, energyCost, level, levelBg, league)

    void SetCard(EntityId cardId, bool showLevel, bool showEnergy, int cardLevel, CardState state);
};

// What faces and tiles both show.
std::string CardLevelText(int level, int rarity);  // "Lv 3" for level 2
Corvane::SpritePtr CardLevelPlate(int rarity);
void ShowLeagueOfCard(Corvane::Label& label, EntityId cardId);  // the one that unlocks it
inline constexpr Corvane::Color dimmedCard{0.5f, 0.5f, 0.5f, 1};

}  // namespace Korrund
