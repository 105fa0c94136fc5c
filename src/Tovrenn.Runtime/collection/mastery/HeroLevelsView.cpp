#include "Tovrenn.Runtime/collection/mastery/HeroLevelsView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr float scrollThroughSeconds = 5;

void PlaceAt(SceneObject& object, float y) {
    object.Place().SetAnchoredPosition({object.Place().AnchoredPosition().x, y});
    if (auto* cullable = object.Get<ScrollRectCullable>()) cullable->MarkClipRectDirty();
}

void SetHeight(SceneObject& object, float height) {
    object.Place().SetSizeDelta({object.Place().SizeDelta().x, height});
}

}  // namespace

ELEMENT(HeroLevelsRewardStep);
ELEMENT(Shortcut);

void HeroLevelsRewardStep::SetData(int index, const RewardStepData& data) {
    rewardBtn->Object().SetActive(data.rewardType != ERewardType::none);
    reward->SetReward(data);
    level->SetText(Format("{0:N0}", index + 1));
    xp->SetText(Format("{0:N0}", data.xp));
    milestone->SetActive(data.isMilestone);
    stepState->SetState(data.completed ? "collected" : "normal");
}

void Shortcut::SetStep(int step) {
    Object().SetActive(step >= 0);
    if (std::exchange(step_, step) != step && step >= 0) levelNumber->SetText(Format("{0:N0}", step + 1));
}

// --- steps

void HeroLevelsView::OnCreated() {
    controls_ += scrollRect->onValueChanged.Connect([this](Vec2) { UpdateShortcuts(); });
    for (Shortcut* shortcut : {shortcutAbove.Get(), shortcutBelow.Get()})
        controls_ += shortcut->OnClick().Connect([this, shortcut] {
            glide_ = {scrollRect->NormalizedPosition().y, GetScrollPositionForStep(shortcut->Step(), false),
                      Clock::Time()};
        });
}

void HeroLevelsView::SetRoad(const std::vector<RewardStepData>& road, int currentLevel, bool isOwned) {
    currentLevel_ = currentLevel;
    hasBlocker_ = isOwned && currentLevel < std::ssize(road) - 1;
    landmarks_.clear();
    int next = 0;
    steps.Show(road, [&](HeroLevelsRewardStep& step, const RewardStepData& data, Subscriptions& whileShown) {
        const int index = next++;
        step.SetData(index, data);
        PlaceAt(step.Object(), HeightOfStep(index));
        if (index == 0 || data.isMilestone) landmarks_.push_back(index);
        whileShown += step.rewardBtn->onClick.Connect([this, &step, index, type = data.rewardType] {
            step.reward->CheckPlayEmote();
            if (type == ERewardType::chest || type == ERewardType::visual) onReward(index);
        });
    });
    xpBoosterWidget->SetActive(isOwned);
    blocker->SetActive(hasBlocker_);
    PlaceAt(*blocker, bottomSpacing + spacing * static_cast<float>(currentLevel + 1));

    const float length = std::max(HeightOfStep(StepCount() - 1) - bottomSpacing, 0.0f);
    const float reached = spacing * static_cast<float>(currentLevel + (isOwned ? 1 : 0));
    SetHeight(*stepParent, bottomSpacing + length + spacing + topSpacing);
    PlaceAt(*bar, bottomSpacing);
    SetHeight(*bar, length);
    SetHeight(*progressBar, std::max(std::min(reached, length - 10), 0.0f));
    scrollRect->Object().Get<ScrollRectCuller>()->MarkDirty();
    CenterView();
}

void HeroLevelsView::SetXp(int xp, int xpLimit) {
    xpLabel->SetText(Format("{0}/{1}", xp, xpLimit));
    xpFiller->SetValue(xp < xpLimit ? static_cast<float>(xp) / static_cast<float>(xpLimit) : 1);
    skipTierBtn->Object().SetActive(xp < xpLimit);
}

void HeroLevelsView::SetBonuses(const MasteryBonuses& bonuses) {
    dmgBonusLabel->SetText(BonusText(bonuses.damagePercent));
    hpBonusLabel->SetText(BonusText(bonuses.lifepointPercent));
}

float HeroLevelsView::HeightOfStep(int step) const {
    return bottomSpacing + spacing * static_cast<float>(step + (hasBlocker_ && step > currentLevel_ ? 1 : 0));
}

// --- scrolling

float HeroLevelsView::ViewportHeight() const {
    return scrollRect->Object().Place().GetRect().height;
}

float HeroLevelsView::ScrollRange() const {
    return std::max(stepParent->Place().GetRect().height - ViewportHeight(), 1.0f);
}

float HeroLevelsView::GetScrollPositionForStep(int step, bool addSpacing) const {
    if (step >= StepCount()) return 1;
    const float y = HeightOfStep(step) - ViewportHeight() / 2 + (addSpacing ? spacing : 0);
    return std::clamp(y / ScrollRange(), 0.0f, 1.0f);
}

void HeroLevelsView::SetScrollPosition(float position) {
    scrollRect->StopMovement();
    scrollRect->SetNormalizedPosition({scrollRect->NormalizedPosition().x, position});
    UpdateShortcuts();
}

void HeroLevelsView::CenterView() {
    glide_.reset();
    SetScrollPosition(GetScrollPositionForStep(currentLevel_, true));
}

void HeroLevelsView::OnUpdate() {
    if (!glide_) return;
    const float time = std::min(static_cast<float>(Clock::Time() - glide_->start), 1.0f);
    SetScrollPosition(std::lerp(glide_->from, glide_->target, std::sin(time * pi / 2)));
    if (time >= 1) glide_.reset();
}

void HeroLevelsView::UpdateShortcuts() {
    const float lowest = scrollRect->NormalizedPosition().y * ScrollRange();
    int below = -1, above = -1;
    for (const int step : landmarks_) {
        if (HeightOfStep(step) < lowest) below = step;
        if (HeightOfStep(step) > lowest + ViewportHeight() && above < 0) above = step;
    }
    shortcutBelow->SetStep(below);
    shortcutAbove->SetStep(above);
}

// The steps are set after this state has begun, so the view is centred in Reason() from the first frame on.
class HeroLevelsView::Opening : public AnimatorViewState {
    HeroLevelsView& Road() const { return View<HeroLevelsView>(); }
    void Begin() override {
        elapsed_ = 0;
        Road().Show();
        Road().Object().SetActive(true);
        Road().SetInteractable(false);
    }
    void Reason() override {
        if (!Road().ScrollThroughOnOpening) Road().CenterView();
        if (!Road().ScrollThroughOnOpening || elapsed_ >= scrollThroughSeconds) Machine().Next();
    }
    void Update(float seconds, const AnimatorState&) override {
        elapsed_ = std::min(elapsed_ + seconds, scrollThroughSeconds);
        Road().SetScrollPosition(std::lerp(Road().GetScrollPositionForStep(Road().StepCount() - 1, true),
                                           Road().GetScrollPositionForStep(0, true),
                                           1 - (std::cos(elapsed_ / scrollThroughSeconds * pi) + 1) / 2));
    }

    float elapsed_ = 0;
};

HeroLevelsView::StatePtr HeroLevelsView::GetOpeningState() {
    return std::make_unique<Opening>();
}

FAKE_PRESENTER(HeroLevelsView, [](HeroLevelsView& view) {
    using enum ERewardType;
    view.heroName->SetId("item", "johnbow_name");
    view.heroImage->LoadSkin("johnbow");
    view.SetBonuses({3, 6});
    view.SetXp(40, 65);
    view.booster->SetTimes({}, {});
    view.SetRoad({{0, 0, gold, 100, "gold", false, true},
                  {0, 45, attribute, 3, "LifePoint", false, true},
                  {0, 110, chest, 1, "chest02"},
                  {0, 195, visual, 1, "mastery_badge_1", true},
                  {0, 305, emote, 1, "johnbow_hello"},
                  {0, 445, heroTokens, 13, "herotoken", true}},
                 1, true);
})

}  // namespace Korrund
