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
class CardStatWidget : public SimplePoolableObject {
public:
    enum class Kind { Value, MinMax, Label, Info };  // Info has a button for the statistics of a unit
    static Kind KindOf(const CardStat& stat, bool allowsInfo);

    Ref<Panel> statBackground;
    Ref<Image> statIcon;
    Ref<LocalizeText> statName;
    Ref<Collector> statValue, maxValue;
    Ref<Label> labelValue, diffValue, diffMaxValue, dash;
    Ref<Button> infoButton;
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
    double ShowNumber(Collector& counter, Label& change, float value, float next) const;
    float InfoValueAt(int level) const;
    static std::string ChangeText(float change, const std::string& format);

    CardStat stat_;
    Kind kind_ = Kind::Value;
    StatLevels levels_;
    double diff_ = 0, diffMax_ = 0;
    Subscription languageChange_;
};

}  // namespace Korrund
