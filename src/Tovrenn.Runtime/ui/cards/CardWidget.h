#pragma once

#include <optional>

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableUIObject.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"

namespace Korrund {

// A card as a tile, the template CardTile: its picture with cost and level, its copies towards the next level, and its
// price. State behaviours below it follow its CardState. Dropping it sends the visual event "CardWidget.onDrop".
class CardWidget : public SimplePoolableUIObject, public IStateMachineDriver, public IVisualEventEmitter {
public:
    Ref<CardView> cardview;
    Ref<Label> price;
    Ref<SceneObject> priceGroup;
    Maybe<LimitedCollector> exp;
    Maybe<SceneObject> content, newFlag, lockFlag;  // content: the part that wobbles while editing
    Maybe<Label> energyCost, level, league;
    Maybe<Image> energyIcon, levelBg;
    PARTS(cardview, price, priceGroup, exp, content, newFlag, lockFlag, energyCost, level, league, energyIcon, levelBg)

    const MetaCard& Card() const { return card_.value(); }  // requires a previous SetCard(), like the functions below
    void SetCard(MetaCard card);
    void RefreshCard();

    bool Posseded() const { return Card().slot != 0xFFFFFFFF; }
    bool Unlocked() const { return !Card().locked; }
    bool New() const { return Card().isNew; }
    auto EnergyCost() const { return Card().cmdPoints; }
    auto Level() const { return Card().level; }
    auto Type() const { return Card().type; }
    auto Rarity() const { return Card().rarity; }
    EntityId CardId() const { return Card().staticId; }

    CardState State() const { return stateMachine_.CurrentState(); }
    void SetState(CardState state) { stateMachine_.SetCurrentState(state); }

    void StartEditing() { isEditing_ = true; }  // makes the tile wobble
    void StopEditing();
    void Drop();
    void Collect(int quantity);  // adds copies and counts them up

    EnumStateMachine<CardState>* StateMachine() override { return &stateMachine_; }
    std::vector<std::string> GetEventNames() const override;

    void Enabled();
    void Disabled() { languageChange_.End(); }
    void LateUpdate() override;

protected:
    void OnActivate() override;

private:
    void ShowLevel();

    std::optional<MetaCard> card_;
    EnumStateMachine<CardState> stateMachine_{"", false, CardState::Possesed};
    Subscription languageChange_;
    bool isEditing_ = false;
};

}  // namespace Korrund
