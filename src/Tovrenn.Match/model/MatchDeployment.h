#pragma once

#include <cstdint>
#include <memory>

#include "Tovrenn.Match/model/MatchDeploymentData.h"
#include "base/Geometry.h"

namespace Korrund {

class IDeploymentView;
class MatchGame;
class MatchPlayer;
class ViewRequest;

// An object that is being deployed onto the field.
class MatchDeployment : public std::enable_shared_from_this<MatchDeployment> {
public:
    MatchDeployment();
    ~MatchDeployment();

    std::uint64_t ctrlId = 0;
    std::shared_ptr<MatchDeploymentData> data;  // shared with its view, which may change it
    Vec2 pos;
    std::shared_ptr<MatchPlayer> player;

    void Setup(MatchGame& match, std::uint64_t id, MatchDeploymentData deploymentData, Vec2 position);
    void Discard();
    Vec3 worldPos() const { return {pos.x, 0, pos.y}; }

    void ShowScene();
    void HideScene(bool force);  // without `force` the view plays to its end
    void SetSceneData(IDeploymentView* view);
    IDeploymentView* GetScene() const { return view_; }
    void CancelLoading();

private:
    IDeploymentView* ReleaseView();

    friend class MatchGame;

    MatchGame* match_ = nullptr;
    IDeploymentView* view_ = nullptr;
    std::unique_ptr<ViewRequest> request_;
};

}  // namespace Korrund
