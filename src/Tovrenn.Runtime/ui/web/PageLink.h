#pragma once

#include <string>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Beside a ClickableText: a hint whose links open the web page that a remote setting names. An empty setting opens
// none.
//
//     <ClickableText style="sheet" add="PageLink" hint="zuvo_hint" page="url_learn_about_zuvo"/>
class PageLink : public Corvane::Component {
public:
    std::string hint;  // a row of the table "gui"
    std::string page;  // the setting

    void Started();
    void Enabled();

private:
    Corvane::Subscription taps_;
};

}  // namespace Korrund
