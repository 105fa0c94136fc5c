#pragma once

#include <memory>
#include <vector>

#include "Engine/Asset.h"
#include "Engine/Drawing/Mesh.h"

namespace Corvane {

struct MatrixAnimationFrame {  // one entry for each quad
    std::vector<Matrix> matrices;
    std::vector<Color> colors;
};

struct MatrixMeshAnimation : Asset {
    MaterialPtr material;
    std::vector<MatrixAnimationFrame> frames;
    int fps = 0;
    Mesh initMesh;  // each four vertices are a quad
};

// Plays an animation in which each quad of a mesh has its own place and colour in each frame, through the MeshRenderer
// on its object. It skips no frame, however slow the game runs.
class MatrixAnimatedMesh : public Component {
public:
    float zScale = 1;  // factor of each quad's depth
    Color color;       // tints them all
    bool playOnStart = true, loop = false;

    const std::shared_ptr<const MatrixMeshAnimation>& MatrixAnimation() const { return animation_; }
    void SetMatrixAnimation(std::shared_ptr<const MatrixMeshAnimation> animation);
    int FrameIndex() const { return frameIndex_; }  // after a single playing, one beyond the last frame
    void SetFrameIndex(int index);
    Vec2 Offset() const { return offset_; }
    void SetOffset(Vec2 offset);  // moves every quad, from the next frame on
    int GetDuration() const;      // whole seconds

    void Play();
    void PlayLoop() { loop = true, Play(); }
    void PlayOnce() { loop = false, Play(); }
    void Pause() { playing_ = false; }
    void Resume() { playing_ = true; }
    void Stop();
    bool IsPlaying() const { return playing_; }

    void Started();
    void Update();

private:
    int FrameCount() const { return animation_ ? static_cast<int>(animation_->frames.size()) : 0; }
    int WithinFrames(int index) const { return std::max(0, std::min(index, FrameCount() - 1)); }
    void PrepareForAnimation();
    void UpdateFrame();

    std::shared_ptr<const MatrixMeshAnimation> animation_;
    std::shared_ptr<Mesh> mesh_;
    Ref<MeshRenderer> renderer_;
    Vec2 offset_;
    int frameIndex_ = 0;
    float timer_ = 0, timeToChange_ = 0;
    bool playing_ = false;
};

}  // namespace Corvane
