/*
 * Fills a card tile from a MetaCard and keeps its level text in step with the language. SetCard
 * stores the card, and RefreshCard derives the look from it: state, copies, price, tint and
 * league. Editing only sets a flag, which LateUpdate turns into a wobble of the content part.
 */
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"

#include <cmath>
#include <numbers>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/cards/CardViewRenderer.h"

namespace Korrund {
namespace {

constexpr const char* cardDropEvent = "CardWidget.onDrop";
constexpr Color costInk{0.125f, 0.22f, 0.024f, 1};
constexpr float wobbleDegrees = 3;

}  // namespace

void CardWidget::SetCard(MetaCard card) {
    card_ = std::move(card);
    RefreshCard();
}

void CardWidget::RefreshCard() {
    if (!card_) return;
    const MetaCard& card = *card_;
    const bool isOwned = Posseded();
    // The lock decides the state only for a card that is not owned; an owned one is either New or
    // Possesed.
    if (isOwned)
        SetState(card.isNew ? CardState::New : CardState::Possesed);
    else
        SetState(card.locked ? CardState::Locked : CardState::Unlocked);

    if (exp) {
        exp->Object().SetActive(isOwned && card.rarity != RarityMode::Legendary);
        // An amount of 0 means that there is no next level to collect for, so the collector gets
        // Unlimited instead of a limit of 0.
        exp->SetLimit(card.upgradeCardAmount == 0 ? exp->Unlimited : static_cast<int>(card.upgradeCardAmount));
        exp->ShowValue(card.amount);
    }
    const bool hasPrice = card.price.Quantity > 0;
    priceGroup->SetActive(hasPrice && !isOwned && !card.locked);
    if (hasPrice) price->SetText(UIConfiguration::FormatCost(card.price.Quantity, card.price.Currency));
    cardview->DisplayCard(card.staticId);

    const Color tint = isOwned ? Color() : dimmedCard;
    if (energyCost) {
        energyCost->SetText(std::to_string(card.cmdPoints));
        energyCost->SetColor(costInk * tint);
    }
    if (energyIcon) energyIcon->SetColor(tint);
    if (level) {
        level->Object().SetActive(isOwned);
        if (levelBg) {
            levelBg->Object().SetActive(isOwned);
            levelBg->SetSprite(CardLevelPlate(static_cast<int>(card.rarity)));
        }
        ShowLevel();
    }
    if (newFlag) newFlag->SetActive(card.isNew);
    if (lockFlag) lockFlag->SetActive(card.locked);
    if (league) {
        // Hidden first, so that a tile reused for an unlocked card does not keep the league of the
        // card before.
        league->Object().SetActive(false);
        if (card.locked) ShowLeagueOfCard(*league, card.staticId);
    }
}

void CardWidget::ShowLevel() {
    // A change of language can arrive before the first SetCard, so the card is checked here as
    // well.
    if (card_ && level) level->SetText(CardLevelText(card_->level, static_cast<int>(card_->rarity)));
}

void CardWidget::StopEditing() {
    isEditing_ = false;
    // Turned back, because the last frame of the wobble may have left it tilted.
    if (content) content->Place().SetLocalRotation({});
}

void CardWidget::Drop() {
    VisualEvent(Object(), cardDropEvent).Execute();
}

void CardWidget::Collect(int quantity) {
    if (exp) exp->Collect(quantity);
}

std::vector<std::string> CardWidget::GetEventNames() const {
    return {cardDropEvent};
}

void CardWidget::Enabled() {
    StopEditing();
    languageChange_ = Localisation::ListenLanguageChange([this] { ShowLevel(); });
}

void CardWidget::OnActivate() {
    SimplePoolableUIObject::OnActivate();
    if (exp) exp->Reset();
}

void CardWidget::LateUpdate() {
    SimplePoolableUIObject::LateUpdate();
    if (!isEditing_ || !content) return;
    // The cosine repeats after 0.5 of Clock::Time(), in which the angle goes from 3 degrees to -3
    // and back.
    const auto swing = static_cast<float>(std::cos(Clock::Time() * 4 * std::numbers::pi));
    content->Place().SetLocalRotation(Rotation::FromAngles({0, 0, wobbleDegrees * swing}));
}

ELEMENT(CardWidget).With<CanvasGroup>();

}  // namespace Korrund
