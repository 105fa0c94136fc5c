// ./play --view GalleryChests: every chest. One drops in at the start; one that is tapped jumps up and opens,
// and sends a star to the star chest, which needs two. So does the button of the star road's row.

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/chests/StarChestWidget.h"

namespace Korrund {
namespace {

class GalleryChests : public Component {
public:
    std::vector<Ref<Button>> buttons;
    std::vector<Ref<ChestAssetLoader>> kinds;
    Ref<ChestAssetLoader> large;
    Ref<StarChestWidget> starChest;
    Ref<StarQuestWidget> starQuest;
    PARTS(buttons, kinds, large, starChest, starQuest)

    void Started() {
        starChest->SetReward({.assetId = "chest07"});
        starChest->SetMaxStars(2);
        starChest->SetStars(stars_);
        starQuest->SetData(QuestModel::Sample(9703, 7));
        taps_.push_back(starQuest->OnStarRoad().Connect([this] { starChest->SetStars(++stars_); }));
        for (std::size_t i = 0; i < kinds.size(); i++) {
            const std::string assetId = (i < 9 ? "chest0" : "chest") + std::to_string(i + 1);
            kinds[i]->LoadAsset(assetId, [i](ChestWidget* chest) {
                if (chest && i == 1) chest->Highlight();
                if (chest && i == 2) chest->SetColor({0.5f, 0.5f, 0.5f, 1});
            });
            taps_.push_back(buttons[i]->onClick.Connect(
                [this, i, assetId] { Reveal(assetId, Utilities::GetScreenPosition(kinds[i]->Object())); }));
        }
        large->LoadAsset("chest04", [](ChestWidget* chest) {
            if (chest) chest->Drop();
        });
    }

private:
    void Reveal(const std::string& assetId, Vec2 from) {
        starChest->SetStars(++stars_);
        large->LoadAsset(assetId, [from](ChestWidget* chest) {
            if (!chest) return;
            chest->sourcePos = from;
            chest->Jump([chest] { chest->Open([chest] { chest->Bump(); }); });
        });
    }

    std::vector<Subscription> taps_;
    int stars_ = 0;
};
ELEMENT(GalleryChests);

}  // namespace
}  // namespace Korrund
