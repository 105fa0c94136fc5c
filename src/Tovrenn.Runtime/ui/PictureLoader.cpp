/*
 * Loads a named picture and puts it into the Image on the same object. Load() makes an operation
 * that polls until the picture is ready, and the base class's hooks pass the result, or null on
 * disposal, to Show().
 */
#include "Tovrenn.Runtime/ui/PictureLoader.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

class PictureOperation : public LoadingOperationOf<SpritePtr> {
public:
    // Preparation begins here, so Update() only has to poll.
    explicit PictureOperation(std::string name) : name_(std::move(name)) { Pictures::Prepare(name_); }

protected:
    void Update() override {
        if (!Pictures::IsReady(name_)) return;
        // Readiness alone ends the operation; the result is whatever Find() returns.
        SetResult(Pictures::Find(name_));
        SetDone();
    }

private:
    const std::string name_;
};

}  // namespace

std::shared_ptr<PictureLoader::Operation> PictureLoader::Load(const std::string& asset) {
    return std::make_shared<PictureOperation>(asset);
}

void PictureLoader::Created() {
    // A sprite that the image already has stays visible until an asset replaces it.
    if (const auto* image = Object().Get<Image>(); image && !image->GetSprite()) Show(nullptr);
}

// An image without a picture is a white rectangle, so it is switched off.
void PictureLoader::Show(const SpritePtr& picture) {
    auto* image = Object().Get<Image>();
    if (!image) return;
    image->SetSprite(picture);
    image->SetEnabled(picture != nullptr);
}

ELEMENT(PictureLoader).Value("loading", &PictureLoader::loading).Value("picture", &PictureLoader::defaultAsset);

}  // namespace Korrund
