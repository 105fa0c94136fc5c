#pragma once

#include "Corvane.Recorder/RecordedMethods.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

const Corvane::PackingRules& ReplayRules();

// The functions whose calls a replay consists of. Files on players' phones depend on these indexes, on the handlers'
// parameters and on the field lists of their records: add at the end, and change nothing.
using MatchRecording =
    Corvane::RecordedMethods<ReplayRules, Corvane::RecordFunctionIndex<0, MatchManager::OnMatchShowInstance>,
                             Corvane::RecordFunctionIndex<2, MatchManager::RecordPlaceCard>,
                             Corvane::RecordFunctionIndex<3, MatchManager::RecordStopPlacingCard>,
                             Corvane::RecordFunctionIndex<4, MatchManager::OnHeroAttack>,
                             Corvane::RecordFunctionIndex<5, MatchManager::OnHeroMoveTarget>,
                             Corvane::RecordFunctionIndex<6, MatchManager::OnHeroMove>,
                             Corvane::RecordFunctionIndex<7, MatchManager::OnMatchCallback>,
                             Corvane::RecordFunctionIndex<8, MatchManager::SetCardsData>,
                             Corvane::RecordFunctionIndex<9, MatchManager::OnMatchLogicTick>,
                             Corvane::RecordFunctionIndex<10, MatchManager::OnMatchAddPlayer>,
                             Corvane::RecordFunctionIndex<11, MatchManager::OnMatchRemPlayer>,
                             Corvane::RecordFunctionIndex<13, MatchManager::OnMatchShowDeployment>,
                             Corvane::RecordFunctionIndex<14, MatchManager::OnMatchHideDeployment>,
                             Corvane::RecordFunctionIndex<15, MatchManager::OnMatchShowEntity>,
                             Corvane::RecordFunctionIndex<16, MatchManager::OnMatchSignificantTransformEntity>,
                             Corvane::RecordFunctionIndex<17, MatchManager::OnMatchHideEntity>,
                             Corvane::RecordFunctionIndex<18, MatchManager::OnMatchDeathEntity>,
                             Corvane::RecordFunctionIndex<19, MatchManager::OnMatchTargetEntity>,
                             Corvane::RecordFunctionIndex<20, MatchManager::OnMatchUseSkillEntity>,
                             Corvane::RecordFunctionIndex<21, MatchManager::OnMatchEndSkillEntity>,
                             Corvane::RecordFunctionIndex<22, MatchManager::OnMatchResultSkillEntity>,
                             Corvane::RecordFunctionIndex<23, MatchManager::OnMatchChainSkillEntity>,
                             Corvane::RecordFunctionIndex<24, MatchManager::OnMatchImpactAreaSkill>,
                             Corvane::RecordFunctionIndex<25, MatchManager::OnMatchAttrUpdateEntity>,
                             Corvane::RecordFunctionIndex<26, MatchManager::OnMatchReciveChatMsg>,
                             Corvane::RecordFunctionIndex<27, MatchManager::SetMatchResult>,
                             Corvane::RecordFunctionIndex<31, MatchManager::OnMatchHideInstance>,
                             Corvane::RecordFunctionIndex<32, MatchManager::OnMatchAddSpectator>,
                             Corvane::RecordFunctionIndex<33, MatchManager::OnMatchRemSpectator>,
                             Corvane::RecordFunctionIndex<34, MatchManager::OnTeamMessage>>;

}  // namespace Korrund
