/*
 * Ties a deployment of the match to the view that shows it, which may arrive after it was asked
 * for. Setup must come before ShowScene, which reads the data.
 */
#include "Tovrenn.Match/model/MatchDeployment.h"

#include <utility>

#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"

namespace Korrund {

MatchDeployment::MatchDeployment() = default;

MatchDeployment::~MatchDeployment() {
    // The view's callback points to this object, so it must be cleared before the object goes.
    ReleaseView();
}

void MatchDeployment::Setup(MatchGame& match, std::uint64_t id, MatchDeploymentData deploymentData, Vec2 position) {
    match_ = &match;
    ctrlId = id;
    data = std::make_shared<MatchDeploymentData>(std::move(deploymentData));
    pos = position;
    match.RegisterDeployment(*this);
}

void MatchDeployment::Discard() {
    CancelLoading();
    if (match_) match_->UnregisterDeployment(*this);
}

void MatchDeployment::ShowScene() {
    if (view_ || data->assetId.empty() || !match_ || !match_->Views()) return;
    CancelLoading();
    request_ = match_->Views()->Deployment(data->behaviourAssetId, [this](IDeploymentView* view) {
        // Taken out of request_ first, so that a CancelLoading during the callback can't destroy
        // the request that is answering.
        const std::unique_ptr<ViewRequest> answered = std::move(request_);
        if (view) SetSceneData(view);
    });
}

void MatchDeployment::SetSceneData(IDeploymentView* view) {
    ReleaseView();
    view_ = view;
    if (!view) return;
    // A returned view may serve another entity, so the pointer is dropped.
    view->onReturned = [this] { view_ = nullptr; };
    view->SetData(worldPos(), data);
}

void MatchDeployment::HideScene(bool force) {
    CancelLoading();
    // Without force, the view is let go but not returned here.
    if (IDeploymentView* view = ReleaseView(); view && force) view->ReturnToPool();
}

IDeploymentView* MatchDeployment::ReleaseView() {
    if (view_) view_->onReturned = nullptr;
    return std::exchange(view_, nullptr);
}

void MatchDeployment::CancelLoading() {
    request_.reset();
}

}  // namespace Korrund
