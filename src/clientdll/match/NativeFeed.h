#pragma once

#include <bitset>

#include "Tovrenn.Contract/clientdll.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {

struct MatchPlayerData;
struct MatchResultData;
struct MatchSpectatorData;

// Reports a match to the front end, with one callback for each event. It must run inside AppTrigger. A match has no
// local player: he becomes `isHuman` here, and for team 1 the field is turned by half a turn, so that he plays from
// below.
class NativeFeed : public IOnlineMatchFeed {
public:
    NativeFeed(const OnlineMatch& match, std::optional<std::size_t> seat);  // `seat` is empty for a spectator

    bool IsTurned() const { return seat_ && TeamOf(*seat_) == 1; }
    // Converts a place or direction of the match to this phone's view, and back.
    Vec2 Turn(Vec2 place) const { return IsTurned() ? place * -1.0f : place; }
    // For the following ticks. It doesn't affect the match, which runs the same with or without him.
    void SetOnline(std::size_t seat, bool isOnline) { away_[seat] = !isOnline; }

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
    void HandChanged(const MatchPlayer&) override;
    void TeamMessage(const MatchPlayer& to, std::string_view text) override;
    void Aim(const MatchPlayer& to, int slot, WorldGrid::Cell cell) override;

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
    void ImpactArea(Vec2, float radius, const MatchSkillData&) override;
    void CardPlayed(const MatchPlayer&, EntityId card, Vec2, double time) override;

private:
    bool IsLocal(const MatchPlayer& player) const { return seat_ && match_.Sides()[*seat_].player.get() == &player; }
    DllMatchSkillData NativeSkill(const MatchSkillData& skill) const;

    const OnlineMatch& match_;
    const std::optional<std::size_t> seat_;
    std::bitset<4> away_;  // by seat
    double now_ = 0;
};

// The records that the front end reads. Their texts belong to the data that they are made from.
DllMatchPlayerData NativePlayer(const MatchPlayerData& player);
DllMatchEntityAttributes NativeAttributes(const MatchEntity& entity);
DllMatchResultData NativeResult(const MatchResultData& result);
DllCardData NativeCard(const DeckCard& card);

}  // namespace Korrund
