#pragma once

#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// Fills a tab of the lobby whose own page is missing.
class PlainPage : public BasePage {
public:
    static PlainPage& Make(Corvane::SceneObject& parent, std::string name);
};
VIEW(PlainPage);

}  // namespace Korrund
