#pragma once

#include <string>

#include "Engine/Component.h"

namespace Corvane {

// A placeholder for a video: shows the still picture of the same name on the image beside it.
class VideoPlayerHelper : public Component {
public:
    std::string url;  // "video/lobby.mp4"

    void Enabled();
    void Disabled();
};

}  // namespace Corvane
