/*
 * Shows the card of an event and derives its state from the server's time, the dates and the
 * required league. SetRequiredLeague and SetDates store their values and call Refresh, which
 * updates countdown, brightness and state together. The countdown calls Refresh again when it runs
 * out, which moves the card on from the start to the end of the event.
 */
#include "Tovrenn.Runtime/ui/events/EventWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

void ShowPicture(Image& image, const std::string& name) {
    image.SetEnabled(!name.empty());
    if (!name.empty()) image.SetSprite(Pictures::Find(name));
}

}  // namespace

void EventWidget::Created() {
    subscriptions_ += enterBtn->onClick.Connect([this] {
        if (onOpen) onOpen();
    });
    subscriptions_ += infoBtn->onClick.Connect([this] {
        if (onInfo) onInfo();
    });
    // The league's name is passed as finished text, so it has to be looked up again in the new
    // language.
    subscriptions_ += Localisation::ListenLanguageChange([this] { ShowLockedText(); });
    countdown->onTimeReached = [this] { Refresh(); };
}

void EventWidget::SetEventName(const std::string& id, const std::string& table) {
    eventName->SetId(table, id);
}

void EventWidget::SetEventDescriptionId(const std::string& id) {
    if (description) description->SetId("quests", id);
}

void EventWidget::SetArtwork(const std::string& backgroundName, const std::string& iconName) {
    ShowPicture(*background, backgroundName);
    ShowPicture(*icon, iconName);
}

void EventWidget::SetRequiredLeague(std::string assetId) {
    requiredLeague_ = std::move(assetId);
    ShowLockedText();
    Refresh();
}

void EventWidget::ShowLockedText() {
    if (requiredLeague_.empty()) return;
    const std::string league = Localisation::GetLocaleText("item", requiredLeague_ + "_name");
    lockedText->SetIdWithArgs("gui", "event_locked", {league});
}

void EventWidget::SetDates(Time start, Time end) {
    start_ = start;
    end_ = end;
    Refresh();
}

void EventWidget::SetPoolSize(int size) {
    if (poolSize) poolSize->SetText(Format("{0:N0}", size));
}

void EventWidget::Refresh() {
    using enum EEventStates;
    const Time now = PluginManager::ServerTime();
    // Equality counts as reached, so a refresh at the exact moment of start_ or end_ already sees
    // the next state.
    const bool hasStarted = start_ <= now, hasEnded = end_ <= now;
    countdownGroup->SetActive(!hasEnded);
    if (!hasEnded) {
        countdown->SetEta(hasStarted ? end_ : start_);
        countdownLabel->SetId("gui", hasStarted ? "event_ends_in" : "event_starts_in");
    }
    // Depends on the dates alone: a locked event that is running is shown at full brightness.
    const float light = hasStarted && !hasEnded ? 1 : 0.3f;
    background->SetColor({light, light, light, 1});
    // The order matters: a missing league outranks the dates, and hasEnded comes before hasStarted
    // because an event that has ended has also started.
    state_ = !requiredLeague_.empty() ? locked : hasEnded ? completed : hasStarted ? active : soon;
    state->SetState(std::string(EnumName(state_)));
    // Called last, so a listener that asks State() gets the new value.
    if (onRefreshed) onRefreshed(state_);
}

ELEMENT(EventWidget);

}  // namespace Korrund
