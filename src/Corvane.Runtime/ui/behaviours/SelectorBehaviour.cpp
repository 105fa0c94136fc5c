/*
 * Keeps a list of the direct children by the hash of their state name and, on each state entered,
 * activates the match and deactivates the rest.
 */
#include "Corvane.Runtime/ui/behaviours/SelectorBehaviour.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SelectorBehaviour::OnWillRegister() {
    const std::string prefix = useDriveName ? std::string(driver->Class().name) + "." : "";
    children_.clear();
    for (std::size_t i = 0; i < Object().ChildCount(); i++) {
        const int hash = GenerateNameHash(prefix + Object().Child(i).Name());
        // Of two children with the same name only the later one stays in the list, so the earlier
        // is no longer switched.
        std::erase_if(children_, [&](const Child& child) { return child.nameHash == hash; });
        children_.push_back({hash, &Object().Child(i)});
    }
}

void SelectorBehaviour::OnEnterState(int stateHash) {
    for (const Child& child : children_)
        if (child.object) child.object->SetActive(child.nameHash == stateHash);
}

ELEMENT(SelectorBehaviour).Like("StateBehaviour").Value("useDriveName", &SelectorBehaviour::useDriveName);

}  // namespace Corvane
