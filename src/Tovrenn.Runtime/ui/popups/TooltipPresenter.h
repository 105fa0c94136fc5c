#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {

// A tooltip with a single text. It is as narrow as possible, and at most as wide as its element in the scene.
class PopupTooltipText : public PopupTooltip {
public:
    Ref<LocalizeText> tip;
    PARTS_FROM(PopupTooltip, tip)

    void SetLoc(std::string table, std::string id, std::vector<Value> args);

protected:
    void OnCreated() override;
    void SetContentSize(Vec2 preferred) override;

private:
    float defaultWidth_ = 0;  // width in the scene
};
VIEW(PopupTooltipText);

struct TooltipData {
    std::string locTable, locId;
    std::vector<Value> locArgs{};
    // In screen pixels: the target from the lower left corner, and the distance of the tooltip from it.
    Vec2 position{}, offset{};
    Vec2 preferedDimension{};  // in units; 0: the size follows the text
    TooltipOrientation orientation{};
};

class TooltipPresenter : public Presenter<PopupTooltipText, TooltipData> {
public:
    TooltipPresenter(IViewManager& viewManager, TooltipData data) : Presenter(viewManager, std::move(data)) {}

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
