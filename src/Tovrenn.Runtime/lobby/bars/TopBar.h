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

// The bar at the top of the lobby, with the player's name, level and resources. It only displays values and sends
// events for taps.
class TopBar : public Component {
public:
    Signal<> onExpFull, onMenu, onMoreGold, onMoreGems, onMoreHeroTokens, onShowProfile;
    Signal<Vec2> onShowExp;  // gets the gauge's position on the screen
    Signal<std::uint32_t> onGoldChange, onGemsChange, onHeroTokensChange, onXpChange;  // the displayed value

    Ref<SceneObject> strip;  // contains all parts that can be hidden
    Ref<Button> profileBtn, expBtn, moreGoldBtn, moreGemsBtn, moreHeroTokensBtn, menuBtn;
    Ref<Avatar> avatar;
    Ref<SceneObject> levelSign;
    Ref<Label> level;
    Ref<FlyingCounter> exp, gold, diamond, heroTokens;
    Maybe<NotificationBadge> badge;
    PARTS(strip, profileBtn, expBtn, moreGoldBtn, moreGemsBtn, moreHeroTokensBtn, menuBtn, avatar, levelSign, level,
          exp, gold, diamond, heroTokens, badge)

    // The first value of each counter is shown at once. Later increases fly in, and decreases are counted down.
    void SetXp(int xp) { Count(*exp, xp); }
    void SetGold(int amount) { Count(*gold, amount); }
    void SetGems(int amount) { Count(*diamond, amount); }
    void SetHeroTokens(int amount) { Count(*heroTokens, amount); }
    void ShowBalance(int goldNow, int gemsNow, int heroTokensNow);  // without animation
    void SetXpMin(int xp) { Gauge().SetOffset(xp); }                // experience at which the level begins
    void SetXpMax(int xp) { Gauge().SetLimit(xp); }
    void SetLevel(int shown);
    void SetAvatar(const std::string& id) { avatar->SetID(id); }
    void SetShowHeroTokens(bool show) { heroTokens->Object().SetActive(show); }
    void SetHideOptions(bool hide);
    void SetHasShop(bool has);  // false: nothing leads there
    SceneObject& GetMenuButton() const { return menuBtn->Object(); }

    // The menu's badge shows how many of these three are true.
    bool HasUnreadMessages() const { return hasUnreadMessages_; }
    bool HasNews() const { return hasNews_; }
    bool HasCommunityReward() const { return hasCommunityReward_; }
    void SetHasUnreadMessages(bool has) { SetMenuFlag(hasUnreadMessages_, has); }
    void SetHasNews(bool has) { SetMenuFlag(hasNews_, has); }
    void SetHasCommunityReward(bool has) { SetMenuFlag(hasCommunityReward_, has); }

    bool Visible() const { return visible_; }  // false at first
    void SetVisible(bool visible);
    void Show(std::function<void()> onOpened, bool immediate);
    void Hide();
    bool Interactable() const;
    void SetInteractable(bool interactable);

    void SetAlpha(float alpha);       // until a popup needs the bar
    void SetTopDrawOrder(int order);  // sorting order of the bar above a popup
    void SetForceDrawOnTop(bool force);
    void SetShowInfo(bool show);  // false: above a popup the bar only displays and can't be used

    void Created();
    void OnOpened();  // called by its animator
    MESSAGES(OnOpened)

private:
    LimitedCollector& Gauge() const;
    void Count(FlyingCounter& counter, int value);
    static void MakeRoom(FlyingCounter& counter, int value);
    Routine Reward(Ref<FlyingCounter> counter, int quantity);
    void RefreshDrawOrder();
    void SetMenuFlag(bool& flag, bool value);

    Subscriptions clicks_;
    std::function<void()> onOpened_;
    bool visible_ = false, hasLevel_ = false, hideOptions_ = false, hasShop_ = true;
    bool hasUnreadMessages_ = false, hasNews_ = false, hasCommunityReward_ = false;
    bool forceDrawOnTop_ = false, showInfo_ = true;
    int topDrawOrder_ = 0;
    double lastEmitTime_ = std::numeric_limits<double>::lowest();  // time of the last flight of any counter
};

}  // namespace Korrund
