/*
 * Highlights the entities that the card would affect at the effect's present place, and shapes the
 * range that is drawn there. Each LateUpdate first drops the views that no longer qualify, then
 * adds new ones. A highlight is a count on the view, so several effects can light one entity and
 * each has to take back its own share. The circle measures the distance to its middle, the line to
 * each of its impacts.
 */
#include "Tovrenn.Runtime/match/placing/PlacingEffect.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Runtime/match/placing/GameGrid.h"

namespace Korrund {

namespace {

void StopLighting(const Ref<MatchEntityScene>& view) {
    if (view) view->SetIsInRangeCount(std::max(view->IsInRangeCount() - 1, 0));
}

}  // namespace

void PlacingEffect::SetCard(const MatchCardData& card) {
    card_ = card;
    OnCardData(card);
}

void PlacingEffect::PlaceAt(int x, int y) {
    // The grid takes y before x.
    if (const SimpleGrid* grid = GameGrid::Worldgrid()) Object().Place().SetPosition(grid->GetPosition(y, x));
}

// False until SetCard has run; Affects relies on this and tests it before reading
// card_->effectMode.
bool PlacingEffect::CanAttack(TargetType type) const {
    return card_ && std::ranges::count(card_->targets, type) > 0;
}

bool PlacingEffect::Affects(const MatchEntityScene& view) const {
    const MatchEntity* entity = view.GetEntity();
    return entity && !entity->IsDead() && entity->data.targetable && CanAttack(entity->data.type) &&
           card_->effectMode == (view.IsEnnemy() ? CardEffectMode::Enemy : CardEffectMode::Ally) &&
           Touches(entity->worldPos(), view.ViewRadius());
}

void PlacingEffect::LateUpdate() {
    // The predicate also lowers the count, which works because erase_if calls it exactly once per
    // element.
    std::erase_if(highlighted_, [this](const Ref<MatchEntityScene>& view) {
        const bool hasLeft = !view || !Affects(*view);
        if (hasLeft) StopLighting(view);
        return hasLeft;
    });
    if (const MatchGame* match = MatchGame::Instance())
        for (const MatchEntity* entity : match->Entities()) {
            MatchEntityScene* view = MatchEntityScene::Of(entity);
            // A view already in the list is skipped, or its count would rise every frame.
            if (!view || !Affects(*view) || std::ranges::count(highlighted_, view, &Ref<MatchEntityScene>::Get))
                continue;
            highlighted_.push_back(view);
            view->SetIsInRangeCount(view->IsInRangeCount() + 1);
        }
    SimplePoolableObject::LateUpdate();
}

void PlacingEffect::OnDeactivate() {
    // Without this, entities would stay lit after the effect has gone back to its pool.
    std::ranges::for_each(highlighted_, StopLighting);
    highlighted_.clear();
    SimplePoolableObject::OnDeactivate();
}

bool AreaOfEffect::Touches(Vec3 body, float bodyRadius) const {
    return (body - Object().Place().Position()).Length() <= circle->Radius() + bodyRadius;
}

// The ribbon extends one radius beyond both ends. Distance 8 and radius 1 give length 10 and
// points at z -1, 0, 8 and 9. A unit's path has no impacts, so it highlights nothing.
void LineOfEffect::Setup(float distance, int numImpact, float radius, bool isUnit) {
    if (isUnit) radius = 1;
    const float length = 2 * radius + distance;
    lineRenderer->positions.clear();
    for (const float part : {0.0f, 0.1f, 0.9f, 1.0f}) lineRenderer->positions.push_back({0, 0, part * length - radius});
    impacts_.clear();
    // Five impacts over distance 8 are 2 apart; the max avoids dividing by zero for a single one.
    const float apart = distance / static_cast<float>(std::max(numImpact - 1, 1));
    for (int i = 0; i < numImpact && !isUnit; i++) impacts_.push_back({0, 0, static_cast<float>(i) * apart});
    Draw(radius);
}

void LineOfEffect::Setup(std::span<const GMatchDeployMultiArea::PositionData> points, float radius) {
    impacts_.clear();
    for (const auto& point : points) impacts_.push_back({point.x, 0, point.y});
    lineRenderer->positions = impacts_;
    // Only the drawn ends move outwards; impacts_ keeps the true points for Touches.
    if (!impacts_.empty()) lineRenderer->positions.front().x -= radius;
    if (impacts_.size() > 1) lineRenderer->positions.back().x += radius;
    Draw(radius);
}

void LineOfEffect::Draw(float radius) {
    radius_ = radius;
    // Drawn a fifth wider than the impacts: radius 1 gives 2.4, while radius_ stays 1.
    lineRenderer->lineWidth = 2 * radius * 1.2f;
    lineRenderer->CreateMesh();
}

Vec2 LineOfEffect::Reach() const {
    Vec2 reach;
    const std::vector<Vec3>& points = lineRenderer->positions;
    for (std::size_t i = 1; i < points.size(); i++) {
        const Vec3 way = points[i] - points[i - 1];
        // Half the width, spread over the axes at right angles to the segment. A segment straight
        // ahead to z 8 with width 2.4 reaches 1.2 sideways and 8 forwards. The minimum length
        // guards against two equal points.
        const float half = lineRenderer->lineWidth / 2 / std::max(way.Length(), 0.001f);
        for (const Vec3& end : {points[i - 1], points[i]}) {
            reach.x = std::max(reach.x, std::abs(end.x) + std::abs(way.z) * half);
            reach.y = std::max(reach.y, end.z + std::abs(way.x) * half);
        }
    }
    return reach;
}

bool LineOfEffect::Touches(Vec3 body, float bodyRadius) const {
    return std::ranges::any_of(impacts_, [&](Vec3 impact) {
        return (body - Object().Place().ToWorld(impact)).Length() <= radius_ + bodyRadius;
    });
}

void LineOfEffect::Update() {
    offset_ = std::fmod(offset_ + offsetSpeed * Clock::DeltaTime(), 1.0f);
    lineRenderer->Object().Get<MeshRenderer>()->SetValue(0, {offset_, 0, 0, 0});
}

ELEMENT(AreaOfEffect);
ELEMENT(LineOfEffect).Value("offsetSpeed", &LineOfEffect::offsetSpeed);

}  // namespace Korrund
