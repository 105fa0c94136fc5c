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
class LobbyWindow : public AnimatorView {
public:
    Signal<> onQuit;             // the back key was pressed on the home page
    Signal<> onBackWhileLocked;  // the back key was pressed while swiping is disabled
    Signal<IPage&> onPageSelected;

    Maybe<RawImage> arenaImage;
    Maybe<SceneObject> valley;  // hidden behind a page with its own background
    Ref<HorizontalScrollSnap> scrollpages;
    Ref<TopBar> topBar;
    Ref<BottomBar> bottomBar;
    PARTS(arenaImage, valley, scrollpages, topBar, bottomBar)

    Color backgroundColor{0.4f, 0.4f, 0.4f, 1};  // tint of the valley behind the other pages

    // Either five pages with the home page in the middle, or two, of which the home page is the second.
    void SetPages(std::vector<HorizontalScrollSnap::Page> pages) { scrollpages->SetPages(std::move(pages)); }
    void SetPage(int index) { scrollpages->SetPage(index); }
    IPage* GetCurrentPage() const { return scrollpages->CurrentPage(); }
    void SetScrollingEnable(bool enable) { scrollpages->SetInteractable(enable); }
    void EnableBattleButton(bool enabled);

    [[nodiscard]] std::shared_ptr<LoadingOperation> LoadValley(EntityId leagueId);  // null without a valley
    void SetArenaTexture(TexturePtr texture);
    // The camera of a valley that is a scene instead of a picture. It follows the pages.
    const Ref<Korrund::LobbyCamera>& LobbyCamera() const { return lobbyCamera_; }
    void SetLobbyCamera(Ref<Korrund::LobbyCamera> camera);
    void SetBackgroundRendering(bool render);
    void DarkenBackground() { targetColor_ = backgroundColor; }  // both functions fade
    void BrightenBackground() { targetColor_ = Color(); }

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
    void FadeTopBar();  // the pages behind the home page have heads of their own
    void Fade();
    void SetBackgroundColor();

    Subscription selection_;
    Ref<Korrund::LobbyCamera> lobbyCamera_;
    bool cameraWasOn_ = false;  // state of the camera before Hide()
    Color multiplyColor_;
    std::optional<Color> targetColor_;  // set during a fade
    std::optional<float> lastPosition_;
};

}  // namespace Korrund
