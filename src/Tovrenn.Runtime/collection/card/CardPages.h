#pragma once

#include "Engine/SceneObject.h"
#include "Tovrenn.Runtime/ui/MatchPreview.h"
#include "Tovrenn.Runtime/ui/pages/IPage.h"
#include "base/Signal.h"

namespace Korrund {

// A page of the card's popup. It isn't drawn while it is scrolled out of view.
class CardPage : public Component, public IPage {
public:
    Signal<> onPageFullScreen, onPageSelected, onPageMoveOut, onEnterScreen, onExitScreen;
    bool isVisible = false, isFullScreen = false;

    SceneObject& GetTransform() const override { return Object(); }
    void OnEnterScreen() override;
    void OnRefresh() override {}
    void OnExitScreen() override;
    void OnPageSelected() override { isFullScreen = false, onPageSelected(); }
    void OnMoveOut() override { isFullScreen = false, onPageMoveOut(); }
    void OnPageFullScreen() override { isFullScreen = true, onPageFullScreen(); }
};

// Shows the card in a small match, which runs only while this page is visible.
class PreviewPage : public CardPage {
public:
    Ref<MatchPreview> preview;
    PARTS(preview)

    void OnEnterScreen() override;
    void OnExitScreen() override;

    void Created() { Play(isVisible); }

private:
    void Play(bool plays);
};

}  // namespace Korrund
