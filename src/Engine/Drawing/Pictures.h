#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "Engine/Drawing/Sprite.h"

namespace Corvane {

// The pictures that the build draws from content/pictures, by name: "card/frog", "icon/gem", "sign/padlock". Many share
// a texture. `mirevale-content --sheet FILE` shows them all.
class Pictures {
public:
    // Finds a picture by name, in any letter case. A missing name gives a warning and the stand-in. Files are decoded
    // on other threads; the first drawing of a texture waits for that, some hundredths of a second. A texture is freed
    // with its last picture.
    static SpritePtr Find(std::string_view name);
    static bool Has(std::string_view name);

    // Decodes the texture with that picture on another thread, so that its first drawing needn't wait.
    static void Prepare(std::string_view name);
    static bool IsReady(std::string_view name);  // true when drawing it needn't wait
    static void DropPrepared();                  // frees prepared textures that nothing uses

    // Sets the folder of the pictures. The default is content/pictures beside the program.
    static void Open(const std::filesystem::path& folder);
    // Takes the text of the index instead. `fetch` gets the file name of a texture, and calls back with a function that
    // reads that file on any thread: at once, or when the file has been downloaded. Pictures that are shown by then
    // appear later.
    using Read = std::function<std::string()>;
    using Fetch = std::function<void(const std::string& file, const std::function<void(Read)>& ready)>;
    static void Open(std::string_view index, Fetch fetch);
};

}  // namespace Corvane
