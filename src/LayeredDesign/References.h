#pragma once

#include "Engine/Component.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "LayeredDesign/PSDocument.h"

namespace Corvane {

// Components that the importer of layered designs leaves on its objects to find them again. The game doesn't read them.
// In scene files the records stand as JSON.
class LayeredDesignBehaviour : public Component {};

class PSDocumentReference : public LayeredDesignBehaviour {
public:
    PSDocument lastExport;
};

class PSLayerReference : public LayeredDesignBehaviour {
public:
    PSLayer layerData;  // the layer that this object was made from
    Ref<PSDocumentReference> uiBuilder;
};

// Marks an object whose layer is a document of its own.
class PSSmartObjectReference : public LayeredDesignBehaviour {
public:
    std::shared_ptr<ObjectTemplate> template_;
    float scale = 0;
};

}  // namespace Corvane
