#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

namespace Korrund {

// A tooltip with one text. It is as narrow as that, and no wider than its element may be.
class PopupTooltipText : public PopupTooltip {
public:
    Corvane::Ref<Corvane::LocalizeText> tip;
    PARTS_FROM(PopupTooltip, tip)

    void SetLoc(std::string table, std::string id, std::vector<Corvane::Value> args);

protected:
    void OnCreated() override;
    void SetContentSize(Corvane::Vec2 preferred) override;

private:
    float defaultWidth_ = 0;  // as the scene has it
};
VIEW(PopupTooltipText);

struct TooltipData {
    std::string locTable, locId;
    std::vector<Corvane::Value> locArgs{};
    // Screen pixels from the lower left corner: what it points at, and how far from there it stands.
    Corvane::Vec2 position{}, offset{};
    Corvane::Vec2 preferedDimension{};  // units; 0: as the text wants
    TooltipOrientation orientation{};
};

class TooltipPresenter : public Corvane::Presenter<PopupTooltipText, TooltipData> {
public:
    TooltipPresenter(Corvane::IViewManager& viewManager, TooltipData data) : Presenter(viewManager, std::move(data)) {}

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
