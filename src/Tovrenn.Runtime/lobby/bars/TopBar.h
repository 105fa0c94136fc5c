#pragma once

#include <limits>
#include <string>

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

namespace Korrund {

// Who the player is and what he has, across the top of the lobby. It only shows what it is told, and tells of taps.
class TopBar : public Corvane::Component {
public:
    Corvane::Signal<> onExpFull, onMenu, onMoreGold, onMoreGems, onMoreHeroTokens, onShowProfile;
    Corvane::Signal<Corvane::Vec2> onShowExp;  // with the gauge's place on the screen
    Corvane::Signal<std::uint32_t> onGoldChange, onGemsChange, onHeroTokensChange, onXpChange;  // what is shown

    Corvane::Ref<Corvane::SceneObject> strip;  // all that comes and goes
    Corvane::Ref<Corvane::Button> profileBtn, expBtn, moreGoldBtn, moreGemsBtn, moreHeroTokensBtn, menuBtn;
    Corvane::Ref<Avatar> avatar;
    Corvane::Ref<Corvane::SceneObject> levelSign;
    Corvane::Ref<Corvane::Label> level;
    Corvane::Ref<FlyingCounter> exp, gold, diamond, heroTokens;
    Corvane::Maybe<Corvane::NotificationBadge> badge;
    PARTS(strip, profileBtn, expBtn, moreGoldBtn, moreGemsBtn, moreHeroTokensBtn, menuBtn, avatar, levelSign, level,
          exp, gold, diamond, heroTokens, badge)

    // The first value of a counter is shown at once; after that rises fly in and falls count down.
    void SetXp(int xp) { Count(*exp, xp); }
    void SetGold(int amount) { Count(*gold, amount); }
    void SetGems(int amount) { Count(*diamond, amount); }
    void SetHeroTokens(int amount) { Count(*heroTokens, amount); }
    void ShowBalance(int goldNow, int gemsNow, int heroTokensNow);  // at once, without any motion
    void SetXpMin(int xp) { Gauge().SetOffset(xp); }  // where the level begins
    void SetXpMax(int xp) { Gauge().SetLimit(xp); }
    void SetLevel(int shown);
    void SetAvatar(const std::string& id) { avatar->SetID(id); }  // empty: none is shown
    void SetShowHeroTokens(bool show) { heroTokens->Object().SetActive(show); }
    void SetHideOptions(bool hide);
    Corvane::SceneObject& GetMenuButton() const { return menuBtn->Object(); }

    // The menu's badge counts how many of these hold.
    bool HasUnreadMessages() const { return hasUnreadMessages_; }
    bool HasNews() const { return hasNews_; }
    bool HasCommunityReward() const { return hasCommunityReward_; }
    void SetHasUnreadMessages(bool has) { SetMenuFlag(hasUnreadMessages_, has); }
    void SetHasNews(bool has) { SetMenuFlag(hasNews_, has); }
    void SetHasCommunityReward(bool has) { SetMenuFlag(hasCommunityReward_, has); }

    bool Visible() const { return visible_; }  // not at first
    void SetVisible(bool visible);
    void Show(std::function<void()> onOpened, bool immediate);
    void Hide();
    bool Interactable() const;
    void SetInteractable(bool interactable);

    void SetTopDrawOrder(int order);  // its sorting order while it lies above a popup
    void SetForceDrawOnTop(bool force);
    void SetShowInfo(bool show);  // whether it can be used while it does

    void Created();
    void OnOpened();  // called by its animator
    MESSAGES(OnOpened)

private:
    Corvane::LimitedCollector& Gauge() const;
    void Count(FlyingCounter& counter, int value);
    Corvane::Routine Reward(Corvane::Ref<FlyingCounter> counter, int quantity);
    void RefreshDrawOrder();
    void SetMenuFlag(bool& flag, bool value);

    Corvane::Subscriptions clicks_;
    std::function<void()> onOpened_;
    bool visible_ = false, hasLevel_ = false, hideOptions_ = false;
    bool hasUnreadMessages_ = false, hasNews_ = false, hasCommunityReward_ = false;
    bool forceDrawOnTop_ = false, showInfo_ = true;
    int topDrawOrder_ = 0;
    double lastEmitTime_ = std::numeric_limits<double>::lowest();  // of any counter
};

}  // namespace Korrund
