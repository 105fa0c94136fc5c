#pragma once

#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Corvane.Runtime/ui/pointer/Forwarding.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/collection/TileMotions.h"
#include "Tovrenn.Runtime/collection/deck/CardEdit.h"
#include "Tovrenn.Runtime/collection/deck/DeckCollection.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// Card: browsing. Editing: a card is waiting for its place in the deck. Validating: two cards are changing places.
ENUM(DeckPageState, Card, Editing, Validating)

// The lobby's page of cards: the hero and the eight cards of the active deck, and all other cards below them.
class BattleDeck : public BasePage {
public:
    using Records = std::shared_ptr<const CardRecords>;

    Ref<SmoothScroll> scroll;
    Ref<EventCatcher> backgroundCatcher;  // the scrolled content; its animator plays the DeckPageState
    Ref<SceneObject> deckSelector;        // contains a toggle for each deck
    Ref<DeckCollection> deckCollectionWidget;
    Ref<CardCollection> cardCollectionWidget;
    Ref<CardEdit> cardEdit;
    Ref<SelectedCardWidget> selectCardWidget;
    Ref<Label> averageEnergyCost, collectionSize, filterName;
    Ref<Image> filterPicture;
    Ref<Button> sortingTypeBtn, heroBtn, trainingBtn, shareBtn, emotesBtn, towersBtn;
    Ref<HeroPortraitWidget> heroPortrait;
    Ref<NotificationBadge> newHeroCount;
    std::vector<Ref<DeckComparer>> comparers;
    PARTS(scroll, backgroundCatcher, deckSelector, deckCollectionWidget, cardCollectionWidget, cardEdit,
          selectCardWidget, averageEnergyCost, collectionSize, filterName, filterPicture, sortingTypeBtn, heroBtn,
          trainingBtn, shareBtn, emotesBtn, towersBtn, heroPortrait, newHeroCount, comparers)
    SoundEventPtr cardSelectedSound, swapSound;

    // --- actions of the player
    Signal<> onSelectHero, onHeroInfo, onTraining, onEmotes, onTowers;
    Signal<Vec2> onShareDeck;  // the position of the share button on the screen
    Signal<EntityId> onCardSelected, onInfoCard, onUpgradeCard, onPurchaseCard;
    Signal<int> onActiveDeck;
    // Gets the slots of the two cards. Before it returns true, it must have exchanged them in the lists.
    std::function<bool(std::uint32_t deckCard, std::uint32_t collectionCard)> onEquipCard;

    // --- changes of the page
    Signal<> onUpdate;            // sent at the end of each frame
    Signal<EntityId> onCardEdit;  // the action bar was opened for that card
    Signal<> onDeckLayoutChanged;
    Signal<>& onScrollCompleted() { return scroll->onScrollCompleted; }

    void SetActiveDeck(Records cards);
    void SetCardCollection(Records cards);
    void SetActiveDeckIndex(int number);  // without a toggle for that number, onActiveDeck gets the nearest one

    DeckPageState ActiveState() const { return state_; }
    const DeckComparer* CurrentComparer() const;
    void RefreshSorting();
    void RefreshCard(EntityId id);
    void EquipCard(EntityId id);  // starts Editing with a card of the collection
    CardWidget* GetWidgetById(EntityId id) const;
    bool ScrollOnCard(EntityId id);
    void ScrollToDeck() { scroll->CenterScrollOnTransform(deckCollectionWidget->Object()); }
    void ScrollToTop() { scroll->ScrollToTop(); }
    void TriggerLayoutChanged() { triggerLayoutChanged_ = true; }

    bool HasOwnGround() const override { return true; }
    void OnEnterScreen() override;
    void Started() { ShowSortingRule(); }
    void LateUpdate();

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    void ConnectButtons();
    void ConnectActionBar();
    void ShowAverageEnergy();
    void OnCardsChanged();
    void ShowSortingRule();
    Routine RestoreCulling();
    void RefreshCulling();
    void ResizeContent();
    ListedCard* FindTile(EntityId id) const;
    ScrollRectCuller& Culler() const { return *scroll->Object().Get<ScrollRectCuller>(); }

    // BattleDeckEditing.cpp
    void OnCardTapped(ListedCard& tile);
    void Select(const ListedCard& tile);
    void SelectAgain();
    void ClearSelection();
    void Cancel();
    void RequestSwap(ListedCard& deckTile);
    Routine Swap(Ref<ListedCard> deckTile, Ref<ListedCard> collectionTile);
    void ChangeState(DeckPageState state);
    void Play(const SoundEventPtr& sound);

    Records activeDeck_, cardCollection_;
    std::vector<Toggle*> activeDeckToggles_;
    Subscriptions wiring_;
    RoutineHandle cullingRestore_;
    DeckPageState state_ = DeckPageState::Card;
    EntityId selectedCardId_ = NoEntity, editingCardId_ = NoEntity;  // ids, because a rebuild assigns new tiles
    std::size_t comparerIndex_ = 0;
    bool deckCallbackEnabled_ = true, doPlayDrop_ = false;
    bool checkCenter_ = false, checkOnNextFrame_ = false;  // the action bar gets its height only one frame later
    bool triggerLayoutChanged_ = false, triggerLayoutUpdate_ = false;
};
VIEW(BattleDeck).Value("cardSelectedSound", &BattleDeck::cardSelectedSound).Value("swapSound", &BattleDeck::swapSound);

}  // namespace Korrund
