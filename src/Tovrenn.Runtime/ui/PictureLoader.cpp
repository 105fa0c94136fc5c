#include "Tovrenn.Runtime/ui/PictureLoader.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

class PictureOperation : public LoadingOperationOf<SpritePtr> {
public:
    explicit PictureOperation(std::string name) : name_(std::move(name)) { Pictures::Prepare(name_); }

protected:
    void Update() override {
        if (!Pictures::IsReady(name_)) return;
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

void PictureLoader::InitializeAsset(const SpritePtr& picture) {
    if (auto* image = Object().Get<Image>()) image->SetSprite(picture);
}

void PictureLoader::DisposeAsset(const SpritePtr&) {
    if (auto* image = Object().Get<Image>()) image->SetSprite(nullptr);
}

ELEMENT(PictureLoader).Value("loading", &PictureLoader::loading).Value("picture", &PictureLoader::defaultAsset);

}  // namespace Korrund
