/*
 * Shows one statistic as a number, a range, a text or an entry with an info button. SetStat stores
 * its arguments, picks the visible parts and colours, writes the texts and works out the change to
 * the next level. That change is kept in diff_ and diffMax_ until Credit adds it to the counters.
 * ShowTexts works from the stored values alone, so a change of language can repeat it without
 * touching the counters.
 */
#include "Tovrenn.Runtime/collection/stats/CardStatWidget.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/FromTheLeft.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr Color OfBytes(int r, int g, int b) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
}
constexpr Color upgradableColor = OfBytes(130, 233, 128), defaultColor = OfBytes(148, 182, 231);
constexpr Color defaultTextColor = OfBytes(255, 255, 231), bonusedTextColor = OfBytes(255, 242, 0);

bool IsLevelStat(const CardStat& stat) {
    return stat.baseMulti == CardStat::levelMarker;
}

}  // namespace

// The order decides: substats win over a text if info is allowed, a text wins over a range, and a
// plain value is what remains.
CardStatWidget::Kind CardStatWidget::KindOf(const CardStat& stat, bool allowsInfo) {
    if (allowsInfo && !stat.substats.empty()) return Kind::Info;
    return !stat.string_value.empty() ? Kind::Label : stat.max_value > 0 ? Kind::MinMax : Kind::Value;
}

void CardStatWidget::SetStat(const CardStat& stat, Kind kind, const StatLevels& levels) {
    // Must come first, because ShowTexts, ShowNumber and InfoValueAt read these fields and not the
    // arguments.
    stat_ = stat, kind_ = kind, levels_ = levels;
    const bool isNumber = kind == Kind::Value || kind == Kind::MinMax;
    statValue->Object().SetActive(isNumber);
    // Label and Info both write into labelValue, so it is shown for whatever isn't a number.
    labelValue->Object().SetActive(!isNumber);
    dash->Object().SetActive(kind == Kind::MinMax);
    maxValue->Object().SetActive(kind == Kind::MinMax);
    infoButton->Object().SetActive(kind == Kind::Info && !stat.substats.empty());
    statBackground->SetColor(stat.IsUpgradable() ? upgradableColor : defaultColor);
    const Color ink = stat.GetMasteryBonus(levels.masteryLevel) > 0 ? bonusedTextColor : defaultTextColor;
    for (const auto& label : {labelValue, dash}) label->SetColor(ink);
    for (const auto& counter : {statValue, maxValue}) counter->amountTxt->SetColor(ink);
    ShowTexts();

    const auto rarity = static_cast<std::uint32_t>(levels.rarity);
    // Without a next level the current one is compared with itself: level 2 and next -1 give 2 and
    // 2, a difference of 0 and thus no text for the change.
    const int next = levels.nextLevel < 1 ? levels.level : levels.nextLevel;
    // The widget is reused, and kinds that set no difference below must not credit that of an
    // earlier statistic.
    diff_ = diffMax_ = 0;
    diffValue->SetText("");
    diffMaxValue->SetText("");
    if (isNumber)
        diff_ = ShowNumber(*statValue, *diffValue, stat.GetValueAtLevel(levels.level, rarity, levels.masteryLevel),
                           stat.GetValueAtLevel(next, rarity, levels.masteryLevel));
    if (kind == Kind::MinMax)
        diffMax_ =
            ShowNumber(*maxValue, *diffMaxValue, stat.GetMaxValueAtLevel(levels.level, rarity, levels.masteryLevel),
                       stat.GetMaxValueAtLevel(next, rarity, levels.masteryLevel));
    // The change is cut to a whole number before it is written: from 8.2 to 10.9 is 2.7, shown as
    // 2. Nothing goes into diff_, as this kind has no visible counter.
    if (kind == Kind::Info)
        diffValue->SetText(ChangeText(std::trunc(InfoValueAt(next) - InfoValueAt(levels.level)),
                                      IsLevelStat(stat) ? "{0:0}" : stat.format));
}

// Shows the present value and the change beside it, and returns the difference that Credit needs
// to reach `next`.
double CardStatWidget::ShowNumber(Collector& counter, Label& change, float value, float next) const {
    counter.SetFormat(FromTheLeft(stat_.format));
    counter.ShowValue(value);
    change.SetText(ChangeText(next - value, stat_.format));
    return double{next} - value;  // a float would be rounded, and the sum could fall short of `next`
}

// A level statistic yields the level itself, moved by its offset and counted from 0. One that
// can't be upgraded gives the same value for every level, so its change is 0.
float CardStatWidget::InfoValueAt(int level) const {
    if (IsLevelStat(stat_)) return static_cast<float>(level + stat_.substatLevelOffset);
    if (!stat_.IsUpgradable()) return stat_.float_value;
    return stat_.GetValueAtLevel(level, static_cast<std::uint32_t>(levels_.rarity), levels_.masteryLevel);
}

// The change with its sign, or an empty text when it rounds to 0. A format that begins with "-" describes a loss: a
// larger value then gets a minus, a smaller one a plus.
std::string CardStatWidget::ChangeText(float change, const std::string& format) {
    // With the format "-{0:0}" a change of 3 is written as -3 and a change of -3 as +3. The
    // format's own sign is cut off so that it doesn't appear twice.
    const bool isLoss = format.starts_with('-');
    const std::string bare = isLoss || format.starts_with('+') ? format.substr(1) : format;
    const auto written = [&](float amount) {
        // A format without a decimal point gets an int, which cuts off the fraction.
        return bare.find('.') == bare.npos ? Format(bare, static_cast<int>(amount)) : Format(bare, amount);
    };
    const std::string amount = written(std::abs(change));
    // Compares the written texts, not the numbers: with "{0:0.0}" a change of 0.04 reads 0.0, just
    // like zero, and is left out.
    return amount == written(0) ? "" : FromTheLeft(((change > 0) != isLoss ? "+" : "-") + amount);
}

// The first branch that fits fills labelValue, so the special cases stand before the general ones.
// A level gets 1 added for display: level 4 with an offset of 2 is shown as 7. For plain numbers
// without a text no branch applies, and the label is hidden then.
void CardStatWidget::ShowTexts() {
    // This statistic's name is a whole sentence with the value in it.
    const bool isTotal = kind_ == Kind::Label && stat_.statId == "AuraTotalEffect";
    statIcon->SetSprite(stat_.picture.empty() ? nullptr : Pictures::Find(stat_.picture));
    statIcon->SetHidden(stat_.picture.empty());
    statName->SetId("stat", isTotal ? "" : stat_.nameLocId);
    if (isTotal)
        labelValue->SetText(Format(Localisation::GetLocaleText("stat", stat_.nameLocId), stat_.float_value));
    else if (kind_ == Kind::Info && IsLevelStat(stat_))
        labelValue->SetText(
            Format(Localisation::GetLocaleText("gui", "cardinfo_level"), InfoValueAt(levels_.level) + 1));
    else if (stat_.string_value == " ")  // the name says everything
        labelValue->SetText("");
    else if (!stat_.string_value.empty())
        labelValue->SetText(Localisation::GetLocaleText("stat", stat_.string_value));
    else if (kind_ == Kind::Info)
        labelValue->SetText(Format(stat_.format, InfoValueAt(levels_.level)));
}

void CardStatWidget::Animate(float speed) {
    // The speed is set before the trigger, so the entrance starts with it.
    SetSpeed(speed);
    auto& animator = *Object().Get<Animator>();
    animator.SetTrigger(GenerateNameHash("show"));
    animator.Advance(0.01f);
}

void CardStatWidget::SetSpeed(float speed) {
    Object().Get<Animator>()->SetFloat(GenerateNameHash("speed"), std::clamp(speed, 1.0f, 10.0f));
}

// Adds the differences of the last SetStat: a value of 240 with a difference of 20 ends at 260.
// Where SetStat left 0, nothing is added.
void CardStatWidget::Credit() {
    statValue->Collect(diff_);
    maxValue->Collect(diffMax_);
}

void CardStatWidget::OnActivate() {
    SimplePoolableObject::OnActivate();
    statValue->Reset();
    maxValue->Reset();
    // Listens only while the row is in use. OnDeactivate ends this, so pooled rows don't rewrite
    // their texts.
    languageChange_ = Localisation::ListenLanguageChange([this] { ShowTexts(); });
}

void CardStatWidget::OnDeactivate() {
    languageChange_.End();
    SimplePoolableObject::OnDeactivate();
}

ELEMENT(CardStatWidget);

}  // namespace Korrund
