#include "Tovrenn.Content/GPUTextureScaler.h"

#include "Engine/Drawing/Drawing.h"

namespace Korrund {

Corvane::TexturePtr GPUTextureScaler::Scaled(Corvane::Texture& source, int width, int height) {
    source.shrinks = true;
    auto target = std::make_shared<Corvane::Texture>(Corvane::Texture::Kind::Target, width, height, source.Name());
    Corvane::Drawing::Copy(source, *target, Corvane::Material(""));
    return target;
}

}  // namespace Korrund
