/*
 * Fills a text tooltip from its data and limits its size. OnCreated must run before the first
 * SetContentSize, because it reads the maximum width set in the scene. The presenter passes on all
 * values when the view opens and asks for the new position last.
 */
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"

namespace Korrund {

void PopupTooltipText::SetLoc(std::string table, std::string id, std::vector<Value> args) {
    tip->SetIdWithArgs(std::move(table), std::move(id), std::move(args));
}

void PopupTooltipText::OnCreated() {
    defaultWidth_ = tip->Object().Get<LayoutElement>()->max.x;
}

void PopupTooltipText::SetContentSize(Vec2 preferred) {
    // A width of 0 restores the scene's limit, so a width set earlier doesn't stay.
    tip->Object().Get<LayoutElement>()->max.x = preferred.x > 0 ? preferred.x : defaultWidth_;
    content->min.y = preferred.y;
}

void TooltipPresenter::OnViewOpened() {
    view->SetLoc(model.locTable, model.locId, model.locArgs);
    view->SetPosition(model.position);
    view->SetOffset(model.offset);
    view->SetOrientation(model.orientation);
    view->SetPreferedDimension(model.preferedDimension);
    view->UpdatePosition();
}

FAKE_PRESENTER(PopupTooltipText, [](PopupTooltipText& view) {
    view.SetLoc("gallery", "longTip", {});
    view.SetPosition(Vec2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())} / 2);
})

}  // namespace Korrund
