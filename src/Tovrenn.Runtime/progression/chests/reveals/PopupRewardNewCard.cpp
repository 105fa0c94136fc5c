/*
 * Begin fills in the card, its light and its name, then starts Course, which brings the card from
 * `sourcePos` to the middle, waits for a tap, takes it back and closes the view. ShowCardAt
 * derives position and sizes from one number, so both directions follow the same path.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/PopupRewardNewCard.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardItemWidget.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"

namespace Korrund {

void PopupRewardNewCard::Begin(EntityId cardId, Vec2 sourcePos) {
    card->SetSprite(CardRenderer::GetCard(cardId));
    light->SetColor(RevealColor(cardId));
    ShowItemName(*cardName, cardId);
    Play(Course(sourcePos));
}

Routine PopupRewardNewCard::Course(Vec2 sourcePos) {
    constexpr float comeSeconds = 0.7f, leaveSeconds = 0.2f;
    words->SetActive(false);
    // Play has switched input off, but WasTapped needs it during the flight.
    SetTakesInput(true);
    for (float way = 0, speed = 1; way < 1; way += speed * Clock::DeltaTime() / comeSeconds) {
        ShowCardAt(way, sourcePos);
        co_await NextFrame();
        // A tap shortens the whole flight from 0.7 s to 0.07 s, and doesn't count for the Tap
        // below.
        if (WasTapped()) speed = 10;
    }
    // The loop ends before it shows 1, so the final place is set here.
    ShowCardAt(1, sourcePos);
    words->SetActive(true);
    co_await Tap();

    SetTakesInput(false);
    words->SetActive(false);
    for (float way = 1; way > 0; way -= Clock::DeltaTime() / leaveSeconds) {
        ShowCardAt(way, sourcePos);
        co_await NextFrame();
    }
    Close();
}

void PopupRewardNewCard::ShowCardAt(float way, Vec2 sourcePos) {
    // Halfway, `left` is 0.25 and the scale 0.875; at the source the card has half its size.
    const float left = (1 - way) * (1 - way), scale = 1 - left / 2;
    ShiftTowards(card->Object(), sourcePos, left);
    card->Object().Place().SetLocalScale({scale, scale, 1});
    light->Object().Place().SetLocalScale({way, way, 1});
}

VIEW(PopupRewardNewCard);
FAKE_PRESENTER(PopupRewardNewCard, [](PopupRewardNewCard& view) { view.Begin(SampleRewardItems().back().id, {}); })

}  // namespace Korrund
