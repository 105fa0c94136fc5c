/*
 * Writes the frames of a shared animation into a mesh of its own. PrepareForAnimation() makes that
 * mesh, and until then nothing is drawn. Update() counts the time and advances the index, and
 * UpdateFrame() computes the vertices and colours that belong to it.
 */
#include "Corvane.Runtime/rendering/meshes/MatrixAnimatedMesh.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void MatrixAnimatedMesh::SetMatrixAnimation(std::shared_ptr<const MatrixMeshAnimation> animation) {
    if (animation == animation_) return;
    animation_ = std::move(animation);
    PrepareForAnimation();
}

void MatrixAnimatedMesh::PrepareForAnimation() {
    renderer_ = &Object().GetOrAdd<MeshRenderer>();
    renderer_->SetMesh(nullptr);
    mesh_ = nullptr;
    if (!animation_) return Stop();
    if (animation_->fps > 0) timeToChange_ = 1 / static_cast<float>(animation_->fps);
    frameIndex_ = WithinFrames(frameIndex_);
    // A copy, because the asset is shared and UpdateFrame() starts from its unchanged vertices
    // each time; otherwise the matrices would add up from frame to frame.
    mesh_ = std::make_shared<Mesh>(animation_->initMesh);
    mesh_->colors.resize(mesh_->vertices.size());
    renderer_->SetMaterial(animation_->material);
    UpdateFrame();
}

void MatrixAnimatedMesh::UpdateFrame() {
    if (!mesh_ || !renderer_ || FrameCount() == 0) return;
    // After a single playing the index equals the frame count, so it is limited here and the last
    // frame stays.
    const MatrixAnimationFrame& frame = animation_->frames[static_cast<std::size_t>(WithinFrames(frameIndex_))];
    const std::size_t quads = std::min({mesh_->vertices.size() / 4, frame.matrices.size(), frame.colors.size()});
    for (std::size_t quad = 0; quad < quads; quad++) {
        Matrix matrix = frame.matrices[quad];
        matrix.origin = {matrix.origin.x + offset_.x, matrix.origin.y + offset_.y, matrix.origin.z * zScale};
        for (std::size_t i = 4 * quad; i < 4 * quad + 4; i++) {
            mesh_->vertices[i] = matrix.Point(animation_->initMesh.vertices[i]);
            mesh_->colors[i] = color * frame.colors[quad];
        }
    }
    renderer_->SetMesh(mesh_);
}

void MatrixAnimatedMesh::SetFrameIndex(int index) {
    if (index == frameIndex_) return;
    frameIndex_ = WithinFrames(index);
    UpdateFrame();
}

void MatrixAnimatedMesh::SetOffset(Vec2 offset) {
    if ((offset - offset_).Length() >= 1e-5f) offset_ = offset;
}

int MatrixAnimatedMesh::GetDuration() const {
    // Rounds down: 50 frames at 24 fps give 2.
    return animation_ && animation_->fps != 0 ? FrameCount() / animation_->fps : 0;
}

void MatrixAnimatedMesh::Play() {
    timer_ = 0;
    frameIndex_ = 0;
    playing_ = true;
    // Called directly, since SetFrameIndex(0) does nothing when the index is already 0, and a new
    // offset or colour wouldn't show.
    UpdateFrame();
}

void MatrixAnimatedMesh::Stop() {
    playing_ = false;
    timer_ = 0;
    SetFrameIndex(0);
}

void MatrixAnimatedMesh::Started() {
    PrepareForAnimation();
    if (playOnStart) playing_ = true;
}

void MatrixAnimatedMesh::Update() {
    if (!playing_ || !animation_) return;
    timer_ += Clock::DeltaTime();
    if (timer_ <= timeToChange_) return;
    // The rest is kept: with 0.1 s for a frame and a step of 0.25 s, 0.15 s remain and the next
    // Update() advances again.
    timer_ -= timeToChange_;
    if (++frameIndex_ >= FrameCount()) {
        frameIndex_ = loop ? 0 : FrameCount();
        playing_ = loop;
    }
    UpdateFrame();
}

ELEMENT(MatrixAnimatedMesh)
    .With<MeshRenderer>()
    .Value("offset", &MatrixAnimatedMesh::SetOffset)
    .Value("zScale", &MatrixAnimatedMesh::zScale)
    .Value("color", &MatrixAnimatedMesh::color)
    .Value("playOnStart", &MatrixAnimatedMesh::playOnStart)
    .Value("loop", &MatrixAnimatedMesh::loop);

}  // namespace Corvane
