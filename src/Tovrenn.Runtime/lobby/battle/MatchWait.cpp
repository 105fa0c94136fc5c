/*
 * Fills the waiting screen with a picture and texts, and offers a bot once the waiting time is
 * over. Begin picks the content and the time, Update makes the offer, and End drops both. The
 * picture arrives later, through a callback.
 */
#include "Tovrenn.Runtime/lobby/battle/MatchWait.h"

#include "Engine/Engine.h"
#include "Engine/Random.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

ELEMENT(MatchWait);

void MatchWait::Begin(bool isSpectating, float durationBeforeAI) {
    // A repeated Begin keeps the card and the time of the running search.
    if (Object().IsActiveSelf()) return;
    aiOffer->SetActive(false);
    Object().SetActive(true);
    isSpectating ? LoadSpectate() : LoadRandomCard();
    // Begun at 100 with 15 seconds, the offer comes in the first Update after 115.
    if (!isSpectating && durationBeforeAI >= 0) offerTime_ = Clock::RealTime() + durationBeforeAI;
}

void MatchWait::End() {
    // Begin sets no time for spectators, so one left over would offer them a bot.
    offerTime_.reset();
    AbortCardLoading();
    Object().SetActive(false);
}

void MatchWait::Update() {
    if (!offerTime_ || Clock::RealTime() <= *offerTime_) return;
    offerTime_.reset();
    aiOffer->SetActive(true);
}

void MatchWait::LoadRandomCard() {
    matchmakingHint->SetId("gui", "lobby_hintmatching");
    const auto cards = StaticDataManager::Cards();
    const auto drawn = static_cast<std::size_t>(Random::Range(0, static_cast<int>(cards.size())));
    const GItem* card = cards.empty() ? nullptr : StaticDataManager::GetEntityComponent<GItem>(cards[drawn]);
    const bool hasPicture = card && !card->assetId.empty();
    cardName->Object().SetActive(hasPicture);
    cardDescription->Object().SetActive(hasPicture);
    // Without a card or a picture id, the hint is the only text that stays.
    if (!hasPicture) return;
    cardName->SetId("item", card->assetId + "_name");
    cardDescription->SetId("item", card->assetId + "_desc");
    LoadPicture(card->assetId);
}

void MatchWait::LoadSpectate() {
    matchmakingHint->SetId("gui", "lobby_hintmatching_spectate");
    cardName->Object().SetActive(false);
    cardDescription->Object().SetActive(true);
    cardDescription->SetId("gui", "lobby_spectate_info");
    LoadPicture("spectate");
}

void MatchWait::LoadPicture(const std::string& assetId) {
    cardImageOperation_ = ContentInstancier::GetCardImage(assetId, [parent = imageParent](SceneObject* picture) {
        if (!picture) return;
        // When the wait has ended meanwhile, the picture has no place to go, so it is destroyed
        // here.
        if (!parent || !parent->IsActive()) return picture->Destroy();
        picture->SetParent(parent.Get());
        picture->Place().SetLocalScale({1, 1, 1});
        picture->Place().Fill();
    });
    cardImageOperation_->Run();
}

void MatchWait::AbortCardLoading() {
    cardImageOperation_ = nullptr;
    for (std::size_t i = 0; i < imageParent->ChildCount(); i++) imageParent->Child(i).Destroy();
}

}  // namespace Korrund
