/*
 * Turns the scroll position of the pages into what surrounds them: the offset of the valley's
 * camera, the alpha of the top bar and the tint of the arena image. OnUpdate reads the position
 * once per frame and stores it in lastPosition_, from which the other steps work. DarkenBackground
 * and BrightenBackground only set targetColor_; the fade itself runs in later updates. Hide and
 * Show pause and resume the camera, and the back key is handled by OpenedState.
 */
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"

#include <algorithm>
#include <cmath>

#include "Engine/Drawing/TextureAsset.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Blend.h"

namespace Korrund {

VIEW(LobbyWindow).Value("backgroundColor", &LobbyWindow::backgroundColor);

void LobbyWindow::OnCreated() {
    selection_ = scrollpages->onPageSelected.Connect([this](IPage& page) { onPageSelected(page); });
}

void LobbyWindow::OnUpdate() {
    // The position counts in pages, so dividing by the last index gives 0 to 1: page 2 of five
    // puts the camera at 0.5. With fewer than two pages there is nothing to divide by.
    if (const std::size_t pages = scrollpages->Pages().size(); lobbyCamera_ && pages > 1)
        lobbyCamera_->SetHorizontalPosition(scrollpages->ScreenPos() / static_cast<float>(pages - 1));
    const auto* page = dynamic_cast<const BasePage*>(GetCurrentPage());
    if (valley) valley->SetActive(!(page && page->isFullScreen && page->HasOwnGround()));
    // lastPosition_ starts empty, so the first update counts as a move. Hence the functions below
    // can dereference it.
    const bool hasMoved = std::exchange(lastPosition_, scrollpages->ScreenPos()) != scrollpages->ScreenPos();
    if (!hasMoved && !targetColor_) return;
    if (hasMoved) FadeTopBar();
    if (targetColor_) Fade();
    SetBackgroundColor();
}

void LobbyWindow::FadeTopBar() {
    constexpr float goneAt = 0.3f;  // of a page; from there on, the bar would lie on the next page's own head
    // Negative on the pages before the home page, where the clamp keeps the bar opaque. With home
    // page 2, position 2.15 gives an alpha of 0.5.
    const float beyondHome = *lastPosition_ - static_cast<float>(HomePage());
    topBar->SetAlpha(std::clamp(1 - beyondHome / goneAt, 0.0f, 1.0f));
}

void LobbyWindow::Fade() {
    multiplyColor_ = Blend(multiplyColor_, *targetColor_, 0.1f);
    // The red channel alone decides when the fade is over. The exact target is then taken over and
    // targetColor_ emptied, so OnUpdate can return early again.
    if (std::abs(multiplyColor_.r - targetColor_->r) < 0.01f) multiplyColor_ = *std::exchange(targetColor_, {});
}

void LobbyWindow::SetBackgroundColor() {
    if (!arenaImage) return;
    const float away = std::min(std::abs(*lastPosition_ - static_cast<float>(HomePage())), 1.0f);
    arenaImage->SetColor(multiplyColor_ * Blend(Color(), backgroundColor, away));
}

void LobbyWindow::EnableBattleButton(bool enabled) {
    for (const HorizontalScrollSnap::Page& page : scrollpages->Pages())
        if (auto* battle = dynamic_cast<BattleView*>(page.Get())) battle->EnableBattleButton(enabled);
}

std::shared_ptr<LoadingOperation> LobbyWindow::LoadValley(EntityId leagueId) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    if (!league) return nullptr;
    // The callback holds a Ref instead of a bare pointer, so it can tell whether the window still
    // exists when the picture arrives.
    const auto loading = ContentInstancier::GetArenaLobbyBackground(
        league->sceneAssetId, [self = Ref<LobbyWindow>(this)](const std::shared_ptr<const TextureAsset>& picture) {
            if (self && picture) self->SetArenaTexture(picture->texture);
        });
    loading->Run();
    return loading;
}

void LobbyWindow::SetArenaTexture(TexturePtr texture) {
    if (!arenaImage) return;
    arenaImage->SetTexture(std::move(texture));
    arenaImage->SetUv({0, 0, 1, 1});
}

void LobbyWindow::SetLobbyCamera(Ref<Korrund::LobbyCamera> camera) {
    lobbyCamera_ = std::move(camera);
    SetArenaTexture(lobbyCamera_ ? lobbyCamera_->Texture() : nullptr);
}

void LobbyWindow::SetBackgroundRendering(bool render) {
    if (lobbyCamera_) lobbyCamera_->Camera().SetEnabled(render);
}

void LobbyWindow::Hide() {
    AnimatorView::Hide();
    // With |=, a second Hide() doesn't forget that the camera was on before the first.
    cameraWasOn_ |= lobbyCamera_ && lobbyCamera_->Camera().IsEnabled();
    SetBackgroundRendering(false);
}

void LobbyWindow::Show() {
    AnimatorView::Show();
    if (std::exchange(cameraWasOn_, false)) SetBackgroundRendering(true);
}

std::string LobbyWindow::GetScreenName() const {
    const IPage* page = scrollpages->SelectedPage();
    return (page ? page->GetTransform() : Object()).Name();
}

// One press takes one step: the community's input closes first, then a locked lobby reports the
// press, then the home page is selected, and only from there does the lobby quit.
void LobbyWindow::OpenedState::Back() {
    auto& window = View<LobbyWindow>();
    auto* community = dynamic_cast<CommunityView*>(window.GetCurrentPage());
    if (community && community->ShowInput())
        community->SetShowInput(false);
    else if (!window.scrollpages->Interactable())
        window.onBackWhileLocked();
    else if (window.scrollpages->CurrentScreen() != window.HomePage())
        window.SetPage(window.HomePage());
    else
        window.onQuit();
}

}  // namespace Korrund
