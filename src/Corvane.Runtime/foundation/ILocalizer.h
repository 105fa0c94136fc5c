#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/SystemLanguage.h"

namespace Corvane {

// The texts of one language.
class ILocalizer {
public:
    virtual ~ILocalizer() = default;
    virtual bool Has(std::string_view table, std::string_view id) const = 0;
    // The field `type` of the row `id`; the id itself when the text is missing.
    virtual std::string GetLocaleText(std::string_view table, std::string_view id, std::string_view type) const = 0;
    // Overrides the rows of `target` with those of `source`. Both tables must exist.
    virtual void InsertTable(std::string_view source, std::string_view target) = 0;
};

using LocalizerOperation = LoadingOperationOf<std::shared_ptr<ILocalizer>>;

class ILocalizerFactory {
public:
    virtual ~ILocalizerFactory() = default;
    // The result is null when there are no texts in that language.
    virtual std::shared_ptr<LocalizerOperation> Create(SystemLanguage language) = 0;
};

}  // namespace Corvane
