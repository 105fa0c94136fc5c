#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"

#include "Engine/Text/Label.h"

namespace Korrund {

void PopupTooltipText::SetLoc(std::string table, std::string id, std::vector<Corvane::Value> args) {
    tip->SetIdWithArgs(std::move(table), std::move(id), std::move(args));
}

void PopupTooltipText::OnCreated() {
    defaultWidth_ = tip->Object().Get<Corvane::LayoutElement>()->preferred.x;
}

void PopupTooltipText::SetContentSize(Corvane::Vec2 preferred) {
    const float widest = preferred.x > 0 ? preferred.x : defaultWidth_;
    const float text = tip->Object().Get<Corvane::Label>()->PreferredSize().x;
    tip->Object().Get<Corvane::LayoutElement>()->preferred.x = std::min(text, widest);
    content->min.y = preferred.y;
}

void TooltipPresenter::Setup() {
    view->SetLoc(model.locTable, model.locId, model.locArgs);
    view->SetPosition(model.position);
    view->SetOffset(model.offset);
    view->SetOrientation(model.orientation);
    view->SetPreferedDimension(model.preferedDimension);
}

}  // namespace Korrund
