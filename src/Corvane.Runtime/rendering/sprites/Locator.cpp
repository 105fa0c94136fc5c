/*
 * Rebuilds a locator's three lists, each by its own length, to match an animation whose frames are
 * repeated or cut.
 */
#include "Corvane.Runtime/rendering/sprites/Locator.h"

namespace Corvane {

RECORD(LocatorVector)
RECORD(Locator)
RECORD(LocatorJSONData)

void Locator::DuplicatorLocatorInfo(std::size_t mul) {
    for (std::vector<LocatorVector>* list : {&positions, &forward, &up}) {
        std::vector<LocatorVector> longer;
        for (const LocatorVector entry : *list) longer.insert(longer.end(), mul, entry);
        *list = std::move(longer);
    }
}

void Locator::SkipNFrames(std::size_t frame, std::size_t length) {
    if (length == 0) return;
    for (std::vector<LocatorVector>* list : {&positions, &forward, &up}) {
        std::vector<LocatorVector> kept;
        // With a frame of 1 and a length of 4, entries 0 and 4 are dropped, and 1 to 3 and 5 to 7
        // stay.
        for (std::size_t i = 0; i < list->size(); i++)
            if (i % length >= frame) kept.push_back((*list)[i]);
        *list = std::move(kept);
    }
}

}  // namespace Corvane
