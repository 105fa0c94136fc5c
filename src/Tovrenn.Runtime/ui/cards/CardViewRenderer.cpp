#include "Tovrenn.Runtime/ui/cards/CardViewRenderer.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/GreyScale.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

std::string CardLevelText(int level, int rarity) {
    const char* id = level < StaticDataManager::GetCardMaxLevel(rarity) ? "card_level" : "card_level_max";
    return Format(Localisation::GetLocaleText("gui", id), level + 1);
}

SpritePtr CardLevelPlate(int rarity) {
    constexpr const char* looks[] = {"common", "rare", "epic", "unique"};
    return Pictures::Find(std::string("card-sign/level-") + looks[std::clamp(rarity, 0, 3)]);
}

void ShowLeagueOfCard(Label& label, EntityId cardId) {
    const GMatchLeague* league = StaticDataManager::GetLeagueForCard(cardId);
    label.Object().SetActive(league != nullptr);
    if (league) label.Object().GetOrAdd<LocalizeText>().SetId("item", league->sceneAssetId + "_name");
}

void CardViewRenderer::SetCard(EntityId cardId, bool showLevel, bool showEnergy, int cardLevel, CardState state) {
    if (!StaticDataManager::GetEntity(cardId)) return;
    const GCard* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    const bool isLocked = state == CardState::Locked;
    newFlag->SetActive(state == CardState::New);
    lockFlag->SetActive(isLocked);
    if (isLocked) ShowLeagueOfCard(*league, cardId);

    energyGroup->SetActive(card && showEnergy && !isLocked);
    levelGroup->SetActive(card && showLevel && state == CardState::Possesed);
    if (card) {
        energyCost->SetText(std::to_string(card->commandPoints));
        level->SetText(CardLevelText(cardLevel, card->rarity));
        levelBg->SetSprite(CardLevelPlate(card->rarity));
    }

    const GItem* item = card ? card : StaticDataManager::GetEntityComponent<GItem>(cardId);
    const std::string name = item ? "card/" + item->assetId : "";
    picture->SetSprite(Pictures::Find(Pictures::Has(name) ? name : "card-frame/common"));
    picture->SetColor(isLocked ? dimmedCard : Color());
    SetGreyScale(*picture, isLocked);
}

ELEMENT(CardViewRenderer);

}  // namespace Korrund
