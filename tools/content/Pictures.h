#pragma once

#include <filesystem>
#include <functional>
#include <string>

namespace Corvane {

struct PictureSources {
    std::filesystem::path recipes;      // the folder content/pictures
    std::filesystem::path silhouettes;  // the file icons.json of the package game-icons
};

using Tell = std::function<void(const std::string& line)>;

// Draws all pictures into `out`, with an index (Engine/Drawing/PictureIndex.h). Pages without changes are kept. Each
// failed picture returns a message and is replaced by a stand-in; its page is drawn again next time.
void MakePictures(const PictureSources& sources, const std::filesystem::path& out, const Tell& tell);

// Creates one large PNG with all pictures of `folder`, each with its name in the code.
void MakeSheet(const std::filesystem::path& folder, const std::filesystem::path& file);

}  // namespace Corvane
