#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Match/arena/field/LobbyCamera.h"
#include "Tovrenn.Runtime/lobby/bars/BottomBar.h"
#include "Tovrenn.Runtime/lobby/bars/TopBar.h"
#include "Tovrenn.Runtime/ui/pages/HorizontalScrollSnap.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// The lobby: a row of pages in front of the valley, between two bars. The valley is dimmed behind all pages but the
// home page.
class LobbyWindow : public Corvane::AnimatorView {
public:
    Corvane::Signal<> onQuit;             // the back key was pressed on the home page
    Corvane::Signal<> onBackWhileLocked;  // the back key was pressed while swiping is disabled
    Corvane::Signal<IPage&> onPageSelected;

    Corvane::Maybe<Corvane::RawImage> arenaImage;
    Corvane::Maybe<Corvane::SceneObject> valley;  // hidden behind a page with its own background
    Corvane::Ref<HorizontalScrollSnap> scrollpages;
    Corvane::Ref<TopBar> topBar;
    Corvane::Ref<BottomBar> bottomBar;
    PARTS(arenaImage, valley, scrollpages, topBar, bottomBar)

    Corvane::Color backgroundColor{0.4f, 0.4f, 0.4f, 1};  // tint of the valley behind the other pages

    // Either five pages with the home page in the middle, or two, of which the home page is the second.
    void SetPages(std::vector<HorizontalScrollSnap::Page> pages) { scrollpages->SetPages(std::move(pages)); }
    void SetPage(int index) { scrollpages->SetPage(index); }
    IPage* GetCurrentPage() const { return scrollpages->CurrentPage(); }
    void SetScrollingEnable(bool enable) { scrollpages->SetInteractable(enable); }
    void EnableBattleButton(bool enabled);

    [[nodiscard]] std::shared_ptr<Corvane::LoadingOperation> LoadValley(EntityId leagueId);  // null when it has none
    void SetArenaTexture(Corvane::TexturePtr texture);
    // The camera of a valley that is a scene instead of a picture. It follows the pages.
    const Corvane::Ref<Korrund::LobbyCamera>& LobbyCamera() const { return lobbyCamera_; }
    void SetLobbyCamera(Corvane::Ref<Korrund::LobbyCamera> camera);
    void SetBackgroundRendering(bool render);
    void DarkenBackground() { targetColor_ = backgroundColor; }  // both functions fade
    void BrightenBackground() { targetColor_ = Corvane::Color(); }

    void Hide() override;  // also pauses the camera
    void Show() override;
    std::string GetScreenName() const override;  // the name of the selected page

protected:
    void OnCreated() override;
    void OnUpdate() override;

    class OpenedState : public AnimatorView::OpenedState {
        void Back() override;
    };
    StatePtr GetOpenedState() override { return std::make_unique<OpenedState>(); }

private:
    int HomePage() const { return static_cast<int>(scrollpages->Pages().size() / 2); }
    void Fade();
    void SetBackgroundColor();

    Corvane::Subscription selection_;
    Corvane::Ref<Korrund::LobbyCamera> lobbyCamera_;
    bool cameraWasOn_ = false;  // state of the camera before Hide()
    Corvane::Color multiplyColor_;
    std::optional<Corvane::Color> targetColor_;  // set during a fade
    std::optional<float> lastPosition_;
};

}  // namespace Korrund
