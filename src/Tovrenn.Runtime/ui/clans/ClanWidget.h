#pragma once

#include <functional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// A clan in a list: the template ClanRow. Other templates only need the label `clanName`.
class ClanWidget : public SimplePoolableObject {
public:
    std::function<void()> onClick;

    Ref<Label> clanName;
    Maybe<Label> totalMedals, memberCount, clanLevel;
    Maybe<CountryFlag> flag;
    Maybe<ClanSymbol> clanSymbol;
    Maybe<SceneObject> ownGround;  // background for the player's own clan
    Maybe<Button> button;
    PARTS(clanName, totalMedals, memberCount, clanLevel, flag, clanSymbol, ownGround, button)

    void SetData(const ClanProfilData& clan);
    void Created();

private:
    Subscription click_;
};

}  // namespace Korrund
