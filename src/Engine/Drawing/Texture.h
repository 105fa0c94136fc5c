#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// Pixels that the device draws from. Texture coordinates go from 0 to 1, from the lower left corner. May be made and
// filled without a window: the pixels wait for the first drawing that needs them.
class Texture {
public:
    enum class Kind : std::uint8_t {
        Color,  // four bytes a pixel: red, green, blue, alpha, premultiplied
        Field,  // one byte a pixel: a distance field, or plain coverage
        Target  // like Color, and can be drawn into
    };

    Texture(Kind kind, int width, int height, std::string name = {});  // transparent at first
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    Vec2 Size() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    Kind GetKind() const { return kind_; }
    const std::string& Name() const { return name_; }
    // Changes when the texture was drawn into or written.
    std::uint32_t Version() const { return version_; }

    // Replaces a part; x, y is its lower left corner. Pixels come row by row from the top.
    void Write(int x, int y, int width, int height, std::vector<std::uint8_t> pixels);
    // The present pixels, row by row from the top. Needs a window, and is slow: it waits for the device.
    std::vector<std::uint8_t> Read() const;

    // Coordinates beyond the edge start over instead of repeating the last pixel. Set it before the first drawing.
    bool repeats = false;
    // Its pixels arrive while it is shown. Set this before it is shown.
    bool isAwaited = false;
    // Keeps smaller copies of itself, for pictures that are drawn at less than half their size. Set it before the first
    // drawing.
    bool shrinks = false;
    bool isStandIn = false;  // for a picture that is missing or damaged

private:
    friend class Device;
    struct Part {
        int x, y, width, height;
        std::vector<std::uint8_t> pixels;  // from the lowest row up, as the device wants them
    };

    std::string name_;
    int width_, height_;
    Kind kind_;
    mutable std::vector<Part> waiting_;
    mutable std::uint32_t version_ = 0;
    mutable unsigned handle_ = 0, framebuffer_ = 0, window_ = 0;
};

using TexturePtr = std::shared_ptr<Texture>;

// A decoded picture. Decoding may run on any thread.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // as Texture::Kind::Color, row by row from the top
    bool isStandIn = false;

    // Decodes a PNG. A damaged one gives a warning that names it, and a conspicuous stand-in.
    static Picture FromPng(std::string_view bytes, std::string_view name);
    static Picture StandIn();
    std::string ToPng() const;  // encodes it; the result is opaque where the picture is
};

TexturePtr MakeTexture(const Picture& picture, std::string name = {});

}  // namespace Corvane
