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

// The views around the window of a match without the servers. A manager ends its presenters before its match.

namespace Korrund {

// What a manager shows while its match runs.
class IFakeMatchPresenter {
public:
    virtual ~IFakeMatchPresenter() = default;
    virtual void OnUpdate() {}  // after each step of the match
    virtual void MarkAsHero(MatchEntity& entity) = 0;
};

// Health bars. It is all that a preview shows, and there they are seen through the preview's camera.
class FakeMatchUnitsPresenter : public Corvane::Presenter<MatchUnitsView>, public IFakeMatchPresenter {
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

// Speech bubbles.
class FakeMatchChatPresenter : public Corvane::Presenter<MatchChatWindow> {
public:
    explicit FakeMatchChatPresenter(FakeMatchManager& manager);
    void Say(const MatchEntity& entity, const std::string& sentence);

private:
    void Setup() override { view->SetShowChatButton(false); }
    void OnViewOpened() override;

    FakeMatchManager& matchManager_;
};

// Hints. The bars and the fog are remembered for a view that is still on its way.
class FakeMatchFtuePresenter : public Corvane::Presenter<FtueMatchView> {
public:
    explicit FakeMatchFtuePresenter(Corvane::IViewManager& views);

    void SetCinematic(bool on);
    void SetFogTo(float yPosition);
    void ShowDropCardAtPos(const Corvane::SpritePtr& card, Corvane::Vec2 screenPos, Corvane::Vec2 targetPos);
    void HideDropCard();
    void ShowPointAt(Corvane::Vec3 worldPos);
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

// Stars and a chest; nothing else is won here.
class FakeMatchResultPresenter : public Corvane::Presenter<MatchResultWindow> {
public:
    FakeMatchResultPresenter(Corvane::IViewManager& views, FakeMatchResult result, std::string rewardAssetId);

private:
    void Setup() override;
    void OnViewOpened() override;

    const FakeMatchResult result_;
    const std::string rewardAssetId_;
    std::shared_ptr<const AssetMap> heroMap_;
};

}  // namespace Korrund
