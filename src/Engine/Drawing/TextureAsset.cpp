/*
 * Ties the .png ending to a reader that decodes the bytes into a texture named after the file's
 * stem.
 */
#include "Engine/Drawing/TextureAsset.h"

namespace Corvane {
namespace {

std::shared_ptr<Asset> ReadPng(const std::filesystem::path& file, std::string contents) {
    return std::make_shared<TextureAsset>(MakeTexture(Picture::FromPng(contents, file.string()), file.stem().string()));
}

const Asset::Format png(".png", ReadPng);

}  // namespace
}  // namespace Corvane
