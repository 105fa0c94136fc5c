/*
 * Holds the RECORD lines for the text records, from the warp to PSText.
 */
#include "LayeredDesign/PSText.h"

namespace Corvane {

RECORD(PSTextWarp)
RECORD(PSTextClickPoint)
RECORD(TextTransform)
RECORD(PSTextShape)
RECORD(PSTextStyle)
RECORD(PSTextStyleRange)
RECORD(PSParagraphStyle)
RECORD(PSParagraphStyleRange)
RECORD(PSText)

}  // namespace Corvane
