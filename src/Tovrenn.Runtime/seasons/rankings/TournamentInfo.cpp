// The rules of a tournament. Links in the text show the cards that they stand for.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

namespace Korrund {

class PopupTournamentInfo : public AnimatorView {
public:
    Ref<EventInfoWidget> widget;
    PARTS(widget)

    void SetEventDescriptionId(std::string id) { widget->SetInfo({"", std::move(id)}); }
};
VIEW(PopupTournamentInfo);
FAKE_PRESENTER(PopupTournamentInfo, [](PopupTournamentInfo& view) { view.SetEventDescriptionId("flock_desc"); })

namespace {

// Hands the rules' id to the widget when the view opens, and answers the widget's links with a
// tooltip over the popup.
class TournamentInfoPresenter : public PopupPresenter<PopupTournamentInfo> {
public:
    TournamentInfoPresenter(const ScreenContext& context, std::string rulesId)
        : PopupPresenter(context), eventDescriptionId_(std::move(rulesId)) {}

protected:
    void OnViewOpened() override {
        view->SetEventDescriptionId(eventDescriptionId_);
        // The widget also reports presses that hit no link, with an empty text, and those open
        // nothing. The tooltip is placed in two dimensions, so the z of the position is dropped.
        untilClosed += view->widget->onShowInfo.Connect([this](Vec3 at, const std::string& link) {
            if (!link.empty()) ShowQuestLinkTooltip(tooltip_, Context(), {at.x, at.y}, link);
        });
    }

private:
    const std::string eventDescriptionId_;
    PopupSlot tooltip_{*this};
};

}  // namespace

void ShowTournamentInfo(PopupSlot& slot, const ScreenContext& context, std::string rulesId) {
    slot.Show(std::make_shared<TournamentInfoPresenter>(context, std::move(rulesId)));
}

}  // namespace Korrund
