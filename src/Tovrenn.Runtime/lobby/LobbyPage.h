#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

struct PlayerDoc;

// Where a player arrives, as long as the lobby's own screens are missing: the valley, who he is, and the way to keep
// his account or to find the one that he had.
class LobbyPage : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Image> avatar;
    Corvane::Ref<Corvane::Gauge> xp;
    Corvane::Ref<Corvane::Label> level, playerName, gold, gems, tokens;
    Corvane::Ref<Corvane::Button> secureButton, restoreButton;
    PARTS(avatar, xp, level, playerName, gold, gems, tokens, secureButton, restoreButton)

    void Show(const PlayerDoc& player);
};
VIEW(LobbyPage);

class LobbyPagePresenter : public ObserverPresenter<LobbyPage> {
public:
    explicit LobbyPagePresenter(const ScreenContext& context) : ObserverPresenter(context) {}

protected:
    void Setup() override;

private:
    void ShowPlayer() { view->Show(Session().playerDoc()); }
    void ShowAccount();

    Corvane::PopupSlot popup_{*this};
};

}  // namespace Korrund
