/*
 * Converts PNG files to pictures and back, and hands pixels to textures. Pictures hold four bytes
 * a pixel, top row first, with colours multiplied by alpha, while PNG stores them unmultiplied; so
 * reading multiplies and writing divides. Textures keep the bottom row first, hence the flip on
 * the way in and again on the way out. A file that can't be read gives a marked chequered picture
 * instead of an error, and MakeTexture passes that mark on.
 */
#include <png.h>

#include <algorithm>
#include <array>
#include <utility>

#include "Engine/Drawing/Device.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/LoadedObjects.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

constexpr int largestSide = 8192;

// Reverses the order of the rows.
void Flip(std::vector<std::uint8_t>& rows, std::size_t rowBytes) {
    std::uint8_t *low = rows.data(), *high = low + rows.size();
    // Swaps the outer rows and moves inwards; with an odd number of rows the middle one stays
    // where it is.
    for (; low + rowBytes < high; low += rowBytes) {
        high -= rowBytes;
        std::swap_ranges(low, low + rowBytes, high);
    }
}

}  // namespace

Picture Picture::FromPng(std::string_view bytes, std::string_view name) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    std::string trouble;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        // Checked before memory is reserved, since the sizes come from the file: 8192 by 8192
        // pixels already take 256 MiB.
        trouble = image.message;
    } else if (image.width > largestSide || image.height > largestSide) {
        trouble = "larger than " + std::to_string(largestSide) + " pixels";
    } else {
        // Must be set after the header is read, which fills in the file's own format, and before
        // PNG_IMAGE_SIZE, which depends on it.
        image.format = PNG_FORMAT_RGBA;
        Picture picture{static_cast<int>(image.width), static_cast<int>(image.height), {}};
        picture.pixels.resize(PNG_IMAGE_SIZE(image));
        if (png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) {
            std::uint8_t* const end = picture.pixels.data() + picture.pixels.size();
            // Adding 127 rounds to the nearest value: 200 at alpha 128 becomes 100. Opaque pixels
            // need no change.
            for (std::uint8_t* pixel = picture.pixels.data(); pixel != end; pixel += 4)
                if (const int alpha = pixel[3]; alpha != 255)
                    for (int c = 0; c < 3; c++) pixel[c] = static_cast<std::uint8_t>((pixel[c] * alpha + 127) / 255);
            return picture;
        }
        trouble = image.message;
    }
    // Matters for a picture refused for its size, where reading was begun but never finished.
    png_image_free(&image);
    LOG_WARNING("picture " + std::string(name) + " can't be read: " + trouble);
    return StandIn();
}

Picture Picture::StandIn() {
    constexpr int side = 64, square = 16;
    Picture picture{side, side, {}, true};
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++) {
            const bool odd = (x / square + y / square) % 2;
            for (const int part : odd ? std::array{242, 73, 142, 255} : std::array{10, 31, 44, 255})
                picture.pixels.push_back(static_cast<std::uint8_t>(part));
        }
    return picture;
}

std::string Picture::ToPng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;  // fast rather than small: tests save thousands of screenshots
    std::vector<std::uint8_t> straight = pixels;
    // Alpha 0 is left out, as it can't be divided by. Rounding loses a little: 200 at alpha 128
    // was stored as 100 and comes back as 199. The limit of 255 catches colours brighter than
    // their alpha.
    for (std::size_t i = 0; i < straight.size(); i += 4)
        if (const int alpha = straight[i + 3]; alpha && alpha != 255)
            for (std::size_t c = 0; c < 3; c++)
                straight[i + c] = static_cast<std::uint8_t>(std::min(255, (straight[i + c] * 255 + alpha / 2) / alpha));
    // An upper bound at first; writing replaces it with the true size, to which the file is then
    // cut. Failure gives an empty string.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, straight.data(), 0, nullptr)) return {};
    file.resize(size);
    return file;
}

Texture::Texture(Kind kind, int width, int height, std::string name)
    : name_(std::move(name)), width_(width), height_(height), kind_(kind) {
    LoadedObjects<Texture>::Add(*this);
}

void Texture::Write(int x, int y, int width, int height, std::vector<std::uint8_t> pixels) {
    const std::size_t rowBytes = static_cast<std::size_t>(width) * (kind_ == Kind::Field ? 1 : 4);
    // Refused before anything is queued, so the texture stays as it was. A Field has one byte a
    // pixel, the other kinds four.
    if (x < 0 || y < 0 || x + width > width_ || y + height > height_ ||
        pixels.size() != rowBytes * static_cast<std::size_t>(height))
        throw Error("wrong number of pixels for texture " + name_);
    Flip(pixels, rowBytes);
    waiting_.push_back({x, y, width, height, std::move(pixels)});
    // Painting::TargetVersion adds these numbers up to notice changed textures.
    version_++;
}

std::vector<std::uint8_t> Texture::Read() const {
    // Always four bytes a pixel, and all 0 if no device is open.
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_) * 4);
    if (Device::IsOpen()) Device::Read(*this, {0, 0, width_, height_}, pixels.data());
    Flip(pixels, static_cast<std::size_t>(width_) * 4);
    return pixels;
}

TexturePtr MakeTexture(const Picture& picture, std::string name) {
    auto texture = std::make_shared<Texture>(Texture::Kind::Color, picture.width, picture.height, std::move(name));
    // Write takes its pixels by value, so flipping them leaves the picture itself unchanged.
    texture->Write(0, 0, picture.width, picture.height, picture.pixels);
    texture->isStandIn = picture.isStandIn;
    return texture;
}

}  // namespace Corvane
