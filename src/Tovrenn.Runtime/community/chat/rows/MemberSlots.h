#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/cards/ProfilCardWidget.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

// The players' places in the chat's rows for matches.

namespace Korrund {

class TeamMemberSlot : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> playerName;
    Corvane::Ref<HeroPortraitWidget> hero;
    Corvane::Maybe<Corvane::Button> profilBtn;
    Corvane::Maybe<Avatar> avatar;
    Corvane::Maybe<Corvane::Label> clanName;
    Corvane::Maybe<ClanSymbol> clanSymbol;
    PARTS(playerName, hero, profilBtn, avatar, clanName, clanSymbol)

    void SetMemberData(const TeamMemberData& member);
};

ENUM(EFriendlySlotState, available, player, join)

// A place that may still be free.
class FriendlyTeamMemberSlot : public TeamMemberSlot {
public:
    using EState = EFriendlySlotState;

    Corvane::Ref<Corvane::Button> joinBtn;
    Corvane::Ref<Corvane::StateSelector> slotState;
    PARTS_FROM(TeamMemberSlot, joinBtn, slotState)

    void SetState(EState state) { slotState->SetState(std::string(Corvane::EnumName(state))); }
};

// A place with the cards that the player brings, unless the event deals them.
class CoopMemberSlot : public TeamMemberSlot {
public:
    Corvane::Ref<Corvane::Button> heroBtn;
    Corvane::Rows<ProfilCardWidget> cards;
    Corvane::Ref<Corvane::SceneObject> cardsGo, randomGo;
    PARTS_FROM(TeamMemberSlot, heroBtn, cards, cardsGo, randomGo)

    void SetMemberData(const TeamMemberData& member);
};

}  // namespace Korrund
