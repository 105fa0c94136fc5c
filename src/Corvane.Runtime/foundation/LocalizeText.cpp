#include "Corvane.Runtime/foundation/LocalizeText.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "base/Format.h"

namespace Corvane {

RECORD(LocalizeText)

void LocalizeText::SetId(std::string newTable, std::string newId) {
    table = std::move(newTable);
    id = std::move(newId);
    UpdateLocalization();
}

void LocalizeText::SetIdWithArgs(std::string newTable, std::string newId, std::vector<Value> args) {
    formatArgs_ = std::move(args);
    SetId(std::move(newTable), std::move(newId));
}

void LocalizeText::Started() {
    UpdateLocalization();
    languageChange_ = Localisation::ListenLanguageChange([this] { CheckUpdateLoc(); });
    forceRefresh_ = Localisation::ListenForceRefresh([this] { ForceUpdate(); });
}

void LocalizeText::Enabled() {
    if (dirty_) UpdateLocalization();
}

void LocalizeText::CheckUpdateLoc() {
    if (IsActive())
        UpdateLocalization();
    else
        dirty_ = true;
}

void LocalizeText::ForceUpdate() {
    if (Label* label = Text()) label->Refresh();
}

void LocalizeText::UpdateLocalization() {
    Label* label = Text();
    if (!label) return;
    std::string text = id.empty() ? "" : Localisation::GetLocaleText(table, id);
    if (!formatArgs_.empty()) {
        const std::vector<FormatValue> values(formatArgs_.begin(), formatArgs_.end());
        text = FormatList(text, values);
    }
    label->SetText(text);
    dirty_ = false;
}

Label* LocalizeText::Text() {
    if (!text_) text_ = Object().Get<Label>();
    return text_.Get();
}

}  // namespace Corvane
