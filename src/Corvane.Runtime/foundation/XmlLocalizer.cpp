/*
 * Parses text tables from XML and keeps them in nested maps, from table name to row id to field to
 * text. The ways of combining texts differ in what wins: AddDocument refuses an id that its table
 * already has, FillGaps keeps what is here, and InsertTable overwrites it. Look-ups walk the same
 * maps and never add to them.
 */
#include "Corvane.Runtime/foundation/XmlLocalizer.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/TextTables.h"
#include "base/Error.h"

namespace Corvane {

pugi::xml_document ParseTextTables(std::string_view xml, std::string_view name) {
    pugi::xml_document document;
    // By default pugixml skips a document type without a trace; parse_doctype keeps it as a node,
    // which the loop below needs to find it.
    const pugi::xml_parse_result result =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_doctype);
    std::string problem = result ? "" : result.description();
    for (const pugi::xml_node node : document)
        if (node.type() == pugi::node_doctype) problem = "a document type is not allowed";
    if (problem.empty()) return document;
    const auto end = xml.begin() + std::min(result.offset, static_cast<std::ptrdiff_t>(xml.size()));
    const auto line = std::count(xml.begin(), end, '\n') + 1;
    throw Error("text table " + std::string(name) + ", line " + std::to_string(line) + ": " + problem);
}

void XmlLocalizer::AddDocument(std::string_view xml, std::string_view name) {
    const pugi::xml_document document = ParseTextTables(xml, name);
    // Tables are found at any depth, but only their direct rows are read, so the rows of a nested
    // table go to that table alone.
    for (const pugi::xpath_node found : document.select_nodes("//table[@name]")) {
        // Reuses the table when an earlier document has begun it, which lets several documents add
        // rows to it.
        const auto table = tables_.try_emplace(found.node().attribute("name").value()).first;
        for (const pugi::xml_node row : found.node().children("row")) {
            if (!row.attribute("id")) continue;
            const auto [fields, isNewRow] = table->second.try_emplace(row.attribute("id").value());
            if (!isNewRow)
                throw Error("text table " + std::string(name) + ": " + table->first + ":" + fields->first +
                            " is there twice");
            // The id is the key of the row and isn't stored as a field, so ForEachText doesn't
            // visit it.
            for (const pugi::xml_attribute field : row.attributes())
                if (std::string_view(field.name()) != "id") fields->second.emplace(field.name(), field.value());
        }
    }
}

void XmlLocalizer::FillGaps(const XmlLocalizer& other) {
    // Works field by field, because insert skips keys that exist: if "yes" has a text here and the
    // other language has a text and a tip, only the tip is copied.
    for (const auto& [name, rows] : other.tables_)
        for (const auto& [id, fields] : rows) tables_[name][id].insert(fields.begin(), fields.end());
}

// Compares whole rows: one that exists in both but lacks a field in the other isn't reported.
// After other.FillGaps(*this) the list is empty.
std::vector<std::string> XmlLocalizer::RowsNotIn(const XmlLocalizer& other) const {
    std::vector<std::string> found;
    for (const auto& [name, rows] : tables_)
        for (const auto& [id, fields] : rows)
            if (!other.Has(name, id)) found.push_back(name + ":" + id);
    return found;
}

void XmlLocalizer::ForEachText(const std::function<void(Name, Name, Name, const std::string&)>& visit) const {
    for (const auto& [name, rows] : tables_)
        for (const auto& [id, fields] : rows)
            for (const auto& [field, text] : fields) visit(name, id, field, text);
}

bool XmlLocalizer::Has(std::string_view table, std::string_view id) const {
    const auto rows = tables_.find(table);
    return rows != tables_.end() && rows->second.contains(id);
}

std::string XmlLocalizer::GetLocaleText(std::string_view table, std::string_view id, std::string_view type) const {
    if (const auto rows = tables_.find(table); rows != tables_.end())
        if (const auto row = rows->second.find(id); row != rows->second.end())
            if (const auto text = row->second.find(type); text != row->second.end()) return text->second;
    // A missing table, row or field all end here, so the reader sees the id in place of the text.
    return std::string(id);
}

void XmlLocalizer::InsertTable(std::string_view source, std::string_view target) {
    const auto from = tables_.find(source), to = tables_.find(target);
    // Both tables must exist already; the target isn't created.
    if (from == tables_.end() || to == tables_.end() || from == to) return;
    // Replaces a whole row, so fields that only the old row of the target had are gone.
    for (const auto& [id, row] : from->second) to->second.insert_or_assign(id, row);
}

}  // namespace Corvane
