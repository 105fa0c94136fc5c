/*
 * Loads named shapes as SVG path data, looks them up, and turns them into SVG elements. The
 * package's icons are read first, each joined into a single layer, and then the game's own shapes,
 * which can have several layers and replace icons of the same name. Drawing needs only the layers
 * that a lookup returns: one version stacks them with outline and light, the other merges them
 * into one flat path.
 */
#include "content/Silhouettes.h"

#include <simdjson.h>

#include <pugixml.hpp>

#include "base/Error.h"
#include "content/Blanks.h"

namespace Corvane {
namespace {

// Joins all paths of an icon into one.
std::string JoinPaths(std::string_view body) {
    // The leading space keeps the end of an attribute such as id=" from matching.
    constexpr std::string_view start = " d=\"";
    std::string joined;
    for (std::size_t at = body.find(start); at != std::string_view::npos; at = body.find(start, at)) {
        at += start.size();
        joined += body.substr(at, body.find('"', at) - at);
    }
    return joined;
}

}  // namespace

Silhouettes::Silhouettes(const std::filesystem::path& package, const std::filesystem::path& own) {
    try {
        simdjson::ondemand::parser parser;
        const simdjson::padded_string text = simdjson::padded_string::load(package.string());
        simdjson::ondemand::document document = parser.iterate(text);
        // The parser moves forwards only, so the key is read before the value. Both are views into
        // its buffers, so their text is copied into the map.
        for (simdjson::ondemand::field icon : document["icons"].get_object()) {
            const std::string_view name = icon.unescaped_key();
            const std::string_view body = icon.value()["body"].get_string();
            shapes_.emplace(name, Layers{JoinPaths(body)});
        }
    } catch (const simdjson::simdjson_error& error) {
        throw Error(package.string() + ": " + error.what());
    }
    pugi::xml_document document;
    if (const auto read = document.load_file(own.c_str()); !read) throw Error(own.string() + ": " + read.description());
    for (const pugi::xml_node shape : document.child("shapes")) {
        Layers layers;
        for (const pugi::xml_node path : shape.children("path")) layers.emplace_back(path.attribute("d").value());
        shapes_[shape.attribute("name").value()] = std::move(layers);
    }
}

const Silhouettes::Layers& Silhouettes::Find(std::string_view name) const {
    const auto found = shapes_.find(name);
    if (found != shapes_.end()) return found->second;
    // Suggests names that contain the first letters of `name`, such as "earth-worm" for "worms".
    std::string similar;
    for (const auto& [known, layers] : shapes_)
        if (known.find(name.substr(0, 4)) != std::string::npos) similar += " " + known;
    throw Error("there is no silhouette \"" + std::string(name) +
                "\"; similar names:" + (similar.empty() ? " none" : similar));
}

// Builds each layer from four copies of its path, back to front: an outline moved down by 0.3 of
// the ink (12 units for 40), the outline in place, the gradient, and a white edge. Strokes are
// centred on the path, so the gradient then covers their inner half.
std::string Draw(const Silhouettes::Layers& layers, const Inked& look, const std::string& id) {
    constexpr int light = 13;  // height of the lit edge below each upper edge
    const std::string ink = FillBlanks("{ink}", {});
    std::string svg = "<defs><linearGradient id=\"" + id +
                      "\" x1=\"0\" y1=\"0\" x2=\"0\" y2=\"512\" gradientUnits=\"userSpaceOnUse\"><stop stop-color=\"" +
                      look.top + "\"/><stop offset=\"1\" stop-color=\"" + look.foot + "\"/></linearGradient></defs>";
    for (std::size_t i = 0; i < layers.size(); i++) {
        const std::string part = id + "-" + std::to_string(i);
        const std::string use = "<use href=\"#" + part + "\" ";
        // The last quote is left open, for the two uses below to close.
        const std::string outline = "fill=\"" + ink + "\" stroke=\"" + ink +
                                    "\" stroke-linejoin=\"round\" stroke-width=\"" + std::to_string(look.ink);
        // The mask is white with a black copy of the shape 13 units lower, so the white edge shows
        // only where that copy doesn't cover the shape: along its upper edges. It reaches 40 units
        // beyond the shape's square on each side, hence 512 + 2 * 40 = 592.
        svg += "<defs><path id=\"" + part + "\" d=\"" + layers[i] + "\"/><mask id=\"" + part +
               "m\" maskUnits=\"userSpaceOnUse\" x=\"-40\" y=\"-40\" width=\"592\" height=\"592\">"
               "<rect x=\"-40\" y=\"-40\" width=\"592\" height=\"592\" fill=\"#fff\"/>" +
               use + "y=\"" + std::to_string(light) + "\"/></mask></defs>";
        svg += use + outline + "\" y=\"" + std::to_string(look.ink * 0.3) + "\"/>";
        svg += use + outline + "\"/>";
        svg += use + "fill=\"url(#" + id + ")\"/>";
        svg += use + "fill=\"#fff\" opacity=\".8\" mask=\"url(#" + part + "m)\"/>";
    }
    return svg;
}

std::string Draw(const Silhouettes::Layers& layers, const std::string& color) {
    std::string svg = "<path fill=\"" + color + "\" d=\"";
    for (const std::string& layer : layers) svg += layer;
    return svg + "\"/>";
}

}  // namespace Corvane
