#pragma once

#include <functional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// A clan in a list: the template ClanRow. Other templates only need the label `clanName`.
class ClanWidget : public Corvane::SimplePoolableObject {
public:
    std::function<void()> onClick;

    Corvane::Ref<Corvane::Label> clanName;
    Corvane::Maybe<Corvane::Label> totalMedals, memberCount, clanLevel;
    Corvane::Maybe<CountryFlag> flag;
    Corvane::Maybe<ClanSymbol> clanSymbol;
    Corvane::Maybe<Corvane::SceneObject> ownGround;  // background for the player's own clan
    Corvane::Maybe<Corvane::Button> button;
    PARTS(clanName, totalMedals, memberCount, clanLevel, flag, clanSymbol, ownGround, button)

    void SetData(const ClanProfilData& clan);
    void Created();

private:
    Corvane::Subscription click_;
};

}  // namespace Korrund
