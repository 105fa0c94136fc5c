/*
 * Holds the RECORD lines for the effect records, the shared base included.
 */
#include "LayeredDesign/PSLayerEffects.h"

namespace Corvane {

RECORD(PSBaseEffect)
RECORD(PSDropShadowEffect)
RECORD(PSStrokeEffect)
RECORD(PSSolidFillEffect)
RECORD(PSGrandientColor)
RECORD(PSGradient)
RECORD(PSGradientFillEffect)
RECORD(PSLayerEffects)

}  // namespace Corvane
