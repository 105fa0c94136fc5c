#pragma once

#include "Tovrenn.Contract/clientdll.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {

struct MatchPlayerData;
struct MatchResultData;
struct MatchSpectatorData;
struct MatchTitanAttributes;

// Tells the front end of a match: each report is one callback. It must run inside AppTrigger.
class NativeFeed : public IOnlineMatchFeed {
public:
    void ShowInstance(const MatchGame&) override;
    void HideInstance(const MatchGame&);
    void Tick(const MatchGame&) override;
    void Notice(std::string_view type, std::string_view param) override;
    void AddPlayer(const MatchPlayer&) override;
    void RemPlayer(const MatchPlayer&) override;
    void AddSpectator(std::uint64_t id, const MatchSpectatorData& spectator);
    void RemSpectator(std::uint64_t id);
    void PlayerOrders(const MatchPlayer&);
    void Message(const MatchPlayer& from, std::string_view text) override;

    void ShowDeployment(const MatchDeployment&) override;
    void HideDeployment(const MatchDeployment&) override;
    void ShowEntity(const MatchEntity&) override;
    void HideEntity(const MatchEntity&) override;
    void DeathEntity(const MatchEntity&, double time) override;
    void TransformEntity(const MatchEntity&) override;
    void TargetEntity(const MatchEntity&, int slot, double time) override;
    void UpdateAttributes(const MatchEntity&) override;
    void UpdateTitanAttributes(const MatchEntity&) override;
    void UseSkill(const MatchEntity&, int slot, const MatchSkillData&) override;
    void EndSkill(const MatchEntity&, int slot, const MatchSkillEndData&) override;
    void ChainSkill(const MatchEntity&, int slot, const MatchSkillData&) override;
    void ResultSkill(const MatchEntity&, int slot, const MatchSkillData& skill) override;
    void ImpactArea(Corvane::Vec2, float radius, const MatchSkillData&) override;
    void CardPlayed(const MatchPlayer&, EntityId card, Corvane::Vec2, double time) override;

private:
    double now_ = 0;
};

// Records as the front end reads them. Their texts stay those of what they are made from.
DllMatchPlayerData NativePlayer(const MatchPlayerData& player);
DllMatchEntityAttributes NativeAttributes(const MatchEntity& entity);
DllMatchTitanAttributes NativeTitanAttributes(const MatchTitanAttributes& titan);
DllMatchResultData NativeResult(const MatchResultData& result);
DllCardData NativeCard(const DeckCard& card);

}  // namespace Korrund
