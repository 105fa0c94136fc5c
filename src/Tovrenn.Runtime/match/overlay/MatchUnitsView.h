#pragma once

#include <optional>
#include <span>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/match/overlay/DamageResults.h"
#include "Tovrenn.Runtime/match/overlay/UnitInfoMerger.h"

namespace Korrund {

class AreaMarks;

// Everything that floats above the field: a widget for each entity, damage numbers, and warnings on the ground where an
// area will be hit. The view accepts no input and ignores the back key.
class MatchUnitsView : public AnimatorView {
public:
    Ref<SceneObject> unitInfo, towerInfo, heroInfo;  // templates for the widgets
    Ref<DamageResults> alertDamage;
    Ref<SceneObject> barSpace;  // no bar stands above it
    PARTS(unitInfo, towerInfo, heroInfo, alertDamage, barSpace)

    bool mergeUnitInfo = true;
    // Called every frame; adds the units that the player is placing.
    std::function<void(std::vector<PlacedUnit>&)> findPlacedUnits;

    // Shows the view in the picture of that camera instead of on the screen. Null resets this.
    void ShowIn(Corvane::Camera* preview);

    void ShowUnit(MatchEntity& entity);
    void ShowHero(MatchEntity& entity);
    void ShowTower(MatchEntity& entity);
    void RemoveUnit(const MatchEntity& entity);
    void ClearInfos();
    UnitInfo* InfoOf(const MatchEntity& entity) const;  // null when the entity has no widget

    void ShowAreaDamage(Vec3 position, float radius);
    void ShowDamage(std::uint32_t damage, Vec2 screenPosition, Color color);
    Vec3 GetWorldToUIPosition(Vec3 world) const;

    void Back() override {}

protected:
    void OnCreated() override;

private:
    using Pool = std::optional<SimplePool<UnitInfo>>;
    UnitInfo* Add(MatchEntity& entity, Pool& pool);
    Matrix WorldToUI() const;
    void Follow();
    void PartBars(float top);

    Pool unitInfoPool_, towerInfoPool_, heroInfoPool_;
    std::vector<UnitInfo*> infos_;  // owned by the view's object
    UnitInfoMergers mergers_;
    std::vector<PlacedUnit> placed_;
    struct Bar {
        UnitInfo* info;
        float rank;  // grows towards the back of the field
        Vec2 place;
        Rect area;
    };
    static void PartHeroes(std::span<Bar> heroes, float top);
    std::vector<Bar> bars_;        // bars of the current frame
    Ref<SceneObject> areaAlerts_;  // parent of the warnings, in the arena's scene
    Ref<Corvane::Camera> usualCamera_;
    bool isEmbedded_ = false;
    Subscription following_;
};
VIEW(MatchUnitsView);

}  // namespace Korrund
