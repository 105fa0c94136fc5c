/*
 * Ties the MatchManager handlers that make up a match to fixed indexes, so that a call can be
 * written to a file and made again from it. The handlers in MatchReports.cpp pass their own
 * arguments to Record before they act on them. Replay gives Map() to the recorder before it loads
 * a file. The highest index in use is 34, so the next function takes 35; 1, 12 and 28 to 30 have
 * no function here and are not free places to fill.
 */
#pragma once

#include "Corvane.Recorder/RecordedMethods.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

// Declared ahead of the alias because the function itself is a template argument of it; the body
// is in Replay.cpp.
const PackingRules& ReplayRules();

// The functions whose calls a replay consists of. Files on players' phones depend on these indexes, on the handlers'
// parameters and on the field lists of their records: add at the end, and change nothing.
using MatchRecording = RecordedMethods<
    ReplayRules, RecordFunctionIndex<0, MatchManager::OnMatchShowInstance>,
    RecordFunctionIndex<2, MatchManager::RecordPlaceCard>, RecordFunctionIndex<3, MatchManager::RecordStopPlacingCard>,
    RecordFunctionIndex<4, MatchManager::OnHeroAttack>, RecordFunctionIndex<5, MatchManager::OnHeroMoveTarget>,
    RecordFunctionIndex<6, MatchManager::OnHeroMove>, RecordFunctionIndex<7, MatchManager::OnMatchCallback>,
    RecordFunctionIndex<8, MatchManager::SetCardsData>, RecordFunctionIndex<9, MatchManager::OnMatchLogicTick>,
    RecordFunctionIndex<10, MatchManager::OnMatchAddPlayer>, RecordFunctionIndex<11, MatchManager::OnMatchRemPlayer>,
    RecordFunctionIndex<13, MatchManager::OnMatchShowDeployment>,
    RecordFunctionIndex<14, MatchManager::OnMatchHideDeployment>,
    RecordFunctionIndex<15, MatchManager::OnMatchShowEntity>,
    RecordFunctionIndex<16, MatchManager::OnMatchSignificantTransformEntity>,
    RecordFunctionIndex<17, MatchManager::OnMatchHideEntity>, RecordFunctionIndex<18, MatchManager::OnMatchDeathEntity>,
    RecordFunctionIndex<19, MatchManager::OnMatchTargetEntity>,
    RecordFunctionIndex<20, MatchManager::OnMatchUseSkillEntity>,
    RecordFunctionIndex<21, MatchManager::OnMatchEndSkillEntity>,
    RecordFunctionIndex<22, MatchManager::OnMatchResultSkillEntity>,
    RecordFunctionIndex<23, MatchManager::OnMatchChainSkillEntity>,
    RecordFunctionIndex<24, MatchManager::OnMatchImpactAreaSkill>,
    RecordFunctionIndex<25, MatchManager::OnMatchAttrUpdateEntity>,
    RecordFunctionIndex<26, MatchManager::OnMatchReciveChatMsg>, RecordFunctionIndex<27, MatchManager::SetMatchResult>,
    RecordFunctionIndex<31, MatchManager::OnMatchHideInstance>,
    RecordFunctionIndex<32, MatchManager::OnMatchAddSpectator>,
    RecordFunctionIndex<33, MatchManager::OnMatchRemSpectator>, RecordFunctionIndex<34, MatchManager::OnTeamMessage>>;

}  // namespace Korrund
