/*
 * Turns SVG templates into drawings. The constructor replaces includes by the templates they name,
 * once per template. Fill then parses the resulting text anew for each set of values, so that one
 * filling never affects the next. It fills in blanks, drops or repeats elements, and draws
 * silhouettes as it walks down the tree. Size and emoji are taken from the root only after that.
 */
#include "content/Template.h"

#include <pugixml.hpp>
#include <sstream>

#include "base/Error.h"
#include "base/Files.h"
#include "content/Blanks.h"

namespace Corvane {
namespace {

// Fills a copy of the template, from the root downwards.
class Filler {
public:
    // The values are copied, because `each` changes them during the walk. The silhouettes are only
    // referred to, and must outlive the Filler.
    Filler(Values values, const Silhouettes& silhouettes) : values_(std::move(values)), silhouettes_(silhouettes) {}

    void Fill(pugi::xml_node node) {
        if (node.type() == pugi::node_pcdata) node.set_value(FillBlanks(node.value(), values_).c_str());
        for (pugi::xml_attribute attribute : node.attributes())
            attribute.set_value(FillBlanks(attribute.value(), values_).c_str());
        // The attributes are filled by now, so name, position and colours may come from blanks.
        // The walk ends here: the generated shapes aren't searched for blanks.
        if (node.name() == std::string_view("silhouette")) return DrawSilhouette(node);
        for (pugi::xml_node child = node.first_child(); child;) {
            // Fetched beforehand, because FillChild may remove the child. Copies are inserted
            // before it, so the loop doesn't visit and fill them again.
            const pugi::xml_node next = child.next_sibling();
            FillChild(node, child);
            child = next;
        }
    }

private:
    // `if` and `unless` name a value that decides whether the element is kept. `each` repeats the element for every
    // word of a value.
    void FillChild(pugi::xml_node parent, pugi::xml_node child) {
        // Both are read before any blanks in the element are filled. They contain the plain name
        // of a value, and a dropped element needs no values for its blanks.
        const pugi::xml_attribute wanted = child.attribute("if"), unwanted = child.attribute("unless");
        if ((wanted && !Has(wanted.value())) || (unwanted && Has(unwanted.value()))) {
            parent.remove_child(child);
            return;
        }
        // These attributes are instructions and not SVG, so they must not reach the result.
        // Removing one that isn't there does nothing.
        child.remove_attribute(wanted);
        child.remove_attribute(unwanted);
        const pugi::xml_attribute each = child.attribute("each");
        if (!each) return Fill(child);
        const std::vector<std::string> words = Words(FillBlanks(each.value(), values_));
        // Removed before copying, so that the copies don't carry it.
        child.remove_attribute(each);
        for (const std::string& word : words) {
            values_["each"] = word;
            // Inserting before the pattern keeps the copies in the order of the words. Each copy
            // is filled at once, while "each" still has its word.
            Fill(parent.insert_copy_before(child, child));
        }
        // The pattern itself is never drawn, so without words the element vanishes.
        parent.remove_child(child);
    }

    // An empty value counts as missing, so a value can be switched off by an empty string.
    bool Has(std::string_view name) const {
        const auto found = values_.find(name);
        return found != values_.end() && !found->second.empty();
    }

    // x and y are the silhouette's centre, `size` is its width. With `color` it has a single colour; otherwise it has
    // an outline and a gradient, with the colours `top`, `foot` and `ink`.
    void DrawSilhouette(pugi::xml_node node) {
        const double size = node.attribute("size").as_double(512);
        // Converts the centre to the upper left corner. With size 128 and x 100, the corner is at
        // 36, and the scale below is 128 / 512 = 0.25.
        const double x = node.attribute("x").as_double() - size / 2, y = node.attribute("y").as_double() - size / 2;
        const Silhouettes::Layers& layers = silhouettes_.Find(node.attribute("name").value());
        const std::string svg = node.attribute("color")
                                    ? Draw(layers, node.attribute("color").value())
                                    : Draw(layers,
                                           {node.attribute("top").value(), node.attribute("foot").value(),
                                            node.attribute("ink").as_double(40)},
                                           "silhouette" + std::to_string(++drawn_));
        // The element becomes the group around its own shapes. This has to follow the reading of
        // its attributes, which are removed next.
        node.set_name("g");
        node.remove_attributes();
        std::ostringstream transform;
        transform << "translate(" << x << ' ' << y << ") scale(" << size / 512 << ')';
        node.append_attribute("transform").set_value(transform.str().c_str());
        node.append_buffer(svg.data(), svg.size());
    }

    Values values_;
    const Silhouettes& silhouettes_;
    int drawn_ = 0;
};

void Parse(const std::string& svg, pugi::xml_document& document) {
    if (const pugi::xml_parse_result read = document.load_buffer(svg.data(), svg.size()); !read)
        throw Error(std::string("the template is no XML: ") + read.description());
}

std::string ReadTemplate(const std::filesystem::path& file) {
    std::optional<std::string> svg = ReadFile(file);
    if (!svg) throw Error("there is no template " + file.string());
    return std::move(*svg);
}

// Makes the ids unique, because two drawings are combined in one file.
void PrefixIds(pugi::xml_node node, const std::string& prefix) {
    for (pugi::xml_attribute attribute : node.attributes()) {
        const std::string_view name = attribute.name();
        std::string value = attribute.value();
        if (name == "id") value = prefix + value;
        // References have to change together with the ids. With the prefix "sky-", "#a" becomes
        // "#sky-a", and "url(#a)" becomes "url(#sky-a)".
        if (name == "href" && value.starts_with('#')) value.insert(1, prefix);
        if (value.starts_with("url(#")) value.insert(5, prefix);
        attribute.set_value(value.c_str());
    }
    for (pugi::xml_node child : node.children()) PrefixIds(child, prefix);
}

// <include template="valley-sky"/> draws that template at the position given by its own viewBox.
void Include(pugi::xml_node node, const std::filesystem::path& folder) {
    for (pugi::xml_node child = node.first_child(); child;) {
        const pugi::xml_node next = child.next_sibling();
        if (child.name() == std::string_view("include")) {
            const std::string name = child.attribute("template").value();
            pugi::xml_document part;
            Parse(ReadTemplate(folder / (name + ".svg")), part);
            // Nested includes are resolved first, so their ids get both prefixes: "a" from "inner"
            // within "outer" ends as "outer-inner-a". Names at all depths refer to the same
            // folder.
            Include(part, folder);
            pugi::xml_node drawing = node.insert_copy_before(part.child("svg"), child);
            PrefixIds(drawing, name + "-");
            const std::vector<std::string> box = Words(drawing.attribute("viewBox").value());
            constexpr const char* places[] = {"x", "y", "width", "height"};
            // A viewBox of "0 300 400 100" places the drawing at y 300 with its size of 400 by
            // 100. Its coordinates thus mean the same in the surrounding drawing, if that has the
            // same scale.
            for (std::size_t i = 0; i < box.size() && i < std::size(places); i++)
                drawing.append_attribute(places[i]).set_value(box[i].c_str());
            node.remove_child(child);
        } else {
            Include(child, folder);
        }
        child = next;
    }
}

}  // namespace

Template::Template(const std::filesystem::path& file) : svg_(ReadTemplate(file)) {
    // Most of the work is only needed for includes; a template without them keeps its text
    // unchanged.
    if (svg_.find("<include") == std::string::npos) return;
    pugi::xml_document document;
    Parse(svg_, document);
    Include(document, file.parent_path());
    std::ostringstream svg;
    // Raw format adds no line breaks or indentation, which could show up as spaces in texts.
    document.save(svg, "", pugi::format_raw);
    svg_ = svg.str();
}

Drawing Template::Fill(const Values& values, const Silhouettes& silhouettes) const {
    pugi::xml_document document;
    Parse(svg_, document);
    const pugi::xml_node root = document.child("svg");
    Filler(values, silhouettes).Fill(root);
    Drawing drawing;
    // Read after filling, so the viewBox may contain blanks. Its order is left, top, width and
    // height.
    const std::vector<std::string> box = Words(root.attribute("viewBox").value());
    if (box.size() == 4) {
        drawing.left = std::atof(box[0].c_str()), drawing.top = std::atof(box[1].c_str());
        drawing.width = std::atof(box[2].c_str()), drawing.height = std::atof(box[3].c_str());
    }
    if (drawing.width <= 0 || drawing.height <= 0) throw Error("the template's <svg> lacks its viewBox");
    std::ostringstream svg;
    document.save(svg, "", pugi::format_raw);
    drawing.svg = svg.str();
    drawing.emoji = root.attribute("emoji").value();
    return drawing;
}

}  // namespace Corvane
