#pragma once

#include <span>

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

ENUM(EPlayerInfoState, init, show, hide)

// A player's card in the intro, in the result and for spectators. State behaviours below it use its states by names
// such as "PlayerInfoWidget.show".
class PlayerInfoWidget : public Component, public IStateMachineDriver {
public:
    Ref<Label> playerName;
    Maybe<Label> clanName, playerLevel, medals;
    Maybe<ClanSymbol> clanLogo;
    Maybe<HeroPortraitWidget> heroImage;
    Maybe<Image> flag;
    Maybe<SceneObject> deckParent;  // its Images show the player's cards
    PARTS(playerName, clanName, playerLevel, medals, clanLogo, heroImage, flag, deckParent)

    IObservableStateMachine* StateMachine() override { return &stateMachine_; }
    void SetState(EPlayerInfoState state) { stateMachine_.SetCurrentState(state); }
    void Show() { SetState(EPlayerInfoState::show); }
    void Hide() { SetState(EPlayerInfoState::hide); }
    MESSAGES(Show, Hide)

    // Shows or hides the objects that contain these texts.
    void ShowMedals(bool shown);
    void ShowLevel(bool shown);

    virtual void SetPlayerInfos(const MatchPlayerDisplay& player);  // sets everything except the deck
    void SetDeck(std::span<const EntityId> cardsId);
    void SetPlayerData(std::string name, const std::string& clan);
    void SetClanLogo(SpritePtr bg, SpritePtr badge, const ClanLogoConfiguration& config);

    void Enabled();
    void Disabled() { languageChange_.End(); }

private:
    void RefreshName();

    EnumStateMachine<EPlayerInfoState> stateMachine_{"PlayerInfoWidget", false, EPlayerInfoState::init};
    std::optional<std::string> playerName_;  // empty: the text of the scene is kept
    Subscription languageChange_;
};

}  // namespace Korrund
