/*
 * Tries out the artwork of each special offer in the game's data. An offer's template is built in
 * a scene of its own, and its items are then matched with the slots found in it. CheckArtwork
 * throws at the first problem, and the loop over the entities turns that into one line and goes
 * on.
 */
#include "game/SpecialOfferCheck.h"

#include "Engine/SceneFile/ObjectTemplate.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Korrund {
namespace {

// The small template only has to exist, while the large one is read and built, because its slots
// are known only from the finished object.
void CheckArtwork(const std::filesystem::path& content, const SpecialOfferData& offer) {
    const auto need = [&](std::string_view folder) {
        const std::string file = std::string(folder) + offer.assetId + ".object";
        if (!std::filesystem::exists(content / file)) throw Error("there is no template " + file);
        return content / file;
    };
    need(ContentFolders::specialOffersMini);
    const std::filesystem::path file = need(ContentFolders::specialOffers);
    const auto artwork =
        std::dynamic_pointer_cast<ObjectTemplate>(Asset::ReadCommon(file, offer.assetId, ReadFile(file).value_or("")));
    Scene scene("check");
    SceneObject& object = artwork->MakePrototype(scene);
    (*object.GetRecipe())(object);
    const std::vector<SlotRow> rows = SlotRowsOf(offer.items);
    const std::vector<ItemInfo*> slots = FindSlots(object, rows);
    // Both lists have the same order: slots[i] is the place for rows[i], and null if none was
    // found.
    for (std::size_t i = 0; i < rows.size(); i++)
        if (!slots[i]) throw Error("no slot of its template takes the item " + std::to_string(rows[i].item));
}

}  // namespace

void CheckSpecialOffers(const std::filesystem::path& content, std::vector<std::string>& mistakes) {
    // The try is inside the loop, so one broken offer doesn't hide the mistakes of the next.
    for (const Entity* entity : CurrentIndex().inOrder) try {
            SpecialOffer listed;
            listed.entity = entity->id;
            // Entities that are no special offers give nothing here and are passed over.
            if (const auto offer = SpecialOfferData::Of(listed)) CheckArtwork(content, *offer);
        } catch (const std::exception& mistake) {
            mistakes.push_back(entity->name + ": " + mistake.what());
        }
}

}  // namespace Korrund
