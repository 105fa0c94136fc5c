/*
 * Turns the state of one match entity into what its bar shows and where it hangs. SetEntity()
 * binds the entity and settles its side and color; afterwards Refresh() builds a fresh Look from
 * health, cooldowns and ranges, so no field of an earlier frame lingers. Two values track health:
 * reportedHealth_ is the last one read from the entity, currentHealth_ the one on display, which
 * may be an estimate.
 */
#include "Tovrenn.Runtime/match/overlay/UnitInfo.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"

namespace Korrund {
namespace {

constexpr float mostHealthShown = 99999;

Color BarColorOf(const MatchPlayer& owner) {
    constexpr Color mine{0.21f, 0.84f, 0.75f, 1}, theirs{1, 0.38f, 0.27f, 1}, teammates{0.42f, 0.65f, 0.96f, 1};
    return owner.IsEnemy() ? theirs : owner.GetColor() == BottomPlayerColor ? mine : teammates;
}

// Rounds to steps of the bar's resolution, because each change repaints the bar.
float InBarSteps(double part) {
    // Rounding up keeps a sliver visible: 0.001 becomes 1/128, and 0.5 stays 64/128.
    return static_cast<float>(std::ceil(part * 128) / 128);
}

}  // namespace

bool PlacedUnit::IsInReachOf(const MatchEntity& entity) const {
    // From the entity's middle to the unit's near edge: 5 away with a volume of 0.5 gives 4.5, an
    // overlap gives 0.
    const float distance = std::max((point - entity.pos).Length() - volume, 0.0f);
    // Without the first test, an overlapping unit would be too near for an entity whose minimum
    // range is 0.
    const bool isTooNear = entity.attr.minSkillRange > 0 && distance <= entity.attr.minSkillRange;
    return std::ranges::count(entity.data.targets, type) > 0 && !isTooNear && distance < entity.attr.maxSkillRange;
}

void UnitInfo::OnActivate() {
    SimplePoolableObject::OnActivate();
    bar_ = Object().Get<UnitBar>();
    SetShown(true);
}

// The object stays active: deactivating it would rebuild the draw list of the whole screen.
void UnitInfo::OnDeactivate() {
    ClearEntity();
    SetShown(false);
}

void UnitInfo::SetShown(bool shown) {
    if (bar_) bar_->SetHidden(!shown);
}

void UnitInfo::SetEntity(MatchEntity* entity) {
    // Sets currentHealth_ to -1, so that UpdateHealth() below decides about the health bar anew
    // even if the previous entity had the same health.
    ClearEntity();
    if (!entity) return;
    entity_ = entity->shared_from_this();
    raised_ = 0;
    isEnemy_ = entity->player->IsEnemy();
    side_ = BarColorOf(*entity->player);
    showsLevel_ = !entity->player->data.isHuman || alwaysShowLevel;
    reportedHealth_ = entity->attr.health;
    UpdateHealth(static_cast<float>(reportedHealth_));
}

void UnitInfo::ClearEntity() {
    entity_ = nullptr;
    lockedAt_.reset();
    currentHealth_ = -1;
}

// Also grows during a match.
float UnitInfo::TotalHealth() const {
    // At least 1, because health is divided by it.
    return static_cast<float>(std::max(entity_->attr.maxhealth, 1));
}

void UnitInfo::UpdateHealth(float health) {
    if (std::exchange(currentHealth_, health) == health) return;
    const bool isHurt = health < TotalHealth();
    // Once hurt, the level stays on after healing, while the health bar goes away again unless
    // alwaysShowHealth is set.
    showsLevel_ |= isHurt;
    showsHealth_ = isHurt || alwaysShowHealth;
}

float UnitInfo::Raise(float to, float seconds) {
    constexpr float pace = 12;  // speed per second
    // Covers a share of the remaining way: 24% in a frame of 0.02 s, so 0 moves towards 10 as 2.4,
    // then 4.224. The cap prevents overshooting in frames longer than 1/12 s.
    return raised_ += (to - raised_) * std::min(pace * seconds, 1.0f);
}

Vec3 UnitInfo::WorldPosition() const {
    const MatchEntityScene* scene = MatchEntityScene::Of(entity_.get());
    const Vec3 ground = lockedAt_ ? Vec3{lockedAt_->x, 0, lockedAt_->y - lockedRise_} : entity_->GetScenePosition();
    if (IsBelow()) return ground + Vec3{0, 0, ownBelow};
    return ground + Vec3{0, scene ? scene->statusBarOffset : 0, 0};
}

void UnitInfo::Refresh(float seconds, std::span<const PlacedUnit> placed) {
    if (!entity_ || !entity_->Match()) return;
    // Compared with the last reported value, not the displayed one, which would undo the estimate
    // below in the next frame.
    if (std::exchange(reportedHealth_, entity_->attr.health) != entity_->attr.health)
        UpdateHealth(static_cast<float>(reportedHealth_));
    const MatchEntityData& data = entity_->data;
    const double now = entity_->Match()->FrameTime();
    // 1000 health over 40 s loses 0.5 in a frame of 0.02 s, starting when the spawn lock ends.
    if (data.maxLifeTime > 0 && now > data.lifeTime + data.spawnLockTime)  // estimated between two updates
        UpdateHealth(std::max(currentHealth_ - seconds * TotalHealth() / static_cast<float>(data.maxLifeTime), 0.0f));
    // Comes after the health, so a hidden group member is up to date when it becomes the one
    // shown.
    if (bar_->IsHidden()) return;
    if (IsUnseen()) return bar_->Show({});

    UnitBar::Look look;
    // A volume of 0.5 gives 22 + 22 = 44.
    look.width = barWidth > 0 ? barWidth : std::clamp(22 + 44 * data.collisionVolume, 38.0f, 62.0f);
    look.height = barHeight;
    look.isFramed = isFramed;
    look.side = side_;
    const float health = currentHealth_ / TotalHealth();
    if (showsHealth_) {
        look.health = InBarSteps(health);
        // Set during the first 0.15 s of every half second of the common clock, so endangered own
        // bars blink in step.
        look.blinks = !isEnemy_ && health <= percentHealthWarning && std::fmod(Clock::Time(), 0.5) < 0.15;
        if (showHealthNumber)
            look.healthNumber = static_cast<unsigned>(std::ceil(std::clamp(currentHealth_, 0.0f, mostHealthShown)));
        // 500 health per mark out of 2000 gives 0.25.
        if (showDivider && dividerUnit > 0) look.divider = static_cast<float>(dividerUnit) / TotalHealth();
    }
    if (showsLevel_) look.level = (data.level + 1) % 100;
    ShowCooldowns(look, now);
    look.alertsRange =
        isEnemy_ && std::ranges::any_of(placed, [&](const PlacedUnit& unit) { return unit.IsInReachOf(*entity_); });
    bar_->Show(look);
}

// A foe who can't be attacked for the moment doesn't give himself away.
bool UnitInfo::IsUnseen() const {
    // Entities that were untargetable from the start stay visible.
    return isEnemy_ && entity_->originalAttr.targetable && !entity_->attr.targetable;
}

void UnitInfo::ShowCooldowns(UnitBar::Look& look, double matchTime) const {
    const MatchEntityData& data = entity_->data;
    if (data.spawnLockTime > 0) {
        // Falls from 1 to 0: with a start at 10 and a lock of 2, it is 0.5 at time 11.
        const double left = (data.lifeTime + data.spawnLockTime - matchTime) / data.spawnLockTime;
        if (left > 0 && left <= 1) look.spawnCooldown = InBarSteps(left);
    }
    if (showBulletCooldown && !isEnemy_ && entity_->attr.cooldown > 0) {
        const double loaded = entity_->GetSkillCooldown() / entity_->attr.cooldown;
        if (loaded < 1) look.bulletCooldown = InBarSteps(loaded);
        look.isSilenced = entity_->IsSilent();
    }
    if (entity_->HasAttackBuff()) look.dropBuffCooldown = std::min(entity_->GetAttackBuffCooldown(), 1.0f);
}

ELEMENT(UnitInfo)
    .With<UnitBar>()
    .Value("kind", &UnitInfo::kind)
    .Value("barWidth", &UnitInfo::barWidth)
    .Value("barHeight", &UnitInfo::barHeight)
    .Value("isFramed", &UnitInfo::isFramed)
    .Value("alwaysShowHealth", &UnitInfo::alwaysShowHealth)
    .Value("alwaysShowLevel", &UnitInfo::alwaysShowLevel)
    .Value("showHealthNumber", &UnitInfo::showHealthNumber)
    .Value("showBulletCooldown", &UnitInfo::showBulletCooldown)
    .Value("showDivider", &UnitInfo::showDivider)
    .Value("dividerUnit", &UnitInfo::dividerUnit)
    .Value("percentHealthWarning", &UnitInfo::percentHealthWarning)
    .Value("ownBelow", &UnitInfo::ownBelow);

}  // namespace Korrund
