/*
 * Holds the RECORD lines for the two base styles.
 */
#include "LayeredDesign/PSBaseStyles.h"

namespace Corvane {

RECORD(PSTextBaseStyle)
RECORD(PSParagraphBaseStyle)

}  // namespace Corvane
