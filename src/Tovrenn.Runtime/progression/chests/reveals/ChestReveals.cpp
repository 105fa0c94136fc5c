/*
 * Opens single chests and keeps the copy of the player's collection that decides which cards are
 * new. The contents come from a request or from a bundle that was already granted, and both ways
 * end in dealing the items to the view. The copy has to show the collection before the reward, and
 * cards are counted in only after they were compared with it. Chests of one bundle share the copy.
 * Without a collection, the presenters dispose of themselves during setup.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/ChestReveals.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ItemViews.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupRewardNewCard.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

namespace Korrund {

namespace {

constexpr float chestMusicFade = 0.5f;  // seconds of fading

// A card of the first level has never lost copies. If it had none before the reward, it is new.
void TakeOff(MetaCardsData& cards, const RewardItem& item) {
    const auto owned = std::ranges::find(cards.cards, item.id, &MetaCard::staticId);
    if (owned == cards.cards.end()) return;
    // The amount is unsigned, so taking off more than is there would wrap around. Owning 5 and
    // taking off 3 leaves 2, taking off 8 leaves 0.
    owned->amount -= std::min(owned->amount, static_cast<std::uint32_t>(item.amount));
    if (owned->amount == 0 && owned->level == 0) cards.cards.erase(owned);
}

class NewCardPresenter : public BlurPresenter<PopupRewardNewCard> {
public:
    NewCardPresenter(const ScreenContext& context, Vec2 sourcePos, EntityId cardId)
        : BlurPresenter(context), sourcePos_(sourcePos), cardId_(cardId) {}

private:
    void OnViewOpened() override { view->Begin(cardId_, sourcePos_); }

    const Vec2 sourcePos_;
    const EntityId cardId_;
};

class FortuneChestOpenPresenter : public BlurPresenter<PopupFortuneChestOpen> {
public:
    FortuneChestOpenPresenter(const ScreenContext& context, RewardChest chest, Vec2 source, SharedCards known)
        : BlurPresenter(context), chest_(std::move(chest)), source_(source), known_(std::move(known)) {}

private:
    void Setup() override {
        // OnViewOpened dereferences the cards, so it must not be reached without them.
        if (!known_->cards) Dispose();
    }
    void OnViewOpened() override {
        music_.emplace(Context().Music());
        view->Begin(GetRewardAssetId(chest_.id), source_);
        view->SetRewardItems(UIRewardItem::FromMetaRewards(chest_.items, &*known_->cards));
        // Unlike a normal chest, all cards are counted at once, but only after the view's items
        // were built from the old collection.
        for (const RewardItem& item : chest_.items) CountIn(*known_, item);
    }
    void OnViewClosed() override { music_.reset(); }

    const RewardChest chest_;
    const Vec2 source_;
    const SharedCards known_;
    std::optional<ChestMusic> music_;
};

}  // namespace

// Items that aren't cards are ignored. A card with 4 copies and a reward of 3 ends at 7, and an
// unknown card is added with 3.
void CountIn(KnownCards& known, const RewardItem& item) {
    if (!IsCard(item.id)) return;
    const auto owned = std::ranges::find(known.cards->cards, item.id, &MetaCard::staticId);
    if (owned == known.cards->cards.end())
        known.cards->AddCard(item.id, static_cast<int>(item.amount));
    else
        owned->amount += item.amount;
}

KnownCards KnownCards::Before(const ScreenContext& context) {
    // Copies the cards, so later changes to the player's data don't reach the reveal.
    const MetaCardsData* cards = context.Session().cardManager()->GetCardsData();
    return {cards ? std::optional(*cards) : std::nullopt};
}

// For a reward that the player's data already contains: takes it off again to get the collection
// from before. With 10 copies now, 2 loose ones and 3 in a chest, 5 remain.
KnownCards KnownCards::After(const ScreenContext& context, const RewardResult& reward) {
    KnownCards known = Before(context);
    if (!known.cards) return known;
    for (const RewardItem& item : reward.items) TakeOff(*known.cards, item);
    for (const RewardChest& chest : reward.chests)
        for (const RewardItem& item : chest.items) TakeOff(*known.cards, item);
    return known;
}

ChestMusic::ChestMusic(Ref<MusicManager> manager) : manager_(std::move(manager)) {
    // The callback writes to this object, which is why the class can't be copied.
    loading_ = ContentInstancier::GetObject<MusicObject>(std::string(ContentFolders::music) + "chestjingle",
                                                         [this](const MusicObjectPtr& music) {
                                                             if (!manager_ || !music) return;
                                                             manager_->PlayMusicLoop(music, true);
                                                             manager_->ApplySnapshot("ChestOpen", chestMusicFade);
                                                             // Remembers that the music really started. If
                                                             // loading fails or isn't finished, the destructor
                                                             // has nothing to stop and leaves the snapshot alone.
                                                             activeTrack_ = music->track;
                                                         });
    loading_->Run();
}

ChestMusic::~ChestMusic() {
    if (!manager_ || !activeTrack_) return;
    manager_->ApplySnapshot("Default", chestMusicFade);
    manager_->StopTrack(*activeTrack_, true);
}

// --- single chest

ChestOpenPresenter::ChestOpenPresenter(const ScreenContext& context, std::string chestAssetId, SharedCards known)
    : BlurPresenter(context), chestAssetId_(std::move(chestAssetId)), known_(std::move(known)) {
    // Requests the view for new cards ahead, since any flip may need it.
    AddDependantOperation(Views().RequestView(ViewClass::Of<PopupRewardNewCard>(), {}));
}

ChestOpenPresenter::ChestOpenPresenter(const ScreenContext& context, std::string chestAssetId, RewardRequest request)
    : ChestOpenPresenter(context, std::move(chestAssetId), std::make_shared<KnownCards>(KnownCards::Before(context))) {
    request_ = std::move(request);
}

ChestOpenPresenter::ChestOpenPresenter(const ScreenContext& context, RewardChest chest, SharedCards known)
    : ChestOpenPresenter(context, GetRewardAssetId(chest.id), std::move(known)) {
    granted_ = std::move(chest);
}

void ChestOpenPresenter::Setup() {
    if (!known_->cards) Dispose();
}

void ChestOpenPresenter::OnViewOpened() {
    music_.emplace(Context().Music());
    // Connected before anything is dealt, so no flip is missed.
    untilClosed += view->onCardFlip.Connect([this](EntityId cardId) { OnFlipCard(cardId); });
    view->Begin(chestAssetId_);
    // The contents of a granted chest are there already, and `request_` is empty in that case.
    if (granted_) return Deal(granted_->items);
    request_(WhileAlive([this](const std::optional<RewardResult>& result) { OnReward(result); }));
}

void ChestOpenPresenter::OnReward(const std::optional<RewardResult>& result) {
    if (!IsPresenting()) return;
    if (!result) return Stop();
    // If the result has chests, only the contents of the first are dealt. Loose items are used
    // when there are none.
    Deal(result->chests.empty() ? result->items : result->chests.front().items);
}

void ChestOpenPresenter::Deal(const std::vector<RewardItem>& items) {
    view->SetRewardItems(UIRewardItem::FromMetaRewards(items, &*known_->cards));
}

void ChestOpenPresenter::OnFlipCard(EntityId cardId) {
    // The view pauses while the new card is shown and goes on when that popup closes.
    if (IsCard(cardId) && !known_->cards->FindCardByID(cardId)) {
        view->paused = true;
        newCard_.Show(std::make_shared<NewCardPresenter>(Context(), view->GetWidgetScreenPos(cardId), cardId),
                      [this] { view->paused = false; });
    }
    // With a request, `known_` belongs to this chest alone and nothing is counted. For a bundle,
    // the card is added after the test above. Added before, it would always be found and never
    // announced.
    if (!granted_) return;
    for (const RewardItem& item : granted_->items)
        if (item.id == cardId) CountIn(*known_, item);
}

void ShowChestGrant(PopupSlot& slot, const ScreenContext& context, std::string chestAssetId, RewardRequest request,
                    std::function<void()> closed) {
    slot.Show(std::make_shared<ChestOpenPresenter>(context, std::move(chestAssetId), std::move(request)),
              std::move(closed));
}

void ShowChestOfBundle(PopupSlot& slot, const ScreenContext& context, RewardChest chest, SharedCards known,
                       std::function<void()> closed) {
    slot.Show(std::make_shared<ChestOpenPresenter>(context, std::move(chest), std::move(known)), std::move(closed));
}

void ShowFortuneChestOfBundle(PopupSlot& slot, const ScreenContext& context, RewardChest chest, Vec2 source,
                              SharedCards known, std::function<void()> closed) {
    slot.Show(std::make_shared<FortuneChestOpenPresenter>(context, std::move(chest), source, std::move(known)),
              std::move(closed));
}

}  // namespace Korrund
