/*
 * Shows the markers for a card held over the field, as an object on the screen grid and matching
 * objects at the same cell of the arena. UnitPlacer::SetCard looks up the card's static data,
 * takes a line or a circle as range effect, measures how far it reaches, fills the labels, adds
 * the footprint and starts loading ghosts. MoveTo sends one cell through both grids, and the arena
 * point it yields moves the effect and the previews. Ghosts arrive later by callback, so each
 * preview keeps its own offset from that point. SetGrid has to come before the sizing and moving
 * calls, which use the grid unchecked.
 */
#include "Tovrenn.Runtime/match/placing/Placers.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Canvas.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Match/arena/deployments/MatchDeploymentScene.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/PlacementTable.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"
#include "base/Rounding.h"

namespace Korrund {

namespace {

const std::string leftToRight = "\u2066";  // otherwise "7 /8" would be reversed in Arabic

struct PlacerMemory {
    std::vector<Ref<InGamePlacer>> active;
    std::vector<std::vector<Vec2>> formations;  // empty until loaded
};

// A null table leaves the list empty, so the next InstanceUnits tries to load it again.
void KeepFormations(const std::shared_ptr<const PlacementTable>& table) {
    if (table) KeptForTheRun<PlacerMemory>().formations = table->Formations();
}

}  // namespace

const std::vector<Ref<InGamePlacer>>& InGamePlacer::ActivePlacers() {
    return KeptForTheRun<PlacerMemory>().active;
}

// Setting the lowest bit turns an even side into the next odd one, so there is a middle cell: 2
// becomes 3, 3 stays 3 and 0 becomes 1.
int InGamePlacer::FootprintSide(float size) {
    return RoundToInt(size) | 1;
}

// The grid's cell sizes may be negative, hence abs. Size 2 on cells of 40 by 30 gives 120 by 90.
void InGamePlacer::SetSize(float size) {
    const auto side = static_cast<float>(FootprintSide(size));
    Object().Place().SetSize(Vec2{std::abs(gameGrid_->ColWidth()), std::abs(gameGrid_->RowHeight())} * side);
}

// The placer holds one effect at a time and hands the former one back to its pool; nullptr just
// clears it.
void InGamePlacer::SetPlacingEffect(PlacingEffect* effect) {
    if (worldPlacer_) worldPlacer_->PutInPool();
    worldPlacer_ = effect;
}

// The screen position is set first, because SetGameWorldPosition of a UnitPlacer places the labels
// relative to it. Without an arena grid only the screen part moves.
void InGamePlacer::MoveTo(Vec2 cell) {
    const Vec3 point{cell.x, cell.y, 0};
    Object().Place().SetPosition(gameGrid_->GridToWorldMatrix().Point(point));
    if (const SimpleGrid* world = GameGrid::Worldgrid()) SetGameWorldPosition(world->GridToWorldMatrix().Point(point));
}

// The point is stored even when there is no effect, since previews that finish loading later are
// placed from it.
void InGamePlacer::SetGameWorldPosition(Vec3 position) {
    worldPosition_ = position;
    if (worldPlacer_) worldPlacer_->Object().Place().SetPosition(position);
}

GridCell InGamePlacer::GetGridPosition() const {
    return gameGrid_->GetGridPos(Object().Place().Position());
}

void InGamePlacer::OnActivate() {
    SimplePoolableObject::OnActivate();
    Object().SetSiblingIndex(Object().Parent()->ChildCount() - 1);
    auto& active = KeptForTheRun<PlacerMemory>().active;
    // Clears out empty entries, because OnDeactivate doesn't remove a placer that is being
    // destroyed.
    std::erase(active, Ref<InGamePlacer>());
    active.push_back(this);
}

void InGamePlacer::OnDeactivate() {
    if (!IsDestroyed()) std::erase(KeptForTheRun<PlacerMemory>().active, this);
    SetPlacingEffect(nullptr);
    SimplePoolableObject::OnDeactivate();
}

// --- for the teammate

void CardPlacer::SetCard(const std::string& assetId, EntityId staticId) {
    card->SetSprite(CardRenderer::GetCard(staticId));
    unitName->SetId("item", assetId + "_name");
    // 0.5 gives a footprint of one cell, and being above zero it keeps collSurface enabled.
    SetSize(0.5f);
}

// With size 0 the rectangle still covers one cell, so the surface has to be switched off
// separately.
void CardPlacer::SetSize(float size) {
    InGamePlacer::SetSize(size);
    collSurface->SetEnabled(size > 0);
}

// --- for the player

void UnitPlacer::SetCard(InGameCard& card, int energy) {
    // Stored before the data is used, as AddGhost and GetCardType read it. If the card has no
    // data, the previews and labels stay as they were.
    relatedCard_ = &card;
    if (card.GetData()) SetCard(*card.GetData(), energy);
}

// The data is taken by value because effectRadius may be replaced before the effect receives it.
// An unknown staticId returns before anything has changed.
void UnitPlacer::SetCard(MatchCardData data, int energy) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(data.staticId);
    if (!card) return;
    // Must precede the calls below that add previews, or the former card's ghosts would stay
    // beside the new ones.
    ClearPreviews();
    // ShowLine and ReachOfAreas read gMatchObj_, so it is set before either runs.
    gMatchObj_ = StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj);
    const auto* areas = StaticDataManager::GetEntityComponent<GMatchDeployMultiArea>(card->deployBehaviour);
    const bool isLine = data.placementType == EPlacementType::LineOfEffect;
    Vec2 reach;  // in cells
    if (isLine) {
        reach = ShowLine(*card, data.effectRadius);
    } else {
        if (areas) data.effectRadius = ReachOfAreas(*card, *areas);
        SetPlacingEffect(areaEffect.Take<AreaOfEffect>());
        // For a card that puts an object on the field the ring doesn't count here, so the labels
        // clear just the footprint.
        if (!gMatchObj_) reach = {data.effectRadius, data.effectRadius};
    }
    // Half the odd side, measured from the middle: placementSize 2 gives side 3 and therefore 1.5
    // cells.
    const float footprint =
        data.placementSize > 0 ? static_cast<float>(FootprintSide(static_cast<float>(data.placementSize))) / 2 : 0;
    // Converted from cells to the screen grid's units. A reach of 2 beats a footprint of 1.5, and
    // with columns 40 wide target_.x is 80. ShowLabels needs this value.
    target_ = {std::max(reach.x, footprint) * std::abs(gameGrid_->ColWidth()),
               std::max(reach.y, footprint) * std::abs(gameGrid_->RowHeight())};
    if (worldPlacer_) worldPlacer_->SetCard(data);

    unitVolume_ = data.colVolume;
    // The object's deployVolume wins if it is positive, then its collVolume; the card's colVolume
    // serves cards without an object.
    if (gMatchObj_) unitVolume_ = gMatchObj_->deployVolume > 0 ? gMatchObj_->deployVolume : gMatchObj_->collVolume;
    ShowLabels(data, energy);
    SetSize(static_cast<float>(data.placementSize));

    const auto* entity = StaticDataManager::GetEntityComponent<GMatchEntity>(card->matchObj);
    // Lines and multi-area deployments bring their own view instead of ghosts. The check for at
    // least one object also keeps a negative count out of the cast to size_t.
    if (entity && !areas && !isLine && card->objectCount >= 1 && data.cardTargetType != TargetType::Totem)
        StartRoutine(InstanceUnits(entity->sceneAssetId, static_cast<std::size_t>(card->objectCount)));
}

// Returns how far the line reaches to the side and forwards, in cells.
Vec2 UnitPlacer::ShowLine(const GCard& card, float radius) {
    const auto* line = StaticDataManager::GetEntityComponent<GMatchDeploySingleLine>(card.deployBehaviour);
    const auto* areas = StaticDataManager::GetEntityComponent<GMatchDeployMultiArea>(card.deployBehaviour);
    LineOfEffect* effect = line || areas ? lineEffect.Take<LineOfEffect>() : nullptr;
    // With neither component the reach is zero, so only the footprint pushes the labels away.
    if (!effect) return {};
    SetPlacingEffect(effect);
    if (line) {
        effect->Setup(line->length, line->numPoints, radius, gMatchObj_ != nullptr);
        InstanceDeploymentUnit(*line, {});
    } else {
        effect->Setup(areas->offsets, radius);
        // The view is shifted by the negated first offset: {2, 1} puts it at x -2 and z -1 from
        // the placer.
        if (!areas->offsets.empty()) InstanceDeploymentUnit(*areas, {-areas->offsets[0].x, -areas->offsets[0].y});
    }
    return effect->Reach();
}

// Takes the farthest offset, if there are at least two, and adds half of the skill's radii.
// Offsets {0, 0} and {3, 4} with radii 2 give 5 + 1 = 6. The aura's range steps in only when this
// sum is zero.
float UnitPlacer::ReachOfAreas(const GCard& card, const GMatchDeployMultiArea& areas) const {
    float reach = 0;
    if (areas.offsets.size() >= 2)
        for (const auto& point : areas.offsets) reach = std::max(reach, Vec2{point.x, point.y}.Length());
    if (const auto* skill = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(card.matchEffect))
        reach += skill->radii * 0.5f;
    const auto* aura = gMatchObj_ ? StaticDataManager::GetEntityComponent<GMatchAura>(gMatchObj_->aura) : nullptr;
    return reach == 0 && aura ? aura->useRange : reach;
}

void UnitPlacer::ShowLabels(const MatchCardData& data, int energy) {
    constexpr std::uint32_t noLevel = 0xFFFFFFFF;
    unitName->SetId("item", data.assetId + "_name");
    const bool hasLevel = data.level != noLevel;
    // Levels count from zero in the data, so level 0 is shown as 1.
    levelName->SetText(hasLevel ? Format(Localisation::GetLocaleText("gui", "cardinfo_level"), data.level + 1) : "");
    levelName->Object().Parent()->SetActive(hasLevel);
    // Back to the placer's middle until the first ghost has loaded and AddGhost raises it to the
    // new unit's head.
    offset->Place().SetLocalPosition({});
    ShowEnergy(data, energy);
    // PlaceLabels reads the size of the labels, so the layout must already reflect the new texts.
    Layout::Rebuild(*labels);
    PlaceLabels();
}

// Energy equal to the cost is enough. The result is decided here and also gates UpdateEnergy,
// which changes the text but not the visibility of the group.
void UnitPlacer::ShowEnergy(const MatchCardData& data, int energy) {
    hasNotEnoughCmdPts_ = energy < data.commandPoints;
    energyGrp->SetActive(hasNotEnoughCmdPts_);
    if (!hasNotEnoughCmdPts_) return;
    lastCmdValue_ = energy;
    requiredPts_ = data.commandPoints;
    energyRequiered->SetText(leftToRight + Format("{0} /{1}", energy, requiredPts_));
}

// Above the target, or beside it where the clock is in the way: never over it.
void UnitPlacer::PlaceLabels() {
    if (!labelSpace_) return;
    // Brings the label space into the coordinates of `offset`, the parent of the labels, so that
    // both can be compared.
    const Rect space = labelSpace_->Place().RectSeenFrom(offset->Place().World().Inverse());
    const Vec2 size = labels->Place().GetRect().Size();
    // `foot` is the middle of the labels' lower edge. target_.y counts from the placer's middle,
    // so the height of the head is taken off: 120 with the head at 50 leaves 70, and with the head
    // at 150 it leaves 0.
    Vec2 foot{0, std::max(target_.y - offset->Place().LocalPosition().y, 0.0f)};
    // Labels 40 high at 70 would end at 110; if the space ends at 100 they go beside the target,
    // on the side where the middle of the space lies.
    if (foot.y + size.y > space.Top()) foot = {std::copysign(target_.x + size.x / 2, space.Center().x), -size.y / 2};
    // If the labels are wider than the space, the outer max wins and their left edge stays inside.
    foot.x = std::max(space.x + size.x / 2, std::min(foot.x, space.Right() - size.x / 2));
    foot.y = std::min(foot.y, space.Top() - size.y);
    labels->Place().SetLocalPosition({foot.x, foot.y, 0});
}

void UnitPlacer::UpdateEnergy(int cmdValue) {
    // The exchange remembers the new value while comparing the old one, so an unchanged value
    // doesn't trigger the animation again.
    if (!hasNotEnoughCmdPts_ || std::exchange(lastCmdValue_, cmdValue) == cmdValue) return;
    energyRequiered->SetText(leftToRight + Format("{0}/{1}", cmdValue, requiredPts_));
    if (auto* animator = Object().Get<Animator>()) animator->SetTrigger(GenerateNameHash("textUpdate"));
}

// The footprint is placed in the arena, below the ghosts.
void UnitPlacer::SetSize(float size) {
    InGamePlacer::SetSize(size);
    // Each call with a positive size adds one more footprint to the previews, so ClearPreviews has
    // to run before it, as in SetCard.
    SimplePoolableObject* footprint = size > 0 ? collSurface.Take() : nullptr;
    if (!footprint) return;
    const auto side = static_cast<float>(FootprintSide(size));
    footprint->Object().Place().SetLocalScale({side, 1, side});
    footprint->Object().Get<GroundQuad>()->SetValue(0, {side, 0, 0, 0});
    AddPreview(*footprint, {});
}

// The name is taken by value because the routine can wait for the table long after the caller's
// string is gone.
Routine UnitPlacer::InstanceUnits(std::string sceneAssetId, std::size_t count) {
    if (KeptForTheRun<PlacerMemory>().formations.empty()) {
        const auto loading = ContentInstancier::GetObject<PlacementTable>("content/placement", KeepFormations);
        loadingFormations_ = loading;
        co_await *loading;
    }
    const auto& formations = KeptForTheRun<PlacerMemory>().formations;
    for (std::size_t i = 0; i < count; i++) {
        // The list at count - 1 holds the places for that many units: three units use
        // formations[2]. Units without a place stand in the middle. A place {1, 0} with volume 0.5
        // becomes {0.5, 0}.
        const bool hasPlace = count <= formations.size() && i < formations[count - 1].size();
        const Vec2 place = hasPlace ? formations[count - 1][i] * unitVolume_ : Vec2();
        tokens_.Instance<MatchEntityScene>(ContentFolders::units, sceneAssetId,
                                           [this, place, i](MatchEntityScene& unit) { AddGhost(unit, place, i == 0); });
    }
}

// A formation's y points forward, which is the negative z of the world for the player.
void UnitPlacer::AddGhost(MatchEntityScene& unit, Vec2 place, bool carriesLabels) {
    auto* aura = unit.Object().GetInChildren<ScaleByAuraRadius>();
    if (aura && relatedCard_ && relatedCard_->GetData()) aura->SetVolume(relatedCard_->GetData()->effectRadius);
    AddPreview(unit, {place.x, 0, -place.y});
    unit.SetPlacementState();
    if (!carriesLabels) return;
    const Matrix toScreen = GameCamera::Instance() ? GameCamera::Instance()->WorldToScreenMatrix() : Matrix();
    // The height of the status bar is projected to pixels and then divided by the canvas scale: 90
    // pixels at factor 1.5 are 60 units.
    const float pixels = std::abs(toScreen.Point({0, unit.StatusBarOffset(), 0}).y - toScreen.Point({}).y);
    offset->Place().SetLocalPosition({0, pixels / Utilities::GetCanvas(Object())->scaleFactor, 0});
    PlaceLabels();
}

void UnitPlacer::InstanceDeploymentUnit(const GMatchDeployBehaviour& deployment, Vec2 place) {
    if (deployment.sceneAssetId.empty()) return;
    tokens_.Instance<MatchDeploymentScene>(ContentFolders::deployments, deployment.sceneAssetId,
                                           [this, place](MatchDeploymentScene& view) {
                                               // Here y goes to z with its sign kept, unlike in
                                               // AddGhost.
                                               AddPreview(view, {place.x, 0, place.y});
                                               view.OnPlacing();
                                           });
}

void UnitPlacer::AddPreview(SimplePoolableObject& object, Vec3 place) {
    previews_.push_back({&object, place});
    // Placed at once, since the placer may not move again after a late load.
    object.Object().Place().SetPosition(GetWorldPosition() + place);
}

void UnitPlacer::SetGameWorldPosition(Vec3 position) {
    InGamePlacer::SetGameWorldPosition(position);
    for (const Preview& preview : previews_)
        if (preview.object) preview.object->Object().Place().SetPosition(position + preview.offset);
    // The label space stays where it is while the placer moves, so the labels may have to change
    // between above and beside.
    PlaceLabels();
}

void UnitPlacer::ClearPreviews() {
    // Comes first, so that no pending load adds a preview after the list has been emptied.
    tokens_.Cancel();
    for (const Preview& preview : previews_)
        if (preview.object) preview.object->PutInPool();
    previews_.clear();
}

void UnitPlacer::OnDeactivate() {
    ClearPreviews();
    InGamePlacer::OnDeactivate();
}

bool UnitPlacer::IsTargetable() const {
    return gMatchObj_ && gMatchObj_->targetable;
}

TargetType UnitPlacer::GetCardType() const {
    return relatedCard_ && relatedCard_->GetData() ? relatedCard_->GetData()->cardTargetType : TargetType::Static;
}

ELEMENT(CardPlacer);
ELEMENT(UnitPlacer)
    .Value("collSurface", &UnitPlacer::collSurface)
    .Value("areaEffect", &UnitPlacer::areaEffect)
    .Value("lineEffect", &UnitPlacer::lineEffect);

}  // namespace Korrund
