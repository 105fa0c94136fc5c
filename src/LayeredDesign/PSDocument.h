/*
 * Ties the exported records together. A document holds its layers in one flat list, and a layer
 * holds its placement, text, picture, effects, linked file and localisation as optional parts, so
 * each has to be tested before use. Layers aren't nested: a parent is named by parentId in the
 * transform.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "LayeredDesign/PSLayerEffects.h"
#include "LayeredDesign/PSText.h"

namespace Corvane {

struct PSImage {
    std::int32_t type = 0;
    bool fillCenter = false;
    std::int32_t fillMethod = 0;
    bool fillClockwise = false;
    std::int32_t fillOrigin = 0;
    std::optional<PSBounds> borders;
    std::string exportPath;
    bool omitExport = false;
    FIELDS(PSImage, type, fillCenter, fillMethod, fillClockwise, fillOrigin, borders, exportPath, omitExport)
};

struct PSSmartObject {
    std::string fileReference;
    FIELDS(PSSmartObject, fileReference)
};

struct PSLocalisation {
    bool localize = false;
    std::string table, id;
    FIELDS(PSLocalisation, localize, table, id)
};

struct PSLayer {
    std::string name;
    // Starts at the mark for unset and not at 0, so a layer without an id can't be taken for layer
    // 0. The document's own id does start at 0.
    std::int32_t id = unsetInteger;
    std::optional<PSTransform> transformData;
    std::optional<PSText> textData;
    std::optional<PSImage> imageData;
    std::optional<PSLayerEffects> effectData;
    std::optional<PSSmartObject> smartObjectData;
    std::optional<PSLocalisation> localisationData;
    bool init = false;
    FIELDS(PSLayer, name, id, transformData, textData, imageData, effectData, smartObjectData, localisationData, init)
};

// A layered design document as it was exported: what a screen was built from.
struct PSDocument {
    std::string name;
    std::int32_t height = 0, width = 0, id = 0;
    std::vector<PSLayer> layers;
    std::vector<std::int32_t> order;
    bool init = false;
    FIELDS(PSDocument, name, height, width, id, layers, order, init)
};

}  // namespace Corvane
