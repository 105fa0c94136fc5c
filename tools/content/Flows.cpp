#include "content/Flows.h"

#include <numbers>
#include <pugixml.hpp>
#include <sstream>

#include "Corvane.Runtime/rendering/flow/FlowField.h"
#include "base/Error.h"

namespace Corvane {
namespace {

// Missing values keep their defaults.
template <class... Floats>
void ReadNumbers(pugi::xml_node node, const char* attribute, Floats&... numbers) {
    if (!node.attribute(attribute)) return;
    std::istringstream text(node.attribute(attribute).value());
    if (!(text >> ... >> numbers)) throw Error(std::string(node.name()) + ": " + attribute + " lacks a number");
}

Vec2 FloorPlaceOf(pugi::xml_node node) {
    Vec3 at;
    ReadNumbers(node, "position", at.x, at.y, at.z);
    return {at.x, at.z};
}

FlowShape ReadFlowShape(pugi::xml_node node, Vec2 mapMiddle) {
    FlowShape shape{.middle = mapMiddle + FloorPlaceOf(node)};
    if (node.name() == std::string_view("FlowRectInfluence")) shape.kind = FlowShape::Kind::Rect;
    Vec3 angles;
    ReadNumbers(node, "angles", angles.x, angles.y, angles.z);
    const float turn = angles.y * std::numbers::pi_v<float> / 180;
    shape.forward = {std::sin(turn), std::cos(turn)};
    ReadNumbers(node, "radius", shape.radius);
    ReadNumbers(node, "size", shape.size.x, shape.size.y);
    ReadNumbers(node, "fade", shape.fade);
    if (const pugi::xml_attribute fading = node.attribute("fading")) {
        std::istringstream keys(fading.value());
        shape.fading.keys.clear();
        for (Vec2 key; keys >> key.x >> key.y; keys.ignore()) shape.fading.keys.push_back(key);
    }
    return shape;
}

}  // namespace

Drawing DrawFlow(const std::filesystem::path& file) {
    pugi::xml_document document;
    document.load_file(file.c_str());
    const pugi::xml_node renderer = document.select_node("//FlowMapRenderer").node();
    std::vector<FlowField> fields;
    for (const pugi::xml_node map : renderer.children("FlowMap")) {
        FlowField& field = fields.emplace_back(FlowField{.middle = FloorPlaceOf(map)});
        ReadNumbers(map, "size", field.size.x, field.size.y);
        ReadNumbers(map, "defaultDir", field.defaultDir.x, field.defaultDir.y);
        for (const pugi::xml_node influence : map.children())
            field.shapes.push_back(ReadFlowShape(influence, field.middle));
    }
    const FlowImage image(fields, renderer.attribute("pixelPerUnit").as_float(1));
    if (image.pixels.empty()) throw Error(file.string() + " has no flow map");

    std::ostringstream svg;
    svg << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 )" << image.width << ' ' << image.height << "\">";
    const std::uint8_t* pixel = image.pixels.data();
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < image.width; x++, pixel += 4)
            svg << "<path d=\"M" << x << ' ' << y << "h1v1h-1z\" fill=\"rgb(" << +pixel[0] << ',' << +pixel[1] << ','
                << +pixel[2] << ")\"/>";
    svg << "</svg>";
    return {svg.str(), static_cast<double>(image.width), static_cast<double>(image.height)};
}

}  // namespace Corvane
