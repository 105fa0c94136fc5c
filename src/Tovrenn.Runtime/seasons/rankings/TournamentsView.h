#pragma once

#include <span>

#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Input/Selectable.h"
#include "Tovrenn.Runtime/ui/events/EventWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"
#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

// A card with the player's rank.
class TournamentCardRow : public Component {
public:
    Ref<EventWidget> card;
    Ref<LocalizeText> standing;
    PARTS(card, standing)
};

// The last page of the lobby. Its first segment contains the season and the tournaments, the second one the events.
class TournamentsView : public BasePage {
public:
    struct Card {
        ETournamentType type = ETournamentType::Season;
        std::string assetId;  // asset id of the league, or the tournament's name
        std::string nameLocId, descriptionLocId{};
        std::string background{}, icon{};  // names of pictures
        Time start, end;
        bool unlocked = true;
        int rewardPool = 0;
        int score = 0;
        int rank = -1;  // from 0; -1 until it is known
    };

    Signal<int> onOpenEvent, onShowEventInfo;  // gets the index of the card
    Signal<> onSegmentChanged;

    Ref<Toggle> tournamentsToggle, eventsToggle;
    Ref<SceneObject> tournamentsSegment, eventsSegment;
    Rows<TournamentCardRow> cards;
    PARTS(tournamentsToggle, eventsToggle, tournamentsSegment, eventsSegment, cards)

    void SetEvents(std::span<const Card> events);
    bool ShowsEvents() const { return showsEvents_; }
    void ShowEvents() { eventsToggle->SetOn(true); }
    bool HasOwnGround() const override { return true; }

protected:
    void OnCreated() override;

private:
    void ShowSegment(bool events);

    bool showsEvents_ = false;
    Subscriptions toggles_;
};

}  // namespace Korrund
