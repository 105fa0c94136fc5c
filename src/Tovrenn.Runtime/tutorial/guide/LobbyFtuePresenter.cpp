#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/tutorial/guide/DeckSteps.h"
#include "Tovrenn.Runtime/tutorial/guide/DialogSteps.h"
#include "Tovrenn.Runtime/tutorial/guide/HomeSteps.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtueReasonState.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueDialogs.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

LobbyFtuePresenter::LobbyFtuePresenter(const ScreenContext& context, std::uint32_t step)
    : ObserverPresenter(context), ftueStep(step) {
    shouldStack = false;
    AddDependantOperation(Views().RequestView(ViewClass::Of<FtueDialogs>(), ""));
}

LobbyFtuePresenter::~LobbyFtuePresenter() = default;

void LobbyFtuePresenter::Setup() {
    Observe("/game/player*", &LobbyFtuePresenter::DirtyReasonState);
}

void LobbyFtuePresenter::DirtyReasonState() {
    if (ftueStateMachine_) ftueStateMachine_->GetState<LobbyFtueReasonState>().MarkDirty();
}

void LobbyFtuePresenter::OnViewOpened() {
    using namespace Guide;
    using std::make_shared;
    using Machine = ObjectStateMachine<LobbyFtuePresenter>;
    const std::vector<std::shared_ptr<Machine::State>> steps{make_shared<LobbyDefeat>(),
                                                             make_shared<LobbyIntro>(),
                                                             make_shared<LobbySecondIntro>(),
                                                             make_shared<GoToBattle>(),
                                                             make_shared<OpenChest>(OpenChestAchievement()),
                                                             make_shared<UpgradeCard>(),
                                                             make_shared<EquipCard>(),
                                                             make_shared<BuyHero>(),
                                                             make_shared<Guide::BattlepassReward>(),
                                                             make_shared<BattlepassMission>(),
                                                             make_shared<HeroMastery>(),
                                                             make_shared<FtueComplete>()};
    ftueStateMachine_ = std::make_unique<Machine>(*this, steps, false, make_shared<LobbyFtueReasonState>());
    StartRoutine(Lead());
}

Routine LobbyFtuePresenter::Lead() {
    while (IsPresenting() && ftueStateMachine_ && lobbyWindow_) {
        if (isAllowToUpdate) ftueStateMachine_->Update(Clock::DeltaTime());
        co_await NextFrame();
    }
}

void LobbyFtuePresenter::OnViewClosed() {
    if (const auto machine = std::move(ftueStateMachine_)) machine->CurrentState()->End();
}

// When a scene is unloaded, its view doesn't send a closing event.
void LobbyFtuePresenter::OnDisposing() {
    OnViewClosed();
    ObserverPresenter::OnDisposing();
}

// --- the player's progress

bool LobbyFtuePresenter::IsCompleted(const std::string& achievement) const {
    return Session().questManager()->IsAchievementCompleted(achievement);
}

int LobbyFtuePresenter::GetSlotToOpen() const {
    int candidate = -1;
    for (int slot = 0; const MetaReward& chest : Session().rewardManager()->GetRewards().ChestSlots()) {
        if (chest.IsReady()) return slot;
        if (!chest.IsEmpty() && (!chest.isLocked || candidate < 0)) candidate = slot;
        slot++;
    }
    return candidate;
}

EntityId LobbyFtuePresenter::GetCardToUpgrade() const {
    if (const MetaCardsData* owned = Session().cardManager()->GetCardsData())
        for (const MetaCard& card : owned->cards)
            if (HasCopiesForUpgrade(card)) return card.staticId;
    return NoEntity;
}

EntityId LobbyFtuePresenter::GetCardToEquip() const {
    ICardManager& cards = *Session().cardManager();
    const MetaCardsData* owned = cards.GetCardsData();
    const MetaDecksData* decks = cards.GetDeckData();
    if (owned && decks)
        for (const MetaCard& card : owned->cards)
            if (!IsHero(card) && std::ranges::count(decks->Active().slots, card.slot) == 0) return card.staticId;
    return NoEntity;
}

EntityId LobbyFtuePresenter::GetHeroCardToBuy() const {
    const MetaCardsData* owned = Session().cardManager()->GetCardsData();
    if (!owned) return NoEntity;
    for (const EntityId id : StaticDataManager::Cards()) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        if (card && GetRarity(*card) == RarityMode::Legendary && !owned->FindCardByID(id) && GetShopEntryForCard(id))
            return id;
    }
    return NoEntity;
}

EntityId LobbyFtuePresenter::GetAddedHero() const {
    const auto& first = StaticDataManager::GetInitialTransaction()->InitalCards;
    ICardManager& cards = *Session().cardManager();
    EntityId added = NoEntity;
    if (const MetaCardsData* owned = cards.GetCardsData())
        for (const MetaCard& card : owned->cards)
            if (IsHero(card) && !std::ranges::count(first, card.staticId, &CardObj::Card) &&
                (!IsSet(added) || cards.IsCardInActiveDeck(card.staticId)))
                added = card.staticId;
    return added;
}

const GShopEntry* LobbyFtuePresenter::GetShopEntryForCard(EntityId cardId) const {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!player) return nullptr;
    for (const EntityId id : Session().shopManager()->GetShopEntriesForLeague(player->leagueId, "", true))
        if (const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id); entry && entry->item == cardId)
            return entry;
    return nullptr;
}

}  // namespace Korrund
