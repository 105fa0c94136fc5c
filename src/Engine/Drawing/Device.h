#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <span>

#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Painting.h"
#include "Engine/Drawing/PixelRect.h"

namespace Corvane {

struct Uniform;

// The graphics device. Only the folder Drawing uses it; other code paints with a Painter.
class Device {
public:
    static void Open();  // with the window's context current
    static void Close();
    static bool IsOpen();

    // A vertex of a renderer as the device gets it: in world coordinates and with the renderer's own values.
    struct WorldVertex : Corvane::WorldVertex {
        std::array<Vec4, 3> values;
        float page;
    };
    static std::size_t VertexSize(VertexKind kind) {
        return kind == VertexKind::World ? sizeof(WorldVertex) : Corvane::VertexSize(kind);
    }

    static constexpr int MostPages = 4;
    struct Call {
        VertexKind kind{};
        std::array<const Texture*, MostPages> textures{};  // null: plain colour
        int pages = 1;                                     // how many of `textures` are used
        const Material* material = nullptr;                // null: the default shader
        const Matrix* toPixels = nullptr;                  // for vertices in the world
        PixelRect clip{};                                  // in the coordinates of Draw()'s `space`
        std::size_t start = 0;                             // byte offset of its first vertex
        int quads = 0;
    };
    // Reserves that many bytes for the vertices of the next calls; Upload() then fills them piece by piece.
    static void MakeRoom(std::size_t size);
    static void Upload(std::size_t start, std::span<const std::byte> vertices);
    // The calls lie in a space of that size, stretched over the target. While the device is closed, they are only
    // counted.
    static void Draw(const Texture& target, Vec2 space, std::span<const Call> calls);
    static void Clear(const Texture& target, const PixelRect& area, Color color);
    // Draws the whole source over the whole target, through the material's shader if there is one.
    static void Copy(const Texture& source, const Texture& target, const Material* material = nullptr);
    static void Read(const Texture& texture, const PixelRect& area, std::uint8_t* pixels);  // from the lowest row up
    // Has the calls so far carried out. Needed only where no frame is shown, because the driver keeps everything until
    // then.
    static void Flush();

    static const TexturePtr& ScreenPicture();
    // Sets the picture at both sides of the screen, for windows that are wider than it.
    static void SetSides(TexturePtr picture);
    static void CopyToWindow(int width);
    static TexturePtr WindowPicture(int width);

    // What has been done so far, for tests and the developer's window.
    struct Counts {
        long calls = 0, quads = 0;
    };
    static Counts Total();

private:
    friend class Texture;
    static void Apply(std::span<const Uniform> uniforms, const Material& material);
    static void Compose(unsigned framebuffer, int width);
    static unsigned Handle(const Texture& texture);
    static unsigned Framebuffer(const Texture& texture);
    static void Release(const Texture& texture);
};

}  // namespace Corvane
