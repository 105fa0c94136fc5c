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

class TeamMemberSlot : public Component {
public:
    Ref<Label> playerName;
    Ref<HeroPortraitWidget> hero;
    Maybe<Button> profilBtn;
    Maybe<Avatar> avatar;
    Maybe<Label> clanName;
    Maybe<ClanSymbol> clanSymbol;
    PARTS(playerName, hero, profilBtn, avatar, clanName, clanSymbol)

    void SetMemberData(const TeamMemberData& member);
};

ENUM(EFriendlySlotState, available, player, join)

// A place that may still be free.
class FriendlyTeamMemberSlot : public TeamMemberSlot {
public:
    using EState = EFriendlySlotState;

    Ref<Button> joinBtn;
    Ref<StateSelector> slotState;
    PARTS_FROM(TeamMemberSlot, joinBtn, slotState)

    void SetState(EState state) { slotState->SetState(std::string(EnumName(state))); }
};

// A place with the cards that the player brings, unless the event deals them.
class CoopMemberSlot : public TeamMemberSlot {
public:
    Ref<Button> heroBtn;
    Rows<ProfilCardWidget> cards;
    Ref<SceneObject> cardsGo, randomGo;
    PARTS_FROM(TeamMemberSlot, heroBtn, cards, cardsGo, randomGo)

    void SetMemberData(const TeamMemberData& member);
};

}  // namespace Korrund
