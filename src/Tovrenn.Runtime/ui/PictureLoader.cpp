#include "Tovrenn.Runtime/ui/PictureLoader.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

class PictureOperation : public Corvane::LoadingOperationOf<Corvane::SpritePtr> {
public:
    explicit PictureOperation(std::string name) : name_(std::move(name)) { Corvane::Pictures::Prepare(name_); }

protected:
    void Update() override {
        if (!Corvane::Pictures::IsReady(name_)) return;
        SetResult(Corvane::Pictures::Find(name_));
        SetDone();
    }

private:
    const std::string name_;
};

}  // namespace

std::shared_ptr<PictureLoader::Operation> PictureLoader::Load(const std::string& asset) {
    return std::make_shared<PictureOperation>(asset);
}

void PictureLoader::InitializeAsset(const Corvane::SpritePtr& picture) {
    if (auto* image = Object().Get<Corvane::Image>()) image->SetSprite(picture);
}

void PictureLoader::DisposeAsset(const Corvane::SpritePtr&) {
    if (auto* image = Object().Get<Corvane::Image>()) image->SetSprite(nullptr);
}

ELEMENT(PictureLoader).Value("loading", &PictureLoader::loading).Value("picture", &PictureLoader::defaultAsset);

}  // namespace Korrund
