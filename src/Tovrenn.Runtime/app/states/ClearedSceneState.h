#pragma once

#include <utility>

#include "Engine/Scenes.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// A state on the way into a match. It unloads the open scenes behind a loading cover, so that the match starts with an
// empty stage.
template <class Base>
class ClearedSceneState : public Base {
public:
    using Base::Base;

    void Begin() override {
        isCleared_ = false;
        cover_.Show(this->Views(), 0);
        cover_.LeadToBattle();
        Base::Begin();
    }

    // The old scenes are destroyed at the end of the frame in which the empty one replaces them.
    void Update(float) override {
        if (std::exchange(isCleared_, true))
            UpdateCleared();
        else
            Scenes::Load("replay", LoadMode::Replace);
    }

    void End() override {
        Base::End();
        cover_.Release();
    }

protected:
    virtual void UpdateCleared() = 0;  // called once a frame until it enters another state

private:
    LoadingCover cover_;
    bool isCleared_ = false;
};

}  // namespace Korrund
