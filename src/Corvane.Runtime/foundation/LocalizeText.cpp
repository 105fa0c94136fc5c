/*
 * Puts the text for a table and id on a Label or, failing that, an InputField. Scene attributes,
 * SetId and language changes all end in UpdateLocalization; for an inactive object a change only
 * sets dirty_, and Enabled catches up.
 */
#include "Corvane.Runtime/foundation/LocalizeText.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"
#include "base/Format.h"

namespace Corvane {

namespace {

bool SetFromScene(SceneObject& object, std::string_view text) {
    // "gui:yes" gives table "gui" and id "yes"; later colons stay in the id. Without a colon it
    // returns before the component is added.
    const std::size_t colon = text.find(':');
    if (colon == text.npos) return false;
    LocalizeText& localized = object.GetOrAdd<LocalizeText>();
    localized.table = text.substr(0, colon);
    localized.id = text.substr(colon + 1);
    return true;
}
const ElementAttribute locAttribute("loc", SetFromScene);
ELEMENT(LocalizeText).Value("table", &LocalizeText::table).Value("id", &LocalizeText::id);

}  // namespace

void LocalizeText::SetId(std::string newTable, std::string newId) {
    table = std::move(newTable);
    id = std::move(newId);
    UpdateLocalization();
}

void LocalizeText::SetIdWithArgs(std::string newTable, std::string newId, std::vector<Value> args) {
    // Stored first, because SetId formats the text with them right away.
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
    auto* field = label ? nullptr : Object().Get<InputField>();
    // dirty_ stays set here, so the next Enabled tries again.
    if (!label && !field) return;
    std::string text = id.empty() ? "" : Localisation::GetLocaleText(table, id);
    // Without arguments the text isn't formatted, and braces in it stay as written.
    if (!formatArgs_.empty()) {
        const std::vector<FormatValue> values(formatArgs_.begin(), formatArgs_.end());
        text = FormatList(text, values);
    }
    label ? label->SetText(text) : field->SetPlaceholder(text);
    dirty_ = false;
}

Label* LocalizeText::Text() {
    // Looked up again as long as the reference is empty.
    if (!text_) text_ = Object().Get<Label>();
    return text_.Get();
}

}  // namespace Corvane
