#pragma once

#include "Engine/Component.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "LayeredDesign/PSDocument.h"

namespace Corvane {

// What the importer of layered designs leaves on the objects that it makes, so that it finds them again. The game reads
// none of it. In scene files the records stand as JSON.
class LayeredDesignBehaviour : public Component {};

class PSDocumentReference : public LayeredDesignBehaviour {
public:
    PSDocument lastExport;
};

class PSLayerReference : public LayeredDesignBehaviour {
public:
    PSLayer layerData;  // what this object was built from
    Ref<PSDocumentReference> uiBuilder;
};

// Stands for a layer that is a document of its own.
class PSSmartObjectReference : public LayeredDesignBehaviour {
public:
    std::shared_ptr<ObjectTemplate> template_;
    float scale = 0;
};

}  // namespace Corvane
