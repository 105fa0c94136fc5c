#pragma once

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/web/LinkPattern.h"

namespace Korrund {

// Shows the text of a web page and follows its links. On this system a browser can't be embedded in a view.
class WebView : public Component {
public:
    Ref<ClickableText> page;
    Ref<ScrollArea> scroll;
    PARTS(page, scroll)

    Signal<> onLoaded;                    // also sent when the page couldn't be loaded
    Signal<const std::string&> onHooked;  // the player has tapped a link that leaves the game; gets its address

    void Load(const std::string& address);
    bool GoBack();  // returns false on the first page
    bool CanGoBack() const { return pages_.size() > 1; }

    // Regular expressions for the addresses of links; an empty one matches nothing. A link that matches `hook` leaves
    // the game. Other links are blocked if they match `deny` or don't match `allow`.
    void SetURLPatterns(const std::string& allow, const std::string& deny, const std::string& hook);

    void Created();

private:
    void Show(const std::string& html);
    void Follow(const std::string& link);
    void Fetch();

    std::vector<std::string> pages_;  // the history, up to the displayed page
    std::vector<std::string> links_;
    LinkPattern allow_, deny_, hook_;
    RoutineHandle loading_;
    Subscription click_;
};

}  // namespace Korrund
