#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

class Label;

// Keeps the label on its object in the current language, or the placeholder of its input field. While it is hidden a
// change of language costs nothing. In a scene file any label says it in short: loc="gui:yes".
class LocalizeText : public Component {
public:
    // For scenes; code calls SetId. An empty id shows nothing.
    std::string table, id;

    // Arguments that were set before stay in force.
    void SetId(std::string newTable, std::string newId);
    // The arguments take the places of "{0}", "{1}" … in the text, in every language.
    void SetIdWithArgs(std::string newTable, std::string newId, std::vector<Value> args);

    void Started();
    void Enabled();

private:
    void CheckUpdateLoc();
    void ForceUpdate();
    void UpdateLocalization();
    Label* Text();

    Ref<Label> text_;
    std::vector<Value> formatArgs_;
    bool dirty_ = true;
    Subscription languageChange_, forceRefresh_;
};

}  // namespace Corvane
