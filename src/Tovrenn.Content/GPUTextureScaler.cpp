/*
 * Scales by drawing the source into a new render target of the wanted size, which keeps the
 * source's name.
 */
#include "Tovrenn.Content/GPUTextureScaler.h"

#include "Engine/Drawing/Drawing.h"

namespace Korrund {

TexturePtr GPUTextureScaler::Scaled(Texture& source, int width, int height) {
    source.shrinks = true;
    auto target = std::make_shared<Texture>(Texture::Kind::Target, width, height, source.Name());
    Drawing::Copy(source, *target, Material(""));
    return target;
}

}  // namespace Korrund
