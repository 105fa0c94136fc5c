/*
 * Animates one card of a chest from its flight out to the turned face. SetReward prepares the
 * widget and hides it, Fly shows it and moves it into place, and a tap turns it. The side it is on
 * decides what a tap does: the first one flips the card, and later ones only speed up the turn.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/ChestCardWidget.h"

#include <cmath>
#include <numbers>

#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

constexpr float cardFlightSeconds = 0.4f, cardTurnSeconds = 0.32f;

}  // namespace

void ChestCardWidget::Created() {
    click_ = flipBtn->onClick.Connect([this] { IsFaceDown() ? Flip() : SpeedUp(); });
}

void ChestCardWidget::SetReward(const UIRewardItem& item) {
    // The widget can be reused, and a routine of the former card would go on changing its scale
    // and face.
    Routines::StopAll(*this);
    item_ = item;
    side_ = Side::Down;
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(item.id);
    ShowCardFace(item, *face, *sign);
    ShowAmount(item, *cardAmount, *collector);
    collector->Object().SetActive(false);
    glow->SetColor(RevealColor(item.id));
    // Items that aren't cards never glow.
    glow->Object().SetActive(card && GetRarity(*card) >= RarityMode::Epic);
    turning->Place().SetLocalScale({1, 1, 1});
    ShowFace(false);
    flyTx->SetActive(false);
}

void ChestCardWidget::ShowFace(bool shown) {
    face->Object().SetActive(shown);
    back->SetActive(!shown);
}

void ChestCardWidget::Fly(Vec2 screenSource) {
    flyTx->SetActive(true);
    Object().Get<AudioController>()->PlaySoundEvent("card-deal");
    StartRoutine(Flying(screenSource));
}

Routine ChestCardWidget::Flying(Vec2 screenSource) {
    for (float time = 0;; time += Clock::DeltaTime()) {
        // Eases out with a cube: after 0.2 of 0.4 seconds, `left` is 0.5³ = 0.125 and the scale
        // 0.9. The clamp makes it exactly 0 at the end, which the loop's exit needs.
        const float left = std::pow(std::max(0.0f, 1 - time / cardFlightSeconds), 3.0f), scale = 1 - 0.8f * left;
        ShiftTowards(*flyTx, screenSource, left);
        flyTx->Place().SetLocalScale({scale, scale, 1});
        if (left == 0) break;
        co_await NextFrame();
    }
}

void ChestCardWidget::Flip() {
    if (!IsFaceDown()) return;
    side_ = Side::Turning;
    speed_ = 1;
    Object().Get<AudioController>()->PlaySoundEvent(RevealSound(item_.id));
    StartRoutine(Turning());
    // Sent after `side_` has changed, so listeners no longer see the card as face down.
    onFlip();
}

void ChestCardWidget::SpeedUp() {
    speed_ = 10;
}

Routine ChestCardWidget::Turning() {
    for (float turned = 0; turned < 1;) {
        co_await NextFrame();
        // Reads `speed_` in every frame, so a tap during the turn works at once. A full turn takes
        // 0.32 seconds, or 0.032 at speed 10.
        turned = std::min(1.0f, turned + Clock::DeltaTime() * speed_ / cardTurnSeconds);
        const float angle = turned * std::numbers::pi_v<float>, swell = 1 + 0.08f * std::sin(angle);
        // The width follows the cosine and is zero at half the turn, where the faces are swapped
        // unseen. The card is then 1.08 times its height.
        turning->Place().SetLocalScale({std::abs(std::cos(angle)) * swell, swell, 1});
        ShowFace(turned >= 0.5f);
    }
    glow->Object().SetActive(false);
    side_ = Side::Up;
    if (!IsCard(item_.id)) co_return;
    collector->Object().SetActive(true);
    collector->Collect(item_.amount);
}

ELEMENT(ChestCardWidget).With<AudioController>();

}  // namespace Korrund
