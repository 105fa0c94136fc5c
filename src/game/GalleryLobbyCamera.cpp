#include <cmath>

#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/field/LobbyCamera.h"

namespace Korrund {

// Shows the picture of a LobbyCamera that moves from the first page to the last and back.
class GalleryLobbyCamera : public Component {
public:
    Ref<LobbyCamera> eye;
    Ref<RawImage> seen;
    PARTS(eye, seen)

    void Update() {
        seen->SetTexture(eye->Texture());
        eye->SetHorizontalPosition(0.5f + 0.5f * static_cast<float>(std::sin(Clock::Time() / 2)));
    }
};
ELEMENT(GalleryLobbyCamera);

}  // namespace Korrund
