/*
 * Applies RECORD to the deck, skin, mastery and card-marking bodies.
 */
#include "Tovrenn.Contract/requests/Collection.h"

namespace Korrund {

RECORD(DataSetDeck::DataCard)
RECORD(DataSetDeck)
RECORD(EditTowerSkinBody)
RECORD(EditHeroSkinBody)
RECORD(IncMasteryLevelBody)
RECORD(MarkCardAsOldBody)

}  // namespace Korrund
