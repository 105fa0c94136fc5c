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
class ClanMemberWidget : public Corvane::SimplePoolableObject {
public:
    std::function<void()> onClick;

    Corvane::Ref<Corvane::Button> button;
    Corvane::Ref<Corvane::Label> memberName, medals, rank, skulls, lastOnline;
    Corvane::Ref<Corvane::LocalizeText> role;
    Corvane::Ref<Avatar> avatar;
    Corvane::Ref<CountryFlag> flag;
    Corvane::Ref<Corvane::StateSelector> status;  // "online", "offline", "battle"
    Corvane::Ref<Corvane::StateSelector> detail;  // "skullGroup", "lockGroup", "activityGroup" or none
    Corvane::Ref<Countdown> lockTimer;
    Corvane::Ref<Corvane::SceneObject> ownGround, creatorStar, spectateGroup;
    PARTS(button, memberName, medals, rank, skulls, lastOnline, role, avatar, flag, status, detail, lockTimer,
          ownGround, creatorStar, spectateGroup)

    // `showActivity`: shows when the member was last online, instead of his skulls.
    void SetData(const ClanMemberData& member, int position, bool showActivity);
    void Created();

private:
    Corvane::Subscription click_;
};

}  // namespace Korrund
