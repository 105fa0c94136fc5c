#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Texture.h"
#include "Engine/Matrix.h"

namespace Corvane {

using Vec4 = std::array<float, 4>;

// A shader by name, with named values and keywords, for drawables that the default shader can't draw. Share one among
// all that look alike; a copy is a look of its own.
class Material {
public:
    explicit Material(std::string shader) : shader_(std::move(shader)) {}

    // The shared material of that shader without any values. It is freed with its last user.
    static std::shared_ptr<Material> Shared(std::string_view shader);
    // Default values for all shaders. Setting one doesn't redraw anything.
    static Material& Globals();

    const std::string& Shader() const { return shader_; }
    // true when the shader reads textures through Picture() only, so that several can share a draw call
    bool TakesPages() const;
    void Set(std::string_view name, Vec4 value);
    void Set(std::string_view name, float value) { Set(name, Vec4{value, 0, 0, 0}); }
    void Set(std::string_view name, Color value) { Set(name, Vec4{value.r, value.g, value.b, value.a}); }
    void Set(std::string_view name, TexturePtr texture);
    void Set(std::string_view name, const Matrix& value);
    bool Has(std::string_view name) const { return Known(name); }
    Vec4 Get(std::string_view name) const;  // zeros when it was never set
    TexturePtr GetTexture(std::string_view name) const;
    Matrix GetMatrix(std::string_view name) const;  // the identity when it was never set
    void SetKeyword(std::string_view keyword, bool on);
    bool HasKeyword(std::string_view keyword) const;
    const std::vector<std::string>& Keywords() const { return keywords_; }  // sorted

    // World renderers whose material has this keyword are drawn only within the value "_ClipRect" (left, bottom, right,
    // top, in world units).
    static constexpr std::string_view ClipKeyword = "CLIP_RECT";

    bool operator==(const Material& other) const;
    // Increases with every change.
    std::uint32_t Version() const { return version_; }

private:
    struct Value {
        std::string name;
        Vec4 value{};
        TexturePtr texture{};
        Matrix matrix{};
        bool operator==(const Value&) const = default;
    };
    const Value* Known(std::string_view name) const;
    template <class T>
    void Change(std::string_view name, T Value::*member, T value);

    std::string shader_;
    std::vector<Value> values_;
    std::vector<std::string> keywords_;  // sorted
    std::uint32_t version_ = 0;
    mutable std::optional<bool> takesPages_;
};

using MaterialPtr = std::shared_ptr<Material>;

// Adds a shader for pictures (there is one named "Additive", for light), written as the body of a GLSL ES 3.0 fragment
// shader. It finds:
//   in vec2 uv; in vec4 uv1, uv2, uv3; in vec4 tint;   texture coordinates, and the premultiplied colour
//   uniform sampler2D _MainTex;                        the picture
//   out vec4 pixel;                                    premultiplied
// and declares its other uniforms itself: they get the material's values of the same names. Each keyword that is on is
// a #define.
void RegisterShader(std::string name, std::string fragment);

// The same for renderers, whose fragment shader also finds:
//   in vec4 color;            the vertex's colour times the renderer's, as they are: not premultiplied, not clamped
//   in vec3 world;            its position in the world
//   in vec2 screen;           its position in the camera's picture, 0 to 1
//   vec4 Picture(vec2 uv);    reads the picture. Use it instead of _MainTex, and pictures on up to four textures are
//                             drawn together
// uv1 to uv3 are the renderer's values.
struct WorldShader {
    std::string fragment;
    // Optional: `void Move(inout vec3 world, inout vec4 color)`, called for each vertex, with its own uniforms. It
    // finds uv and uv1 to uv3.
    std::string vertex{};
};
void RegisterWorldShader(std::string name, WorldShader shader);

}  // namespace Corvane
