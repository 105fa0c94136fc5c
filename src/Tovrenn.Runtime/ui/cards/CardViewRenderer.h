#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/cards/CardState.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// The parts of a card's picture: the template Card. The CardRenderer renders it; screens show the result with a
// CardView.
class CardViewRenderer : public Component {
public:
    Ref<Image> picture;  // includes the frame for the card's rarity
    Maybe<SceneObject> energyGroup, levelGroup, newFlag, lockFlag;
    Maybe<Label> energyCost, level;
    Maybe<Image> levelBg;
    Maybe<Label> league;
    PARTS(picture, energyGroup, levelGroup, newFlag, lockFlag, energyCost, level, levelBg, league)

    void SetCard(EntityId cardId, bool showLevel, bool showEnergy, int cardLevel, CardState state);
};

// Shared by cards' pictures and tiles.
std::string CardLevelText(int level, int rarity);  // "Lv 3" for level 2
SpritePtr CardLevelPlate(int rarity);
void ShowLeagueOfCard(Label& label, EntityId cardId);  // shows the name of the league that unlocks the card
inline constexpr Color dimmedCard{0.5f, 0.5f, 0.5f, 1};

}  // namespace Korrund
