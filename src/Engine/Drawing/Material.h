#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Texture.h"

namespace Corvane {

using Vec4 = std::array<float, 4>;

// How something is drawn, where its usual way does not do: a shader by name, with named values and keywords. Share one
// among all that look alike; a copy is a look of its own.
class Material {
public:
    explicit Material(std::string shader) : shader_(std::move(shader)) {}

    const std::string& Shader() const { return shader_; }
    void Set(std::string_view name, Vec4 value);
    void Set(std::string_view name, float value) { Set(name, Vec4{value, 0, 0, 0}); }
    void Set(std::string_view name, Color value) { Set(name, Vec4{value.r, value.g, value.b, value.a}); }
    void Set(std::string_view name, TexturePtr texture);
    Vec4 Get(std::string_view name) const;  // zeros when it was never set
    TexturePtr GetTexture(std::string_view name) const;
    void SetKeyword(std::string_view keyword, bool on);
    bool HasKeyword(std::string_view keyword) const;
    const std::vector<std::string>& Keywords() const { return keywords_; }  // sorted

    // World renderers whose material has this keyword are drawn only within the value "_ClipRect" (left, bottom, right,
    // top, in world units).
    static constexpr std::string_view ClipKeyword = "CLIP_RECT";

    bool operator==(const Material& other) const;
    // Changes with every change.
    std::uint32_t Version() const { return version_; }

private:
    struct Value {
        std::string name;
        Vec4 value{};
        TexturePtr texture;
        bool operator==(const Value&) const = default;
    };
    Value& Find(std::string_view name);

    std::string shader_;
    std::vector<Value> values_;
    std::vector<std::string> keywords_;  // sorted
    std::uint32_t version_ = 0;
};

using MaterialPtr = std::shared_ptr<Material>;

// Adds a shader for pictures (there is one named "Additive", for light),  written as the body of a GLSL ES 3.0 fragment
// shader. It finds:
//   in vec2 uv; in vec4 uv1, uv2, uv3; in vec4 tint;   texture coordinates, and the premultiplied colour
//   uniform sampler2D _MainTex;                        the picture
//   out vec4 pixel;                                    premultiplied
// and declares its other uniforms itself: they get the material's values of the same names. Each keyword that is on is
// a #define.
void RegisterShader(std::string name, std::string fragment);

}  // namespace Corvane
