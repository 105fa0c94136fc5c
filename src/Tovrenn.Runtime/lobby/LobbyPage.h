#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

struct PlayerDoc;

// Where a player arrives, as long as the lobby's own screens are missing: the valley, and who he is.
class LobbyPage : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Image> avatar;
    Corvane::Ref<Corvane::Gauge> xp;
    Corvane::Ref<Corvane::Label> level, playerName, gold, gems, tokens;
    PARTS(avatar, xp, level, playerName, gold, gems, tokens)

    void Show(const PlayerDoc& player);
};
VIEW(LobbyPage);

class LobbyPagePresenter : public ObserverPresenter<LobbyPage> {
public:
    // The document is that of the session, which outlives this.
    LobbyPagePresenter(Corvane::IViewManager& viewManager, const PlayerDoc& player)
        : ObserverPresenter(viewManager), player_(player) {}

protected:
    void Setup() override;

private:
    void ShowPlayer() { view->Show(player_); }

    const PlayerDoc& player_;
};

}  // namespace Korrund
