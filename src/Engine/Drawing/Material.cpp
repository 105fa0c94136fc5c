#include "Engine/Drawing/Material.h"

#include <algorithm>

namespace Corvane {

Material::Value& Material::Find(std::string_view name) {
    const auto found = std::find_if(values_.begin(), values_.end(), [&](const Value& one) { return one.name == name; });
    if (found != values_.end()) return *found;
    return values_.emplace_back(Value{std::string(name), {}, nullptr});
}

void Material::Set(std::string_view name, Vec4 value) {
    Value& found = Find(name);
    if (found.value == value) return;
    found.value = value;
    version_++;
}

void Material::Set(std::string_view name, TexturePtr texture) {
    Value& found = Find(name);
    if (found.texture == texture) return;
    found.texture = std::move(texture);
    version_++;
}

Vec4 Material::Get(std::string_view name) const {
    for (const Value& value : values_)
        if (value.name == name) return value.value;
    return {};
}

TexturePtr Material::GetTexture(std::string_view name) const {
    for (const Value& value : values_)
        if (value.name == name) return value.texture;
    return nullptr;
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    const auto place = std::lower_bound(keywords_.begin(), keywords_.end(), keyword);
    const bool was = place != keywords_.end() && *place == keyword;
    if (was == on) return;
    on ? void(keywords_.emplace(place, keyword)) : void(keywords_.erase(place));
    version_++;
}

bool Material::HasKeyword(std::string_view keyword) const {
    return std::binary_search(keywords_.begin(), keywords_.end(), keyword);
}

bool Material::operator==(const Material& other) const {
    return this == &other || (shader_ == other.shader_ && keywords_ == other.keywords_ && values_ == other.values_);
}

}  // namespace Corvane
