#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

class Label;

// Shows a text in the current language on the label of its object, or as the placeholder of its input field. Hidden
// labels are updated when they are shown. In a scene file, any label can write loc="gui:yes" instead.
class LocalizeText : public Component {
public:
    // Set by scenes; code calls SetId. An empty id shows nothing.
    std::string table, id;

    // Keeps the arguments that were set before.
    void SetId(std::string newTable, std::string newId);
    // The arguments replace "{0}", "{1}" … in the text, in every language.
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
