/*
 * Builds a page from the "PageToCome" template, names and opens it, then sends it off screen until
 * the lobby places it.
 */
#include "Tovrenn.Runtime/lobby/PlainPage.h"

#include "Engine/SceneFile/SceneFiles.h"

namespace Korrund {

PlainPage& PlainPage::Make(Corvane::SceneObject& parent, std::string name) {
    Corvane::SceneObject& object = Corvane::SceneFiles::BuildTemplate("PageToCome", parent);
    object.SetName(std::move(name));
    auto& page = *object.Get<PlainPage>();
    page.Open({});
    page.OnExitScreen();  // until it has its place
    return page;
}

}  // namespace Korrund
