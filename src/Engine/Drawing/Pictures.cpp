/*
 * Turns the names of pictures into sprites that share page textures, and decodes the pages in the
 * background. A lookup finds the entry, Request fetches its page, the arrival of the file starts
 * the decoding, and FinishPicture moves the pixels into the texture. When the file arrives after
 * the texture was handed out, Fill writes the pixels later on the main thread. All of it works on
 * `drawn`, which Open fills; the first lookup opens the default folder if nothing has been opened.
 */
#include "Engine/Drawing/Pictures.h"

#include <algorithm>
#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Drawing/Device.h"
#include "Engine/Drawing/FinishPicture.h"
#include "Engine/Drawing/PictureIndex.h"
#include "Engine/Loom.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Corvane {
namespace {

// A page is idle when its file isn't on the way, `decoding` is invalid and the texture has
// expired. Only an idle page is requested.
struct LoadedPage {
    std::future<Picture> decoding;  // valid from the arrival of the file until the texture is drawn
    // Weak, so that the sprites alone keep the texture alive; once it has expired, the page can be
    // requested again.
    std::weak_ptr<Texture> texture;
    bool isFetched = true;  // false while the file is being downloaded
    bool isFound = false;   // a sprite of it was handed out since it was prepared

    // A deferred decoding reports `deferred`, not `timeout`, so it counts as decoded although it
    // runs only when its result is taken.
    bool IsDecoded() const {
        return decoding.valid() && decoding.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
    }
};

struct {
    bool isOpen = false;
    Pictures::Fetch fetch;
    PictureIndex index;
    // Parallel to index.pages. Shared, because the callbacks of a fetch hold their page even after
    // Open has cleared this list.
    std::vector<std::shared_ptr<LoadedPage>> pages;
} drawn;

Picture DecodePage(const Pictures::Read& read, const std::string& file) {
    try {
        return Picture::FromPng(read(), file);
    } catch (const std::exception& error) {
        DebugLogger::LogException(Error("no picture " + file + ": " + error.what()));
        return Picture::StandIn();
    }
}

// A binary search, which needs the index sorted by name with names in lower case. The pointer
// leads into drawn.index and holds until the next Open.
const PictureIndex::Entry* FindEntry(std::string_view name) {
    if (!drawn.isOpen) Pictures::Open(ProgramFolder() / "content/pictures");
    const std::vector<PictureIndex::Entry>& all = drawn.index.pictures;
    const std::string lower = LowerCase(name);
    const auto found = std::lower_bound(all.begin(), all.end(), lower, [](auto& a, auto& b) { return a.name < b; });
    return found != all.end() && found->name == lower ? &*found : nullptr;
}

LoadedPage& PageOf(const PictureIndex::Entry& entry) {
    return *drawn.pages[static_cast<std::size_t>(entry.page)];
}

void Write(Texture& texture, Picture picture) {
    const int width = texture.Width(), height = texture.Height();
    // a damaged file: fills the page with the stand-in's squares
    if (picture.width != width || picture.height != height) {
        const Picture tile = Picture::StandIn();
        picture = {width, height, {}, true};
        picture.pixels.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) {
                // Repeats the tile, four values to a pixel. With a tile of 4 by 4, the pixel x =
                // 5, y = 6 starts at ((6 % 4) * 4 + 5 % 4) * 4 = 36.
                const auto from = tile.pixels.begin() + (y % tile.height * tile.width + x % tile.width) * 4;
                picture.pixels.insert(picture.pixels.end(), from, from + 4);
            }
    }
    texture.Write(0, 0, width, height, std::move(picture.pixels));
    texture.isStandIn = picture.isStandIn;
}

// Decodes the pixels of a texture that is already shown.
void Fill(const std::shared_ptr<LoadedPage>& page, const Pictures::Read& read, const std::string& file) {
    const auto write = [page](const Task<Picture>& decoding) {
        // Set before the checks: even if the texture has gone meanwhile, the page must be free for
        // another request.
        page->isFetched = true;
        const TexturePtr texture = page->texture.lock();
        if (!texture || !decoding.IsCompleted() || decoding.IsFaulted()) return;
        Write(*texture, decoding.Result());
    };
    Loom::Run([read, file] { return DecodePage(read, file); }).ContinueOnMainThread(write);
}

void Request(const PictureIndex::Entry& entry) {
    const std::shared_ptr<LoadedPage>& page = drawn.pages[static_cast<std::size_t>(entry.page)];
    // Nothing to do while the file is on the way, while a decoding waits to be used, or while a
    // texture exists.
    if (!page->isFetched || page->decoding.valid() || !page->texture.expired()) return;
    // Must come before the fetch, which may call back at once and set isFetched to true again. Set
    // afterwards, the page would look as if it were being fetched for good.
    page->isFetched = page->isFound = false;
    const std::string& name = drawn.index.pages[static_cast<std::size_t>(entry.page)].file;
    drawn.fetch(name, [page, name](const Pictures::Read& read) {
        // A sprite was handed out during the download, so the pixels go straight into its texture.
        if (!page->texture.expired()) return Fill(page, read, name);
        page->isFetched = true;
        // Without a window it is decoded only if a texture is read.
        const auto launch = Device::IsOpen() ? std::launch::async : std::launch::deferred;
        page->decoding = std::async(launch, DecodePage, read, name);
    });
}

TexturePtr TextureOf(const PictureIndex::Entry& entry) {
    // Comes before the texture is made, because Request does nothing for a page whose texture is
    // alive.
    Request(entry);
    LoadedPage& page = PageOf(entry);
    TexturePtr texture = page.texture.lock();
    if (texture) return texture;
    const PictureIndex::Page& facts = drawn.index.pages[static_cast<std::size_t>(entry.page)];
    // The size comes from the index, so sprites can be made before the file is there.
    texture = std::make_shared<Texture>(Texture::Kind::Color, facts.width, facts.height,
                                        std::filesystem::path(facts.file).stem());
    texture->isAwaited = !page.isFetched;
    texture->shrinks = true;
    page.texture = texture;
    page.isFound = true;
    for (const auto& other : drawn.pages)  // frees pages whose pictures have gone before they were drawn
        if (other->isFound && other->texture.expired() && other->IsDecoded()) other->decoding = {};
    return texture;
}

}  // namespace

void Pictures::Open(const std::filesystem::path& folder) {
    // A missing index counts as an empty one. `ready` is called at once, but the file is read only
    // when the decoding calls the inner function.
    Open(ReadFile(folder / "index.json").value_or("{}"), [folder](const std::string& file, const auto& ready) {
        ready([path = folder / file] {
            std::optional<std::string> bytes = ReadFile(path);
            if (!bytes) throw Error("can't be read");
            return std::move(*bytes);
        });
    });
}

void Pictures::Open(std::string_view index, Fetch fetch) {
    drawn.isOpen = true;
    drawn.fetch = std::move(fetch);
    // Emptied first, so that a damaged index leaves no pictures instead of the former ones.
    drawn.index = {};
    try {
        drawn.index = FromJson<PictureIndex>(index);
    } catch (const Error& error) {
        DebugLogger::LogException(Error(std::string("the index of the pictures is damaged: ") + error.what()));
    }
    const int pages = static_cast<int>(drawn.index.pages.size());
    // Later code uses entry.page as an index without checking it, so entries that point outside
    // the pages are removed here.
    std::erase_if(drawn.index.pictures, [&](auto& entry) { return entry.page < 0 || entry.page >= pages; });
    drawn.pages.clear();
    for (int i = 0; i < pages; i++) drawn.pages.push_back(std::make_shared<LoadedPage>());
}

bool Pictures::Has(std::string_view name) {
    return FindEntry(name);
}

void Pictures::Prepare(std::string_view name) {
    if (const PictureIndex::Entry* entry = FindEntry(name)) Request(*entry);
}

// Unlike the clean-up in TextureOf, this also frees pages that no sprite has asked for. Running
// decodings stay.
void Pictures::DropPrepared() {
    for (const auto& page : drawn.pages)
        if (page->texture.expired() && page->IsDecoded()) page->decoding = {};
}

bool Pictures::IsReady(std::string_view name) {
    const PictureIndex::Entry* entry = FindEntry(name);
    if (!entry) return true;
    const LoadedPage& page = PageOf(*entry);
    // Without a pending decoding, the page is ready only if its pixels have reached a living
    // texture. An idle page isn't ready.
    return page.decoding.valid() ? page.IsDecoded() : page.isFetched && !page.texture.expired();
}

SpritePtr Pictures::Find(std::string_view name) {
    const PictureIndex::Entry* entry = FindEntry(name);
    if (!entry) {
        LOG_WARNING("no picture " + std::string(name));
        return MakeSprite(Picture::StandIn(), std::string(name));
    }
    auto sprite = std::make_shared<Sprite>();
    sprite->name = entry->name;
    sprite->texture = TextureOf(*entry);
    sprite->size = {static_cast<float>(entry->width), static_cast<float>(entry->height)};
    sprite->pivot = {entry->pivotX, entry->pivotY};
    sprite->pixelsPerUnit = entry->pixelsPerUnit;
    const Vec2 page = sprite->texture->Size();
    // The index counts y from the top, uv from the bottom. On a page 200 high, y = 100 and height
    // = 50 give 1 - 150 / 200 = 0.25.
    sprite->uv = {static_cast<float>(entry->x) / page.x, 1 - static_cast<float>(entry->y + entry->height) / page.y,
                  sprite->size.x / page.x, sprite->size.y / page.y};
    return sprite;
}

// Taking the result waits for a running decoding or runs a deferred one. It also makes the future
// invalid, so a second call for the same texture does nothing.
void FinishPicture(const Texture& texture) {
    for (const auto& page : drawn.pages)
        if (const TexturePtr own = page->texture.lock(); own.get() == &texture && page->decoding.valid())
            return Write(*own, page->decoding.get());
}

}  // namespace Corvane
