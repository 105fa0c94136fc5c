#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"

namespace Korrund {

// A member's or an applicant's row in a clan's profile.
class ClanMemberWidget : public SimplePoolableObject {
public:
    std::function<void()> onClick;

    Ref<Button> button;
    Ref<Label> memberName, medals, rank, skulls, lastOnline;
    Ref<LocalizeText> role;
    Ref<Avatar> avatar;
    Ref<CountryFlag> flag;
    Ref<StateSelector> status;  // "online", "offline", "battle"
    Ref<StateSelector> detail;  // "skullGroup", "lockGroup", "activityGroup" or none
    Ref<Countdown> lockTimer;
    Ref<SceneObject> ownGround, creatorStar, spectateGroup;
    PARTS(button, memberName, medals, rank, skulls, lastOnline, role, avatar, flag, status, detail, lockTimer,
          ownGround, creatorStar, spectateGroup)

    // `showActivity`: shows when the member was last online, instead of his skulls.
    void SetData(const ClanMemberData& member, int position, bool showActivity);
    void Created();

private:
    Subscription click_;
};

}  // namespace Korrund
