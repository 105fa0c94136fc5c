/*
 * Passes the presenters' data to the widgets of the spectators' windows and turns clicks into
 * signals. A card widget remembers what it shows, so when a longer list arrives, just the added
 * cards are announced as new. In a team panel, a player's toggle reports his selection, the panel
 * deselects the other one and then informs the presenter.
 */
#include "Tovrenn.Runtime/match/watch/SpectateWindows.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"

namespace Korrund {
namespace {

constexpr const char *NewCardEvent = "onNewCard", *PlayCardEvent = "onPlayCard";

}  // namespace

// --- cards

void MatchSpectatePlayerCard::SetCardData(const MatchCardData* data) {
    // Compared before data_ is overwritten. The same card passed again keeps its text and picture
    // and sends no event, but after being hidden it counts as new.
    const bool isNew = data && (!data_ || data_->assetId != data->assetId);
    data_ = data ? std::optional(*data) : std::nullopt;
    Object().SetActive(data != nullptr);
    if (!isNew) return;
    energyCost->SetText(std::to_string(data->commandPoints));
    basecard->SetSprite(CardRenderer::GetCard(data->staticId));
    VisualEvent(Object(), NewCardEvent).Execute();
}

void MatchSpectatePlayerCard::Play() {
    VisualEvent(Object(), PlayCardEvent).Execute();
}

std::vector<std::string> MatchSpectatePlayerCard::GetEventNames() const {
    return {NewCardEvent, PlayCardEvent};
}
ELEMENT(MatchSpectatePlayerCard);

void WatchedPlayerWidget::SetPlayerInfos(const MatchPlayerDisplay& player) {
    PlayerInfoWidget::SetPlayerInfos(player);
    clanName->Object().SetActive(!player.clanName.empty());  // without a clan, the player's name uses this space
}

void WatchedPlayerWidget::SetCardsData(std::span<const MatchCardData> cards) {
    auto next = cards.begin();
    // Cards fill the widgets in order: three cards for eight widgets leave five hidden. Cards
    // beyond the last widget aren't shown.
    for (MatchSpectatePlayerCard* card : deckParent->GetAllInChildren<MatchSpectatePlayerCard>())
        card->SetCardData(next == cards.end() ? nullptr : &*next++);
}

void WatchedPlayerWidget::PlayCard(EntityId played) {
    // Stops at the first widget with this card, and does nothing if none shows it.
    for (MatchSpectatePlayerCard* card : deckParent->GetAllInChildren<MatchSpectatePlayerCard>())
        if (card->Shows(played)) return card->Play();
}

// --- players

void MatchSpectatePlayerWidget::SetCommandPoints(float points) {
    // Fractions are kept here, while the teammates' widget counts whole points.
    energyBar->SetEnergy(std::clamp(points, 0.0f, EnergyBar::Capacity));
}
ELEMENT(MatchSpectatePlayerWidget);

void MatchTeamSpectatePlayerWidget::Created() {
    toggle->mark = chosen;
    changes_ = toggle->onValueChanged.Connect([this](bool isOn) {
        deckParent->SetActive(isOn);
        if (isOn) onSelected();
    });
}

void MatchTeamSpectatePlayerWidget::SetSelected(bool selected) {
    toggle->SetOn(selected);
    // Set here as well as in the toggle's handler, so that the row is right whether or not SetOn
    // reports a change.
    deckParent->SetActive(selected);
}

void MatchTeamSpectatePlayerWidget::SetCommandPoints(float points) {
    const int whole = static_cast<int>(std::clamp(points, 0.0f, EnergyBar::Capacity));
    // 4.2 is shown as 4, 4.9 then changes nothing, and 5.1 collects 1. Spent points give a
    // negative difference, such as -3 from 7 to 4. The first call has no earlier value and shows
    // the number directly.
    const std::optional<int> last = std::exchange(lastCmdPts_, whole);
    if (!last)
        energy->ShowValue(whole);
    else if (whole != *last)
        energy->Collect(whole - *last);
}
ELEMENT(MatchTeamSpectatePlayerWidget);

void MatchSpectateTeamPanel::Created() {
    // Done before the connections exist, so the initial selection raises no onSelectionChanged.
    SetActivePlayerIndex(0);
    for (std::size_t i = 0; i < players.size(); i++)
        selections_ += players[i]->onSelected.Connect([this, i] {
            // The index must change before the signal, because the listener asks for the active
            // player.
            SetActivePlayerIndex(i);
            onSelectionChanged();
        });
}

void MatchSpectateTeamPanel::SetActivePlayerIndex(std::size_t index) {
    // at() throws for a wrong index before active_ changes. Deselecting the others afterwards
    // raises no onSelected, as their handlers signal only when switched on.
    players.at(index)->SetSelected(true);
    active_ = index;
    for (std::size_t i = 0; i < players.size(); i++)
        if (i != index) players[i]->SetSelected(false);
}

void MatchSpectateTeamPanel::SetTeamData(std::span<const MatchPlayerDisplay> team) {
    for (std::size_t i = 0; i < players.size(); i++) {
        players[i]->Object().SetActive(i < team.size());
        if (i < team.size()) players[i]->SetPlayerInfos(team[i]);
    }
}

void MatchSpectateTeamPanel::SetCommandPoints(std::span<const float> points) {
    for (std::size_t i = 0; i < std::min(players.size(), points.size()); i++) players[i]->SetCommandPoints(points[i]);
}
ELEMENT(MatchSpectateTeamPanel);

// --- the result

void MatchSpectateResultWindow::OnCreated() {
    MatchEventTeamResultWindow::OnCreated();
    for (const auto& button : {cancelBtn, cancelSpectateBtn})
        cancels_ += button->onClick.Connect([this] { onCancel(); });
}

void MatchSpectateResultWindow::SetWinners(std::span<const MatchPlayerDisplay> team) {
    std::string names;
    // Two winners become "A & B". A draw leaves the text blank, whatever the team contains.
    for (const MatchPlayerDisplay& player : team) names += (names.empty() ? "" : " & ") + player.name;
    winners->SetPlainText(Result() == EMatchResult::draw ? "" : names);
}

void MatchSpectateResultWindow::SetEventIcon(const SpritePtr& icon) {
    eventIcon->SetSprite(icon);
    eventIcon->SetEnabled(icon != nullptr);
    plainIcon->SetActive(!icon);
}

}  // namespace Korrund
