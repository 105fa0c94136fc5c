#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/stats/CardStat.h"

namespace Korrund {

// The level for which statistics are shown, from 0. A next level below 1 means that no change is shown.
struct StatLevels {
    RarityMode rarity = RarityMode::Common;
    int masteryLevel = 0, level = 0, nextLevel = -1;
};

// One statistic of a card, with the change at the next level: the template StatRow.
class CardStatWidget : public Corvane::SimplePoolableObject {
public:
    enum class Kind { Value, MinMax, Label, Info };  // Info has a button for the statistics of a unit
    static Kind KindOf(const CardStat& stat, bool allowsInfo);

    Corvane::Ref<Corvane::Panel> statBackground;
    Corvane::Ref<Corvane::Image> statIcon;
    Corvane::Ref<Corvane::LocalizeText> statName;
    Corvane::Ref<Corvane::Collector> statValue, maxValue;
    Corvane::Ref<Corvane::Label> labelValue, diffValue, diffMaxValue, dash;
    Corvane::Ref<Corvane::Button> infoButton;
    PARTS(statBackground, statIcon, statName, statValue, maxValue, labelValue, diffValue, diffMaxValue, dash,
          infoButton)

    const CardStat& Stat() const { return stat_; }
    void SetStat(const CardStat& stat, Kind kind, const StatLevels& levels);

    void Animate(float speed);   // plays the entrance; its animator then calls Credit()
    void SetSpeed(float speed);  // 1 to 10
    void Credit();               // counts the numbers up to those of the next level
    MESSAGES(Credit, SetSpeed)

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void ShowTexts();
    float ShowNumber(Corvane::Collector& counter, Corvane::Label& change, float value, float next) const;
    float InfoValueAt(int level) const;
    static std::string ChangeText(float change, const std::string& format);

    CardStat stat_;
    Kind kind_ = Kind::Value;
    StatLevels levels_;
    float diff_ = 0, diffMax_ = 0;
    Corvane::Subscription languageChange_;
};

}  // namespace Korrund
