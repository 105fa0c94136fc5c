#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Input/Selectable.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/match/hand/EnergyBar.h"
#include "Tovrenn.Runtime/match/hand/MatchTeammateWidget.h"
#include "Tovrenn.Runtime/match/placing/Placers.h"
#include "Tovrenn.Runtime/match/placing/PlayableArea.h"
#include "Tovrenn.Runtime/match/widgets/MatchBoard.h"
#include "Tovrenn.Runtime/match/widgets/OnScreenStick.h"
#include "Tovrenn.Runtime/match/widgets/OrderBeacon.h"

namespace Korrund {

ENUM(EHeroControlScheme, tap = 1, joystick)

// The result of trying to play a card.
struct CardPlay {
    SpawnCardResult result = SpawnCardResult::invalidPosition;
    float delay = 0;  // seconds until there will be enough energy
    Vec3 worldPos{};
};

// The window of a player in a match: his hand and energy, and the placing of cards under each control scheme. It
// contains no game rules: a presenter fills it and handles its callbacks. Cells are in grid units.
class MatchWindow : public AnimatorView {
public:
    static constexpr int HandSize = 4;

    Ref<MatchBoard> board;
    std::vector<Ref<InGameCard>> deck;
    Ref<InGameCard> nextCard;
    Ref<SceneObject> stack, cardCanvas, cards;
    Ref<SceneObject> dragSpace;  // parent of a card while it is dragged
    Ref<EnergyBar> energyBar;
    Ref<PlayableArea> playableArea;
    Ref<SceneObject> unitPlacer, cardPlacer, energyConsumer;  // prototypes
    Ref<SceneObject> labelSpace;                              // holds the labels of placers
    Ref<Canvas> belowBars;
    Ref<SceneObject> alert, energyTip, dangerMode, opponantGroup, onScreenStickRoot;
    Ref<LocalizeText> alertLoc;
    Ref<Label> opponantName, opponantClanName;
    Ref<ClanSymbol> opponantClanLogo;
    Ref<MatchTeammateWidget> teammateWidget;
    Ref<PlainButton> quitMatchBtn;
    Ref<OnScreenStick> onScreenStick;
    PARTS(board, deck, nextCard, stack, dragSpace, cardCanvas, cards, energyBar, playableArea, unitPlacer, cardPlacer,
          energyConsumer, labelSpace, belowBars, alert, energyTip, dangerMode, opponantGroup, onScreenStickRoot,
          alertLoc, opponantName, opponantClanName, opponantClanLogo, teammateWidget, quitMatchBtn, onScreenStick)

    // --- callbacks and signals
    std::function<CardPlay(int slot, Vec3 worldPos)> onPlayCard;
    std::function<CardPlay(int slot)> onAutoplaceCard;  // called for a tapped card; the result contains its position
    Signal<> onCardSelected, onCardUnselected;
    Signal<int, Vec2> onPlaceCard;  // slot and cell, sent when a placer has moved
    Signal<int> onStopPlacingCard;
    Signal<Vec2> onClickBattleField;    // gets a point of the screen
    Signal<Vec2> onDirectHeroMovement;  // direction of the joystick, sent every frame

    // --- hand and energy
    const MatchManager::Hand& CardsData() const { return cardsData_; }
    void SetCardsData(const MatchManager::Hand& hand);
    float CommandPoints() const { return commandPoints_; }
    void SetCommandPoints(float points);
    EControlScheme ControlScheme() const { return controlScheme_; }
    void SetControlScheme(EControlScheme scheme);
    EHeroControlScheme HeroControlScheme() const { return heroControlScheme_; }
    void SetHeroControlScheme(EHeroControlScheme scheme);
    InGameCard* GetCardSlot(int slot) const;                    // null for an invalid slot
    int SelectedCardSlot() const { return selectedCardSlot_; }  // -1: no card is selected
    void SetCardVisibles(bool visible) { cardCanvas->SetActive(visible); }
    void ForceLockCards(bool locked);
    void HighlightEnergy(bool on);
    void ShowEnergyTip(bool shown) { energyTip->SetActive(shown); }

    // --- around the field
    void SetOpponant(const MatchPlayerDisplay& opponant);
    void ShowOpponant(bool shown) { opponantGroup->SetActive(shown); }
    void ShowTeammate(bool shown) { teammateWidget->Object().SetActive(shown); }
    void ShowDanger(bool shown) { dangerMode->SetActive(shown); }
    void ShowQuit(bool shown) { quitMatchBtn->Object().SetActive(shown); }

    // --- orders of the hero; there is at most one beacon
    void ShowHeroMove(Vec3 pos);
    void ShowHeroMove(MatchEntity& target, MatchEntity* hero) { ShowHeroTarget(fleeBeacon_, target, hero); }
    void ShowHeroAttack(MatchEntity& target, MatchEntity* hero) { ShowHeroTarget(attackBeacon_, target, hero); }
    void ClearBeacon();
    void ShowInvalidTargetAt(Vec2 screenPos) { ShowAlert("match_invalidtarget", screenPos); }

    // --- placers
    UnitPlacer* Placer(int slot) const;  // null while that card isn't over the field
    void ShowPlacerForCard(int slot, Vec2 cell);
    void HidePlacerForCard(int slot);
    void ShowTeammatePlacer(int slot, Vec2 cell);
    void HideTeammatePlacer(int slot);
    void ClearTeammatePlacers();
    void ClearField();  // removes everything that the window has put into the arena

    void SetSortingOrder(int order) override;

protected:
    void OnCreated() override;
    void OnUpdate() override;
    StatePtr GetOpeningState() override;

private:
    class DealingState;
    struct Retry {
        double time;  // match time of the next attempt
        Vec2 cell;
    };
    struct Slot {
        Ref<SceneObject> anchor;  // position of the card at rest
        Ref<UnitPlacer> placer;
        Ref<CardPlacer> teammatePlacer;
        Vec2 lastCell;
        std::optional<Retry> retry;
    };

    static bool IsInHand(int slot) { return slot >= 0 && slot < HandSize; }
    Slot& At(int slot) { return slots_.at(static_cast<std::size_t>(slot)); }
    Routine Deal();
    void ReadKeys();
    AttackOrderBeacon* TakeBeacon(const Prefab& kind);
    void ShowHeroTarget(const Prefab& kind, MatchEntity& target, MatchEntity* hero);
    void ShowAlert(std::string text, Vec2 screenPos);
    void ConsumeEnergyAt(int energy, Vec2 screenPos);

    // MatchWindowPlacing.cpp
    void ConnectPlacing();
    void SelectCard(int slot);
    void UnselectCard(int slot);
    Vec2 GetCardValidPosition(int slot);
    void OnCardDragPlayField(int slot);
    SpawnCardResult TrySpawn(int slot, Vec2 cell, bool isAutoRetry);
    void ShowPlay(int slot, Vec2 cell, const CardPlay& play, bool isAutoRetry);
    void RetryDuePlays();
    bool OnDropCard(InGameCard& card);
    void OnCardTapped(int slot);
    InGameCardDraggable* CardToDragFromField() const;
    void OnPressPlayableArea(PointerEvent& event);
    void OnClickPlayableArea(const PointerEvent& event);
    void OnMouseOverField(bool isOver);

    Prefab attackBeacon_, fleeBeacon_;
    Ref<AttackOrderBeacon> activeBeacon_;
    std::optional<SimplePool<UnitPlacer>> placersPool_;
    std::optional<SimplePool<CardPlacer>> cardPlacerPool_;
    std::optional<SimplePool<EnergyConsumer>> consumerPool_;
    std::array<Slot, HandSize> slots_;
    MatchManager::Hand cardsData_;
    float commandPoints_ = 0;
    int selectedCardSlot_ = -1;
    EControlScheme controlScheme_ = EControlScheme::dragAndDrop;
    EHeroControlScheme heroControlScheme_ = EHeroControlScheme::tap;
    bool energyFull_ = false, mouseOnPlayField_ = false;
    Subscriptions subscriptions_;
};
VIEW(MatchWindow);

}  // namespace Korrund
