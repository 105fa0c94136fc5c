/*
 * Gives entities widgets from pools and moves these over the figures in every frame. Follow
 * refreshes each widget, projects its world position onto the view's plane and collects a Bar for
 * it. PartBars then removes overlaps, and only after that are the widgets placed. The list of
 * widgets and the mergers must stay in step, so adding and removing go through the methods here.
 */
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"

#include <algorithm>
#include <limits>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Layout/ScreenScaler.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Match/arena/effects/AreaMarks.h"
#include "Tovrenn.Match/arena/effects/Effect.h"

namespace Korrund {

void MatchUnitsView::OnCreated() {
    unitInfoPool_.emplace(*unitInfo, 24, unitInfo->Parent());
    towerInfoPool_.emplace(*towerInfo, 4, towerInfo->Parent());
    heroInfoPool_.emplace(*heroInfo, 2, heroInfo->Parent());
    following_ = Engine::BeforeDrawing().Connect([this] { Follow(); });  // after figures and camera have moved
}

void MatchUnitsView::ShowIn(Corvane::Camera* preview) {
    const bool wasEmbedded = std::exchange(isEmbedded_, preview != nullptr);
    // Remembered only when leaving the normal state. On a change from one preview to another,
    // Camera() is already a preview and must not replace the usual one.
    if (!wasEmbedded) usualCamera_ = Camera();
    Object().Get<ScreenScaler>()->SetEnabled(!preview);
    SetCamera(preview ? preview : usualCamera_.Get());
    // Keeps the size ratio of bars and figures the same as in an arena.
    constexpr float unitsPerCell = 62;
    const auto screen = static_cast<float>(Screen::Height());
    // The picture is 2 * halfHeight cells high. With a screen height of 1240 and a halfHeight of
    // 10, the factor is 1240 / (20 * 62) = 1, so a cell covers 62 pixels.
    if (preview) Object().Get<Canvas>()->scaleFactor = screen / (2 * preview->halfHeight * unitsPerCell);
}

void MatchUnitsView::ShowUnit(MatchEntity& entity) {
    // Add returns null for an entity that already has a widget, so no widget is given to the
    // mergers twice.
    UnitInfo* info = entity.data.assetId.empty() ? nullptr : Add(entity, unitInfoPool_);
    if (info && mergeUnitInfo) mergers_.Add(*info);
}

void MatchUnitsView::ShowHero(MatchEntity& entity) {
    if (!entity.data.assetId.empty()) Add(entity, heroInfoPool_);
}

void MatchUnitsView::ShowTower(MatchEntity& entity) {
    Add(entity, towerInfoPool_);
}

UnitInfo* MatchUnitsView::Add(MatchEntity& entity, Pool& pool) {
    if (InfoOf(entity)) return nullptr;
    UnitInfo* info = infos_.emplace_back(pool->Pop());
    info->SetEntity(&entity);
    return info;
}

UnitInfo* MatchUnitsView::InfoOf(const MatchEntity& entity) const {
    const auto found = std::ranges::find(infos_, &entity, &UnitInfo::GetEntity);
    return found == infos_.end() ? nullptr : *found;
}

void MatchUnitsView::RemoveUnit(const MatchEntity& entity) {
    UnitInfo* info = InfoOf(entity);
    if (!info) return;
    // The mergers must let go of the widget before it returns to the pool, where it can be taken
    // for another entity.
    mergers_.Remove(*info);
    std::erase(infos_, info);
    info->PutInPool();
}

void MatchUnitsView::ClearInfos() {
    mergers_.Clear();
    for (UnitInfo* info : infos_) info->PutInPool();
    infos_.clear();
}

void MatchUnitsView::Follow() {
    if (infos_.empty()) return;
    placed_.clear();
    if (findPlacedUnits) findPlacedUnits(placed_);
    mergers_.Update();
    // `fromPlane` leads from the view's local coordinates to the world. `toPlane` takes a point of
    // the arena through the screen into those local coordinates.
    const Matrix fromPlane = Object().Place().World(), toPlane = fromPlane.Inverse() * WorldToUI();
    // An embedded view has no upper limit; the largest float makes the later comparisons with
    // `top` ineffective.
    const float top =
        isEmbedded_ ? std::numeric_limits<float>::max() : barSpace->Place().RectSeenFrom(fromPlane.Inverse()).Top();
    bars_.clear();
    for (UnitInfo* info : infos_) {
        info->Refresh(Clock::DeltaTime(), placed_);
        const Vec3 point = toPlane.Point(info->WorldPosition());
        const Rect area = info->Area();
        // Keeps the upper edge of the area at or below `top`: with top 500 and area.Top() 40, the
        // place is at most 460 high.
        const Vec2 place{point.x, std::min(point.y, top - area.Top())};
        // Heroes who fight side by side keep their order, or their bars would change places all the time.
        const float kept = info->kind == EInfoKind::Hero ? info->Raised() / 3 : 0;
        // The rank uses the height before it was limited, so bars held at the upper edge are still
        // sorted by depth. A hero raised by 30 ranks 10 further back.
        bars_.push_back({info, point.y + kept, place, area.Moved(place)});
    }
    PartBars(top);
    for (const Bar& bar : bars_) bar.info->Object().Place().SetPosition(fromPlane.Point({bar.place.x, bar.place.y, 0}));
}

// Moves overlapping bars apart: each is raised until it covers none of the previous ones. Heroes come first, then
// foreign towers, then own ones, then units; within these, from front to back. The bars of towers don't lie on a hero
// either: those of foreign ones are above the roof, and slide down onto it when a hero stands behind.
void MatchUnitsView::PartBars(float top) {
    constexpr float highest = 70;  // for units
    constexpr float ontoTheRoof = -80;
    constexpr float heroBelowBar = 120;  // from the middle of his bar to his feet
    // Relies on the order of EInfoKind: Hero, Tower, Unit. False sorts before true, which puts
    // foreign towers ahead of own ones.
    std::ranges::sort(bars_, {},
                      [](const Bar& bar) { return std::tuple(bar.info->kind, bar.info->IsBelow(), bar.rank); });
    const auto first = [this](EInfoKind kind) {
        // A binary search, valid because the bars are sorted by kind first. A kind without bars
        // gives an empty range.
        return std::ranges::lower_bound(bars_, kind, {}, [](const Bar& bar) { return bar.info->kind; });
    };
    const auto towers = first(EInfoKind::Tower), units = first(EInfoKind::Unit);
    // Must come first, since towers and units avoid the final areas of the heroes.
    PartHeroes({bars_.begin(), towers}, top);
    for (auto bar = towers; bar != bars_.end(); ++bar) {
        const Rect area = bar->area;
        if (area.width == 0) continue;
        const bool isTower = bar < units;
        float up = 0;
        const auto avoid = [&](const Bar& other) {
            // For a tower, the obstacle reaches down to the feet, so that its bar doesn't cover
            // the hero's body.
            const float foot = isTower ? other.place.y - heroBelowBar : other.area.y;
            const bool meets = other.area.x < area.Right() && area.x < other.area.Right() && foot < area.Top() + up &&
                               area.y + up < other.area.Top();
            // `up` counts from the bar's original area and is replaced, not added to. With area.y
            // at 100 and the other's top at 130 it becomes 30; the edges then only touch, which no
            // longer counts as meeting.
            if (meets) up = isTower && !bar->info->IsBelow() ? ontoTheRoof : other.area.Top() - area.y;
            if (!isTower) up = std::min(up, highest);
        };
        std::for_each(bars_.begin(), std::min(bar, units), avoid);
        // Walks back over the units before this one and stops at the first whose place is 140 or
        // more below its foot. This spares comparing all pairs. For a tower the range stays empty.
        auto nearest = bar;
        while (nearest > units && area.y - std::prev(nearest)->place.y < 2 * highest) --nearest;
        std::for_each(nearest, bar, avoid);
        // The area takes the whole shift at once, so that later bars avoid the target. The visible
        // place moves by what Raise returns for this frame.
        bar->area.y += up;
        bar->place.y += bar->info->Raise(up, Clock::DeltaTime());
    }
}

// Bars that would be raised above `top` push those below them down.
void MatchUnitsView::PartHeroes(std::span<Bar> heroes, float top) {
    const auto sharesColumn = [](const Rect& a, const Rect& b) {
        return a.width > 0 && b.width > 0 && a.x < b.Right() && b.x < a.Right();
    };
    // From front to back, each bar is lifted onto the earlier ones in its column. The second pass
    // goes the other way and lowers them to fit. With top 500 and two bars 30 high at 460 and 490,
    // the rear one goes down to 470 and the front one to 440.
    for (std::size_t i = 0; i < heroes.size(); i++)
        for (const Bar& lower : heroes.first(i))
            if (sharesColumn(heroes[i].area, lower.area))
                heroes[i].area.y = std::max(heroes[i].area.y, lower.area.Top());
    for (std::size_t i = heroes.size(); i-- > 0;) {
        Bar& bar = heroes[i];
        float ceiling = top;
        for (const Bar& higher : heroes.subspan(i + 1))
            if (sharesColumn(bar.area, higher.area)) ceiling = std::min(ceiling, higher.area.y);
        bar.area.y = std::min(bar.area.y, ceiling - bar.area.height);
        // The first argument is the shift from the original area, negative for a bar that was
        // pushed down.
        bar.place.y += bar.info->Raise(bar.area.y - bar.info->Area().y - bar.place.y, Clock::DeltaTime());
    }
}

Matrix MatchUnitsView::WorldToUI() const {
    const Corvane::Camera* own = Object().Get<Canvas>()->EventCamera();
    const Corvane::Camera* field = isEmbedded_ ? own : Corvane::Camera::Main();
    const Matrix toScreen = field ? field->WorldToScreen() : Matrix();
    // Without a camera of its own, the canvas uses screen coordinates directly. Otherwise the
    // screen point is taken back into the world of the canvas.
    return own ? own->WorldToScreen().Inverse() * toScreen : toScreen;
}

Vec3 MatchUnitsView::GetWorldToUIPosition(Vec3 world) const {
    return WorldToUI().Point(world);
}

void MatchUnitsView::ShowAreaDamage(Vec3 position, float radius) {
    constexpr double seconds = 0.5;
    // The warnings live in the arena's scene, so a new match scene needs a new parent.
    if (!areaAlerts_ || &areaAlerts_->OwnScene() != &ContentPools::MatchScene()) {
        areaAlerts_ = &SceneFiles::BuildTemplate("AlertAOEDamage", ContentPools::MatchScene().AddObject("alerts"));
        ShowSide(*areaAlerts_, TopPlayerColor);
    }
    // Takes the moment at which the mark ends, not a duration.
    areaAlerts_->Get<AreaMarks>()->Add(position, radius, Clock::Time() + seconds);
}

void MatchUnitsView::ShowDamage(std::uint32_t damage, Vec2 screenPosition, Color color) {
    Vec3 place{screenPosition.x, screenPosition.y, 0};
    if (const Corvane::Camera* own = Object().Get<Canvas>()->EventCamera()) place = own->ScreenToWorldPoint(place);
    place = alertDamage->Object().Place().ToLocal(place);
    alertDamage->Add(damage, {place.x, place.y}, color);
}

}  // namespace Korrund
