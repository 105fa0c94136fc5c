/*
 * Publishes a map of labelled mouse and key actions at the start, and again after each change of
 * language. The labels are looked up while the map is built, so a published map stays in the
 * language of that moment and has to be replaced as a whole.
 */
#include "Tovrenn.Runtime/account/device/InputSettings.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "FirebaseWrapper.Runtime/device/InputMapping.h"

namespace Korrund {
namespace {

std::string GetInputLocalisation(const std::string& input) {
    return Localisation::GetLocaleText("gui", "input_" + input);
}

InputMap OnProvideInputMap() {
    const auto mouse = [](const char* name, int id, const char* button) {
        return MappedAction{.label = GetInputLocalisation(name), .uniqueId = id, .mouseAction = button};
    };
    const auto key = [](const char* name, int id, int code) {
        return MappedAction{.label = GetInputLocalisation(name), .uniqueId = id, .keyCode = code};
    };
    // "clear" can be done with the mouse or with a key, so both entries carry the id 2. The other
    // ids, 0 and 3 to 6, belong to one entry each.
    return {
        .groups = {{GetInputLocalisation("controls"), {mouse("hero", 0, "LeftClick"), mouse("clear", 2, "RightClick")}},
                   {GetInputLocalisation("shortcuts"),
                    {key("card1", 3, 8), key("card2", 4, 9), key("card3", 5, 10), key("card4", 6, 11),
                     key("clear", 2, 111)}}},
        .allowMouseSensitivityAdjustment = true,
        .invertMouseMovement = false};
}

void HandOverInputMap() {
    InputMapping::Publish(OnProvideInputMap());
}

}  // namespace

void InputSettings::Started() {
    HandOverInputMap();
    languageChange_ = Localisation::ListenLanguageChange(HandOverInputMap);
}

}  // namespace Korrund
