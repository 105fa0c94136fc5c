/*
 * Holds the RECORD lines for the document, its layers and their parts.
 */
#include "LayeredDesign/PSDocument.h"

namespace Corvane {

RECORD(PSImage)
RECORD(PSSmartObject)
RECORD(PSLocalisation)
RECORD(PSLayer)
RECORD(PSDocument)

}  // namespace Corvane
