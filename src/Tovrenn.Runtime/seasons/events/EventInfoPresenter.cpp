// Shows the rules of an event, on request or when a new event is announced.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

namespace Korrund {

// Gathers the link taps of its rows into one signal, so the presenter connects once however many
// rules the event has.
class PopupEventInfo : public AnimatorView {
public:
    Signal<Vec3, const std::string&> onShowTextInfo;  // a link was tapped: position and id
    Rows<EventInfoWidget> rules;
    PARTS(rules)

    void SetEvent(const EventDescription& event) {
        // Each row's connection goes into the subscriptions that Rows hands over for that row, not
        // into a list kept by the popup.
        rules.Show(event.infos, [this](EventInfoWidget& row, const auto& info, Subscriptions& whileShown) {
            row.SetInfo(info);
            whileShown += row.onShowInfo.Connect([this](auto at, const std::string& id) { onShowTextInfo(at, id); });
        });
    }
};
VIEW(PopupEventInfo);

// Its SetEvent hides the one of PopupEventInfo and calls it first for the rules. A call through
// the base type would leave the name and pictures unset.
class PopupNewEvent : public PopupEventInfo {
public:
    Ref<Image> eventBackgroundImage, eventIcon;
    Ref<LocalizeText> eventNameLabel;
    PARTS_FROM(PopupEventInfo, eventBackgroundImage, eventIcon, eventNameLabel)

    void SetEvent(const EventDescription& event) {
        PopupEventInfo::SetEvent(event);
        // The explicit std::pair fixes the element type, which lets the second entry be written in
        // bare braces. An empty picture hides its image instead of being looked up.
        for (const auto& [image, picture] :
             {std::pair(eventBackgroundImage, event.background), {eventIcon, event.icon}}) {
            image->Object().SetActive(!picture.empty());
            if (!picture.empty()) image->SetSprite(Pictures::Find(picture));
        }
        eventNameLabel->SetId("gui", event.EventNameId());
    }
};
VIEW(PopupNewEvent);

namespace {

// Serves both popups. The template parameter decides which SetEvent is called, so each view fills
// its own parts.
template <class View>
class EventRulesPresenter : public PopupPresenter<View> {
public:
    EventRulesPresenter(const ScreenContext& context, const std::string& assetId) : PopupPresenter<View>(context) {
        // The callback holds the shared description rather than this, so it can still write its
        // result if the presenter is gone. A failed load stores an empty description.
        this->AddDependantOperation(ContentInstancier::GetEventDescription(
            assetId, [kept = description_](auto loaded) { *kept = loaded ? *loaded : EventDescription(); }));
    }

private:
    void OnViewOpened() override {
        // An empty name stands for a failed load, and the view is then left unfilled.
        if (!description_->name.empty()) this->view->SetEvent(*description_);
        this->untilClosed += this->view->onShowTextInfo.Connect([this](Vec3 at, const std::string& id) {
            if (!id.empty()) ShowQuestLinkTooltip(tooltip_, this->Context(), {at.x, at.y}, id);
        });
    }

    // Member initialisers run before the constructor's body, so the capture there already finds an
    // object to share.
    const std::shared_ptr<EventDescription> description_ = std::make_shared<EventDescription>();
    PopupSlot tooltip_{*this};
};

EventDescription SampleEvent() {
    return {"event_frograin",
            "figure/frog",
            "banner/event_frograin",
            "icon/star",
            {{"figure/frog", "event_frograin_rule", true}, {"art/trophy-cup", "event_levels_rule", false}}};
}

}  // namespace

void ShowEventInfo(PopupSlot& slot, const ScreenContext& context, const std::string& assetId) {
    slot.Show(std::make_shared<EventRulesPresenter<PopupEventInfo>>(context, assetId));
}

void ShowNewEvent(PopupSlot& slot, const ScreenContext& context, const std::string& assetId,
                  std::function<void()> closed) {
    slot.Show(std::make_shared<EventRulesPresenter<PopupNewEvent>>(context, assetId), std::move(closed));
}

FAKE_PRESENTER(PopupEventInfo, [](PopupEventInfo& view) { view.SetEvent(SampleEvent()); })
FAKE_PRESENTER(PopupNewEvent, [](PopupNewEvent& view) { view.SetEvent(SampleEvent()); })

}  // namespace Korrund
