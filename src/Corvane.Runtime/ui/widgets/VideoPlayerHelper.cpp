/*
 * Puts a still picture on the neighbouring image while enabled, and takes it away when disabled.
 */
#include "Corvane.Runtime/ui/widgets/VideoPlayerHelper.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"

namespace Corvane {

void VideoPlayerHelper::Enabled() {
    // Cuts the extension: "video/lobby.mp4" becomes "video/lobby". Without a dot the whole url is
    // used.
    if (Image* image = Object().Get<Image>()) image->SetSprite(Pictures::Find(url.substr(0, url.rfind('.'))));
}

void VideoPlayerHelper::Disabled() {
    if (Image* image = Object().Get<Image>()) image->SetSprite(nullptr);
}

ELEMENT(VideoPlayerHelper).Value("url", &VideoPlayerHelper::url);

}  // namespace Corvane
