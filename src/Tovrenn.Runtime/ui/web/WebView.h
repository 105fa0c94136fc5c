#pragma once

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/web/LinkPattern.h"

namespace Korrund {

// Shows the text of a web page, and follows its links. This system has no browser to put into a view.
class WebView : public Corvane::Component {
public:
    Corvane::Ref<Corvane::ClickableText> page;
    Corvane::Ref<Corvane::ScrollArea> scroll;
    PARTS(page, scroll)

    Corvane::Signal<> onLoaded;                    // also when there is nothing to see
    Corvane::Signal<const std::string&> onHooked;  // the player has tapped a link that leaves the game

    void Load(const std::string& address);
    bool GoBack();  // to the page before; false when this is the first one
    bool CanGoBack() const { return pages_.size() > 1; }

    // Regular expressions over the addresses of links; an empty one says nothing. What `hook` finds leaves the game.
    // Else what `deny` finds, or `allow` doesn't, leads nowhere.
    void SetURLPatterns(const std::string& allow, const std::string& deny, const std::string& hook);

    void Created();

private:
    void Show(const std::string& html);
    void Follow(const std::string& link);
    void Fetch();

    std::vector<std::string> pages_;  // the addresses up to the one that is shown
    std::vector<std::string> links_;
    LinkPattern allow_, deny_, hook_;
    Corvane::RoutineHandle loading_;
    Corvane::Subscription click_;
};

}  // namespace Korrund
