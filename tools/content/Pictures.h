#pragma once

#include <filesystem>
#include <functional>
#include <string>

namespace Corvane {

struct PictureSources {
    std::filesystem::path recipes;      // content/pictures
    std::filesystem::path silhouettes;  // icons.json of the package game-icons
};

using Tell = std::function<void(const std::string& line)>;

// Draws all pictures into `out`, with an index (Engine/Drawing/PictureIndex.h). A page of which nothing changed since
// the last time stays as it is. Each picture that fails gives a line and a stand-in, and its page is drawn again next
// time.
void MakePictures(const PictureSources& sources, const std::filesystem::path& out, const Tell& tell);

// One large PNG of all pictures in `folder`, each with the name that code asks for.
void MakeSheet(const std::filesystem::path& folder, const std::filesystem::path& file);

}  // namespace Corvane
