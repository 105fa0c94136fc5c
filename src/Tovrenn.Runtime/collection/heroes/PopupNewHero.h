#pragma once

#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/rewards/PictureReveal.h"

namespace Korrund {

// Reveals a hero or a skin, with the hero's class and one of his lines.
class PopupNewHero : public PictureReveal {
public:
    Ref<LocalizeText> heroClass, heroQuote;
    Ref<Image> classImage;
    Ref<SceneObject> newMission;
    PARTS_FROM(PictureReveal, heroClass, heroQuote, classImage, newMission)

    void SetHero(const std::string& assetId, SpritePtr classSign, bool showNewMission) {
        heroClass->SetId("item", assetId + "_class");
        heroQuote->SetId("item", assetId + "_quote");
        classImage->Object().SetActive(classSign != nullptr);
        classImage->SetSprite(std::move(classSign));
        newMission->SetActive(showNewMission);
    }
};
VIEW(PopupNewHero);

}  // namespace Korrund
