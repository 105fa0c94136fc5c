/*
 * Turns the data of one track step into what its widgets show. BattlepassRewardStep passes each
 * lane's reward to a BattlepassReward, which fills its RewardPreview, and then derives a visual
 * state from the same data. SetData does both, while UpdateStates refreshes the states alone when
 * the rewards are unchanged. TrackShortcut uses the same kind of preview for a step outside the
 * view.
 */
#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/DebugLogger.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using EState = BattlepassReward::EState;

// The entries follow the order of EState, because SetState uses the enum's value as the index:
// collectable is 4 and gives "collectable".
constexpr const char* stateNames[] = {"normal", "locked", "locked_cosmetic", "cosmetic", "collectable", "collected"};
constexpr float dimmedAlpha = 0.4f, raisedForTheFoot = 30;

// The order of the checks is the rule. A collected reward stays collected whatever else is set,
// and a paid reward without premium is locked even if its data says collectable. Cosmetic states
// occur only in the paid lane.
EState StateOf(const TrackReward& reward, bool isPaid, bool premiumUnlocked) {
    const bool isCosmetic = isPaid && reward.IsCosmetic();
    if (reward.collected) return EState::collected;
    if (isPaid && !premiumUnlocked) return isCosmetic ? EState::locked_cosmetic : EState::locked;
    if (reward.collectable) return EState::collectable;
    return isCosmetic ? EState::cosmetic : EState::normal;
}

}  // namespace

ELEMENT(RewardPreview);
ELEMENT(BattlepassReward);
ELEMENT(BattlepassRewardStep);
ELEMENT(TrackShortcut);

void RewardPreview::SetReward(const TrackReward& reward) {
    // A reward with a card frame shows only the frame until it is collected; the tile gets default
    // data meanwhile.
    const bool isVeiled = reward.frame && !reward.collected;
    cardFrame->Object().SetActive(isVeiled);
    cardFrame->SetSprite(reward.frame);
    tile->SetReward(isVeiled ? RewardTileData() : static_cast<const RewardTileData&>(reward));
}

void RewardPreview::SetDimmed(bool isDimmed) {
    Object().Get<CanvasGroup>()->alpha = isDimmed ? dimmedAlpha : 1;
}

void BattlepassReward::Created() {
    click_ = Object().Get<Button>()->onClick.Connect([this] {
        if (state_ != EState::collectable) preview->tile->CheckPlayEmote();
        onClick();
    });
}

void BattlepassReward::SetReward(const TrackReward& reward) {
    using enum ERewardType;
    const bool isUnsupported = reward.type == attribute || reward.type == visual;
    if (isUnsupported) LOG_ERROR("Unsupported reward type: " + std::string(EnumName(reward.type)));
    Object().SetActive(reward.type != none && !isUnsupported);
    if (reward.type == none || isUnsupported) return;
    preview->SetReward(reward);
    quantity->Object().SetActive(reward.type != chest && !reward.IsCosmetic());
    quantity->SetText(reward.type == card ? UIConfiguration::FormatQuantity(reward.quantity)
                                          : Format("{0:N0}", reward.quantity));
}

void BattlepassReward::SetState(EState state) {
    state_ = state;
    const bool isReady = state == EState::collectable;
    face->SetState(stateNames[static_cast<int>(state)]);
    content->Place().SetAnchoredPosition({0, isReady ? raisedForTheFoot : 0});
    preview->SetDimmed(state == EState::collected);
    preview->tile->SetReadyToCollect(isReady);
}

void BattlepassRewardStep::SetData(int index, const PassRewardStepData& data) {
    stepNumber->SetText(Format("{0:N0}", index + 1));
    for (const bool paid : {false, true}) Gift(paid).SetReward(data.Reward(paid));
    UpdateStates(data);
}

void BattlepassRewardStep::UpdateStates(const PassRewardStepData& data) {
    stepState->SetState(data.completed ? "completed" : "normal");
    for (const bool paid : {false, true}) Gift(paid).SetState(StateOf(data.Reward(paid), paid, data.premiumUnlocked));
}

void TrackShortcut::LeadTo(int step, const TrackReward* reward) {
    Object().SetActive(step >= 0);
    if (step < 0) return;
    look->SetState(reward ? "reward" : "tier");
    if (reward) preview->SetReward(*reward);
    // step_ starts at -1, so the first step writes its number too; a repeated call with the same
    // step skips the formatting.
    if (std::exchange(step_, step) != step) tierNumber->SetText(Format("{0:N0}", step + 1));
}

}  // namespace Korrund
