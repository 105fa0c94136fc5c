/*
 * Applies RECORD to the index's nested types and then to the index itself.
 */
#include "Engine/Drawing/PictureIndex.h"

namespace Corvane {

RECORD(PictureIndex::Page)
RECORD(PictureIndex::Entry)
RECORD(PictureIndex)

}  // namespace Corvane
