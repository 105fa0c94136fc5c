#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/arena/figures/FigureRenderer.h"

namespace Korrund {

class MatchGame;

// A tower: whole, cracked from two thirds of its health on, nearly down from one third. At each step it flashes,
// splinters and shakes. It neither hops nor leans; its lamp flares when it shoots.
class TowerRenderer : public FigureRenderer {
public:
    using FigureRenderer::FigureRenderer;

    int Stage() const { return stage_; }  // 0 whole, 1 cracked, 2 nearly out
    void ShowHealth(float share);         // a view with an entity follows that one's

    void Enabled();
    void LateUpdate();
    void Paint(Corvane::Painter& painter) override;

private:
    int stage_ = 0;
    bool knowsHealth_ = false;
    float sinceBreak_ = 0;
    Corvane::SoundEventPtr crack_ = Corvane::SoundEvent::Find("tower-crack");
};

// What a tower leaves behind. It stays until the match ends.
class TowerStump : public Corvane::SimplePoolableObject {
public:
    // For who comes into a match late: one on each of the arena's places for a tower where none stands any more.
    static void ShowFallen(MatchGame& match);

    TowerStump();
    void Show(Corvane::Color playerColor, MatchGame* match);

    void Created();

protected:
    void OnDeactivate() override;

private:
    class Picture;
    std::shared_ptr<const FigureKit> kit_;
    Corvane::Ref<Picture> picture_;
    Corvane::Subscription matchEnded_;
};

}  // namespace Korrund
