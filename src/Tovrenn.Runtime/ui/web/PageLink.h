#pragma once

#include <string>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Stands beside a ClickableText and shows a hint whose links open a web page. The address comes from a remote setting;
// without an address nothing opens.
//
//     <ClickableText style="sheet" add="PageLink" hint="zuvo_hint" page="url_learn_about_zuvo"/>
class PageLink : public Component {
public:
    std::string hint;  // id in the table "gui"
    std::string page;  // name of the remote setting

    void Started();
    void Enabled();

private:
    Subscription taps_;
};

}  // namespace Korrund
