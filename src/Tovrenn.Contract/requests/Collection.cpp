#include "Tovrenn.Contract/requests/Collection.h"

namespace Korrund {

RECORD(EditHeroSkinBody)
RECORD(IncMasteryLevelBody)
RECORD(MarkCardAsOldBody)

}  // namespace Korrund
