/*
 * Has a card's picture made by ContentInstancier and hangs it below the widget. The operation
 * keeps the picture as its result and destroys it when it is disposed of, so the picture lives no
 * longer than its operation.
 */
#include "Tovrenn.Runtime/ui/CardImageLoader.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Korrund {
namespace {

class CardImageOperation : public CardImageLoader::Operation {
public:
    explicit CardImageOperation(const std::string& assetId) {
        AddDependantOperation(ContentInstancier::GetCardImage(assetId, [this](SceneObject* made) { SetResult(made); }));
    }

protected:
    void OnDisposing() override {
        if (Result()) Result()->Destroy();
        LoadingOperationOf::OnDisposing();
    }
};

}  // namespace

std::shared_ptr<CardImageLoader::Operation> CardImageLoader::Load(const std::string& asset) {
    return std::make_shared<CardImageOperation>(asset);
}

void CardImageLoader::InitializeAsset(const Ref<SceneObject>& picture) {
    // The local position and scale are relative to the parent, so they are reset after it is set.
    picture->SetParent(&Object());
    picture->Place().SetLocalPosition({});
    picture->Place().SetLocalScale({1, 1, 1});
}

ELEMENT(CardImageLoader);

}  // namespace Korrund
