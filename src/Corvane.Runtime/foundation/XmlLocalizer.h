#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Corvane.Runtime/foundation/ILocalizer.h"

namespace Corvane {

// Texts from XML documents:
//
//     <localisation>
//       <table name="gui">
//         <row id="yes" text="Yes"/>
//
// Tables may stand at any depth. The rows of one table may stand in several documents, one for a feature.
class XmlLocalizer : public ILocalizer {
public:
    // Throws an Error that names the document when an id stands in its table already, when the XML is malformed or has
    // a document type. Texts may come from the network, and a document type could refer to other files.
    void AddDocument(std::string_view xml, std::string_view name);
    void FillGaps(const XmlLocalizer& other);  // copies the rows of another language that are missing here
    std::vector<std::string> RowsNotIn(const XmlLocalizer& other) const;  // each as "table:id"
    using Name = const std::string&;
    void ForEachText(const std::function<void(Name table, Name id, Name field, const std::string& text)>& visit) const;

    bool Has(std::string_view table, std::string_view id) const override;
    std::string GetLocaleText(std::string_view table, std::string_view id, std::string_view type) const override;
    void InsertTable(std::string_view source, std::string_view target) override;

private:
    template <class Value>
    using Map = std::map<std::string, Value, std::less<>>;
    using Row = Map<std::string>;  // texts by field
    using Table = Map<Row>;
    Map<Table> tables_;
};

}  // namespace Corvane
