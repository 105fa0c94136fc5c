/*
 * Shrinks a picture on the graphics device and reads it back, checking the first and last byte
 * with some room for blending between the halves.
 */
#include "Tovrenn.Content/GPUTextureScaler.h"

#include <gtest/gtest.h>

#include "Engine/Drawing/Window.h"

namespace Korrund {
namespace {

TEST(GPUTextureScaler, MakesAPictureSmaller) {
    if (!Window::IsOpen()) Window::Open({.width = 20, .height = 20, .headless = true});
    Picture picture{8, 8, std::vector<std::uint8_t>(8 * 8 * 4, 255)};
    // Four rows of eight pixels with four bytes each: 128 of 256 bytes.
    std::fill_n(picture.pixels.begin(), 4 * 8 * 4, std::uint8_t{0});  // the upper half is transparent
    TexturePtr texture = MakeTexture(picture);
    GPUTextureScaler::Scale(texture, 2, 4);
    ASSERT_EQ(texture->Size(), (Vec2{2, 4}));
    const std::vector<std::uint8_t> pixels = texture->Read();
    EXPECT_LT(pixels.front(), 10);
    EXPECT_GT(pixels.back(), 245);
}

}  // namespace
}  // namespace Korrund
