#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/arena/figures/FigureRenderer.h"

namespace Korrund {

class MatchGame;

// Draws a tower: whole, cracked below two thirds of its health, nearly down below one third. At each stage it flashes,
// splinters and shakes. It neither hops nor leans; its light flares when it shoots.
class TowerRenderer : public FigureRenderer {
public:
    using FigureRenderer::FigureRenderer;

    int Stage() const { return stage_; }  // 0 whole, 1 cracked, 2 nearly out
    void ShowHealth(float share);         // without effect on a view with an entity, whose own health is shown

    void Enabled();
    void LateUpdate();
    void Paint(Painter& painter) override;

private:
    int stage_ = 0;
    bool knowsHealth_ = false;
    float sinceBreak_ = 0;
    SoundEventPtr crack_ = SoundEvent::Find("tower-crack");
};

// The remains of a tower, which stay until the match ends.
class TowerStump : public SimplePoolableObject {
public:
    // For a player who joins a match late: adds a stump at each place of the arena where a tower has fallen.
    static void ShowFallen(MatchGame& match);

    TowerStump();
    void Show(Color playerColor, MatchGame* match);

    void Created();

protected:
    void OnDeactivate() override;

private:
    class Picture;
    std::shared_ptr<const FigureKit> kit_;
    Ref<Picture> picture_;
    Subscription matchEnded_;
};

}  // namespace Korrund
