/*
 * Tells the scene file reader which values the reference components take; the two records arrive
 * as JSON text and are read into their members.
 */
#include "LayeredDesign/References.h"

#include "Engine/SceneFile/Element.h"
#include "base/Json.h"

namespace Corvane {
namespace {

template <class Owner, class Record>
auto FromJsonText(Record Owner::*member) {
    // Captures the pointer to member by value, since the returned function outlives this call.
    return [member](Owner& owner, std::string_view json) { ReadJson(json, owner.*member); };
}

}  // namespace

ELEMENT(PSDocumentReference).Value("lastExport", FromJsonText(&PSDocumentReference::lastExport));
ELEMENT(PSLayerReference)
    .Value("layerData", FromJsonText(&PSLayerReference::layerData))
    .Value("uiBuilder", &PSLayerReference::uiBuilder);
ELEMENT(PSSmartObjectReference).Value("scale", &PSSmartObjectReference::scale);

}  // namespace Corvane
