#include "Engine/Drawing/Pictures.h"

#include <algorithm>
#include <cctype>
#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Drawing/PictureIndex.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {
namespace {

struct LoadedPage {
    std::future<Picture> decoding;
    std::weak_ptr<Texture> texture;
};

struct {
    std::filesystem::path folder;
    PictureIndex index;
    std::vector<LoadedPage> pages;
} drawn;

Picture DecodePage(const std::filesystem::path& file) {
    const std::optional<std::string> bytes = ReadFile(file);
    if (bytes) return Picture::FromPng(*bytes, file.string());
    LOG_WARNING("no picture " + file.string());
    return Picture::StandIn();
}

const PictureIndex::Entry* FindEntry(std::string_view name) {
    if (drawn.folder.empty()) Pictures::Open(ProgramFolder() / "content/pictures");
    std::string lower(name);
    std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return std::tolower(c); });
    const std::vector<PictureIndex::Entry>& all = drawn.index.pictures;
    const auto found = std::lower_bound(all.begin(), all.end(), lower, [](auto& a, auto& b) { return a.name < b; });
    return found != all.end() && found->name == lower ? &*found : nullptr;
}

std::filesystem::path PageFile(const PictureIndex::Entry& entry) {
    return drawn.folder / drawn.index.pages[static_cast<std::size_t>(entry.page)].file;
}

TexturePtr PageOf(const PictureIndex::Entry& entry) {
    LoadedPage& page = drawn.pages[static_cast<std::size_t>(entry.page)];
    TexturePtr texture = page.texture.lock();
    if (!texture) {
        const std::filesystem::path file = PageFile(entry);
        texture = MakeTexture(page.decoding.valid() ? page.decoding.get() : DecodePage(file), file.stem());
        texture->shrinks = true;
        page.texture = texture;
    }
    return texture;
}

}  // namespace

void Pictures::Open(const std::filesystem::path& folder) {
    drawn.folder = folder;
    drawn.index = {};
    if (const std::optional<std::string> text = ReadFile(folder / "index.json")) {
        try {
            drawn.index = FromJson<PictureIndex>(*text);
        } catch (const Error& error) {
            LOG_WARNING("pictures in " + folder.string() + " have a damaged index: " + error.what());
        }
    }
    const int pages = static_cast<int>(drawn.index.pages.size());
    std::erase_if(drawn.index.pictures, [&](auto& entry) { return entry.page < 0 || entry.page >= pages; });
    drawn.pages = std::vector<LoadedPage>(drawn.index.pages.size());
}

bool Pictures::Has(std::string_view name) {
    return FindEntry(name);
}

void Pictures::Prepare(std::string_view name) {
    const PictureIndex::Entry* entry = FindEntry(name);
    if (!entry) return;
    LoadedPage& page = drawn.pages[static_cast<std::size_t>(entry->page)];
    if (page.texture.expired() && !page.decoding.valid())
        page.decoding = std::async(std::launch::async, DecodePage, PageFile(*entry));
}

bool Pictures::IsReady(std::string_view name) {
    const PictureIndex::Entry* entry = FindEntry(name);
    if (!entry) return true;
    const LoadedPage& page = drawn.pages[static_cast<std::size_t>(entry->page)];
    const bool decoded =
        page.decoding.valid() && page.decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    return decoded || !page.texture.expired();
}

SpritePtr Pictures::Find(std::string_view name) {
    const PictureIndex::Entry* entry = FindEntry(name);
    if (!entry) {
        LOG_WARNING("no picture " + std::string(name));
        return MakeSprite(Picture::StandIn(), std::string(name));
    }
    auto sprite = std::make_shared<Sprite>();
    sprite->name = entry->name;
    sprite->texture = PageOf(*entry);
    sprite->size = {static_cast<float>(entry->width), static_cast<float>(entry->height)};
    const Vec2 page = sprite->texture->Size();
    sprite->uv = {static_cast<float>(entry->x) / page.x, 1 - static_cast<float>(entry->y + entry->height) / page.y,
                  sprite->size.x / page.x, sprite->size.y / page.y};
    return sprite;
}

}  // namespace Corvane
