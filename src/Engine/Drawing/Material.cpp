/*
 * Stores named values and keywords for a shader and counts their changes in a version. All Set()
 * methods end in Change(), which leaves the version alone when the value is equal. Shared() hands
 * out one material a shader for as long as somebody holds it.
 */
#include "Engine/Drawing/Material.h"

#include <algorithm>
#include <map>

#include "Engine/Drawing/Shaders.h"

namespace Corvane {

std::shared_ptr<Material> Material::Shared(std::string_view shader) {
    // Weak pointers let a material go with its last user; its name stays in the map, and the next
    // call makes a new one.
    static std::map<std::string, std::weak_ptr<Material>, std::less<>> all;
    auto found = all.find(shader);
    if (found == all.end()) found = all.emplace(shader, std::weak_ptr<Material>()).first;
    MaterialPtr material = found->second.lock();
    if (!material) found->second = material = std::make_shared<Material>(found->first);
    return material;
}

Material& Material::Globals() {
    static Material globals("");
    return globals;
}

bool Material::TakesPages() const {
    // Asked once and then kept, as the shader of a material isn't changed by its setters.
    if (!takesPages_) takesPages_ = Shaders::TakesPages(shader_);
    return *takesPages_;
}

const Material::Value* Material::Known(std::string_view name) const {
    const auto found = std::ranges::find(values_, name, &Value::name);
    return found == values_.end() ? nullptr : &*found;
}

template <class T>
void Material::Change(std::string_view name, T Value::*member, T value) {
    // A name has one entry with room for a vector, a texture and a matrix. Setting one kind leaves
    // the others, and Has() is true after any of them.
    const auto found = std::ranges::find(values_, name, &Value::name);
    if (found != values_.end() && *found.*member == value) return;
    (found == values_.end() ? values_.emplace_back(Value{std::string(name)}) : *found).*member = std::move(value);
    version_++;
}

void Material::Set(std::string_view name, Vec4 value) {
    Change(name, &Value::value, value);
}

void Material::Set(std::string_view name, TexturePtr texture) {
    Change(name, &Value::texture, std::move(texture));
}

void Material::Set(std::string_view name, const Matrix& value) {
    Change(name, &Value::matrix, value);
}

Vec4 Material::Get(std::string_view name) const {
    const Value* known = Known(name);
    return known ? known->value : Vec4();
}

TexturePtr Material::GetTexture(std::string_view name) const {
    const Value* known = Known(name);
    return known ? known->texture : nullptr;
}

Matrix Material::GetMatrix(std::string_view name) const {
    const Value* known = Known(name);
    return known ? known->matrix : Matrix();
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    // Inserting at the lower bound keeps the list sorted, which HasKeyword() needs for its binary
    // search and operator== for finding equal sets equal.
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
    // Versions don't count. Values are compared in the order in which their names were first set.
    return this == &other || (shader_ == other.shader_ && keywords_ == other.keywords_ && values_ == other.values_);
}

}  // namespace Corvane
