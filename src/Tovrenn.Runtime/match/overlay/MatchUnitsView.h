#pragma once

#include <optional>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/match/overlay/DamageResults.h"
#include "Tovrenn.Runtime/match/overlay/UnitInfoMerger.h"

namespace Korrund {

class AreaMarks;

// All that floats above the field: a widget for each entity, numbers for damage, and on the ground a warning where an
// area is hit. It takes no input, and not the back key.
class MatchUnitsView : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::SceneObject> unitInfo, towerInfo, heroInfo;  // what the widgets are copies of
    Corvane::Ref<DamageResults> alertDamage;
    PARTS(unitInfo, towerInfo, heroInfo, alertDamage)

    bool mergeUnitInfo = true;
    // Asked in every frame to add what the player is placing.
    std::function<void(std::vector<PlacedUnit>&)> findPlacedUnits;

    // It is seen in the picture of that camera, over its field, and not on the screen. Null: as before.
    void ShowIn(Corvane::Camera* preview);

    void ShowUnit(MatchEntity& entity);
    void ShowHero(MatchEntity& entity);
    void ShowTower(MatchEntity& entity);
    void RemoveUnit(const MatchEntity& entity);
    void ClearInfos();
    UnitInfo* InfoOf(const MatchEntity& entity) const;  // null when it has none

    void ShowAreaDamage(Corvane::Vec3 position, float radius);
    void ShowDamage(std::uint32_t damage, Corvane::Vec2 screenPosition, Corvane::Color color);
    Corvane::Vec3 GetWorldToUIPosition(Corvane::Vec3 world) const;

    void Back() override {}

protected:
    void OnCreated() override;

private:
    using Pool = std::optional<Corvane::SimplePool<UnitInfo>>;
    UnitInfo* Add(MatchEntity& entity, Pool& pool);
    Corvane::Matrix WorldToUI() const;
    void Follow();
    void PartBars();

    Pool unitInfoPool_, towerInfoPool_, heroInfoPool_;
    std::vector<UnitInfo*> infos_;  // they lie below the view, and go with it
    UnitInfoMergers mergers_;
    std::vector<PlacedUnit> placed_;
    struct Bar {
        UnitInfo* info;
        Corvane::Vec2 place;
        Corvane::Rect area;
    };
    std::vector<Bar> bars_;                          // of this frame
    Corvane::Ref<Corvane::SceneObject> areaAlerts_;  // in the arena's scene
    Corvane::Ref<Corvane::Camera> usualCamera_;
    bool isEmbedded_ = false;
    Corvane::Subscription following_;
};
VIEW(MatchUnitsView);

}  // namespace Korrund
