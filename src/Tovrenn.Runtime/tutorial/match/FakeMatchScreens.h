#pragma once

#include <optional>

#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Runtime/match/chat/MatchChatWindow.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogPresenter.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueMatchView.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"

// The views around the window of a match without the servers. The manager disposes their presenters before the match.

namespace Korrund {

// Interface of the windows that a manager shows while its match is running.
class IFakeMatchPresenter {
public:
    virtual ~IFakeMatchPresenter() = default;
    virtual void OnUpdate() {}  // called after each step of the match
    virtual void MarkAsHero(MatchEntity& entity) = 0;
};

// Shows the health bars. A preview shows nothing else; there the bars are drawn by the preview's camera.
class FakeMatchUnitsPresenter : public Presenter<MatchUnitsView>, public IFakeMatchPresenter {
public:
    explicit FakeMatchUnitsPresenter(FakeMatchManager& manager);
    void MarkAsHero(MatchEntity& entity) override;

private:
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;
    void ShowInfo(MatchEntity& entity);

    FakeMatchManager& matchManager_;
};

// Shows the speech bubbles, which follow who speaks.
class FakeMatchChatPresenter : public Presenter<MatchChatWindow> {
public:
    explicit FakeMatchChatPresenter(FakeMatchManager& manager);
    void Say(const MatchEntity& entity, const std::string& sentence);

private:
    void Setup() override { view->SetShowChatButton(false); }
    void OnViewOpened() override;
    void FollowSpeaker();
    static Vec2 MouthOf(const MatchEntity& entity);  // a point of the screen

    FakeMatchManager& matchManager_;
    std::uint64_t speaker_ = 0;  // objectId
};

// Shows the hints. The settings of the cinematic bars and the fog are stored until the view is loaded.
class FakeMatchFtuePresenter : public Presenter<FtueMatchView> {
public:
    explicit FakeMatchFtuePresenter(IViewManager& views);

    void SetCinematic(bool on);
    void SetFogTo(float yPosition);
    void ShowDropCardAtPos(const SpritePtr& card, Vec2 screenPos, Vec2 targetPos);
    void HideDropCard();
    void ShowPointAt(Vec3 worldPos);
    void HidePointing();

private:
    void OnViewOpened() override;

    bool cinematicMode_ = false;
    float fogPosition_ = 0;
};

class FakeMatchDialogPresenter : public DialogPresenter {
public:
    using DialogPresenter::DialogPresenter;

private:
    void OnViewOpened() override;
};

// Shows the stars and a chest; these matches give no other rewards.
class FakeMatchResultPresenter : public Presenter<MatchResultWindow> {
public:
    FakeMatchResultPresenter(IViewManager& views, FakeMatchResult result, std::string rewardAssetId);

private:
    void Setup() override;
    void OnViewOpened() override;

    const FakeMatchResult result_;
    const std::string rewardAssetId_;
    std::shared_ptr<const AssetMap> heroMap_;
};

}  // namespace Korrund
