/*
 * Gets avatar pictures from memory, then from the device's folder, then from the network.
 * GetAvatarSprite() answers at once if the sprite is known, and otherwise queues the callback and
 * starts one Fetch() for each address. Fetch() reads the stored file or awaits Download(), then
 * keeps the sprite and answers the whole queue. Reading, decoding and writing files run as Loom
 * tasks, while the shared maps are used outside them.
 */
#include "Tovrenn.Runtime/ui/NftAvatarAssetLoader.h"

#include <map>
#include <utility>
#include <vector>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Bundles/Sha256.h"
#include "Engine/Loom.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/WebRequest.h"
#include "Tovrenn.Content/GPUTextureScaler.h"
#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/core/WebAnswers.h"
#include "base/DebugLogger.h"
#include "base/Files.h"

namespace Korrund {
namespace {

using Corvane::Picture;
using Asked = std::function<void(const SpritePtr&)>;

constexpr int side = 400;           // size of stored pictures in pixels
constexpr unsigned longest = 4096;  // maximum size of a picture in pixels: its address may come from another player
// 4 * 2^20 = 4,194,304 bytes. Download() gives up as soon as more has arrived.
constexpr std::size_t mostBytes = std::size_t{4} << 20;

// Loaded pictures, indexed by address.
struct AvatarPictures {
    std::map<std::string, SpritePtr> sprites;
    // Callbacks by address. A list that isn't empty means that a Fetch() for the address is under
    // way.
    std::map<std::string, std::vector<Asked>> waiting;
    bool isDownloading = false;  // only one download runs at a time
};

// The hash turns any address into a name of fixed length without path separators.
std::filesystem::path FileOf(const std::string& address) {
    return std::filesystem::path("nft_avatars") / (Sha256(address) + ".png");
}

// Returns the stand-in picture for data that isn't a PNG or is too large.
Picture Decode(const std::string& png) {
    // A PNG has its width at byte 16 and its height at byte 20, each as four bytes with the
    // highest first: 0, 0, 1, 144 gives 1 * 256 + 144 = 400. Reading them here rejects a huge
    // picture before it is unpacked.
    constexpr std::size_t sizeAt = 16;
    const auto number = [&](std::size_t at) {
        unsigned value = 0;
        for (std::size_t i = at; i < at + 4; i++) value = value << 8 | static_cast<unsigned char>(png[i]);
        return value;
    };
    // The length is tested first, because number() reads without a bounds check. Both numbers need
    // 16 + 8 = 24 bytes.
    const bool isSmall = png.size() >= sizeAt + 8 && number(sizeAt) <= longest && number(sizeAt + 4) <= longest;
    return isSmall ? Picture::FromPng(png, "of an avatar") : Picture::StandIn();
}

Picture Kept(const std::string& address) {
    const std::optional<std::string> png = ReadFile(FileOf(address));
    return png ? Decode(*png) : Picture::StandIn();
}

void Keep(const std::string& address, const Picture& picture) {
    std::error_code ignored;
    // An error is ignored here, since without the folder the write below fails as well.
    std::filesystem::create_directories(FileOf(address).parent_path(), ignored);
    Corvane::Guarded([&] { WriteFile(FileOf(address), picture.ToPng()); });
}

Picture Scaled(const Picture& picture) {
    const TexturePtr texture = MakeTexture(picture);
    return {side, side, GPUTextureScaler::Scaled(*texture, side, side)->Read()};
}

Routine Download(std::string url, std::shared_ptr<Picture> into) {
    while (KeptForTheRun<AvatarPictures>().isDownloading) co_await NextFrame();
    // No co_await stands between the end of the loop and this line, so two waiting routines can't
    // both go on.
    KeptForTheRun<AvatarPictures>().isDownloading = true;
    WebRequest request(url);
    request.timeout = 60;
    request.Send();
    while (!request.IsDone() && request.DownloadedBytes() <= mostBytes) co_await NextFrame();
    // Cleared before decoding, so the next download needn't wait for that.
    KeptForTheRun<AvatarPictures>().isDownloading = false;
    // The loop also ends when too much has arrived, possibly with the request unfinished.
    if (!request.IsDone() || !request.ErrorText().empty() || request.DownloadedBytes() > mostBytes) co_return;
    const Task<Picture> decoded = Loom::Run([png = request.Text()] { return Decode(png); });
    co_await Ended(decoded);
    if (!decoded.Result().isStandIn) *into = Scaled(decoded.Result());
}

Routine Fetch(std::string address, std::string url) {
    SpritePtr sprite;
    try {
        const Task<Picture> kept = Loom::Run([address] { return Kept(address); });
        co_await Ended(kept);
        const auto picture = std::make_shared<Picture>(kept.Result());
        if (picture->isStandIn) {
            co_await Download(url, picture);
            // Not awaited: the callbacks needn't wait for the disk. The task shares ownership of
            // the picture, which therefore outlives this routine.
            if (!picture->isStandIn) Loom::RunAsync([address, picture] { Keep(address, *picture); });
        }
        if (!picture->isStandIn) sprite = MakeSprite(*picture, address);
    } catch (const std::exception& error) {
        // After an exception the routine still reaches the queue below. Otherwise the callbacks
        // would wait forever, and later requests for this address would only join them.
        DebugLogger::LogException(error);
    }
    AvatarPictures& pictures = KeptForTheRun<AvatarPictures>();
    if (sprite) pictures.sprites[address] = sprite;
    // The queue is emptied before the calls, so a callback that asks again after a failure starts
    // a new Fetch().
    for (const Asked& asked : std::exchange(pictures.waiting[address], {})) Corvane::Guarded(asked, sprite);
}

class AvatarOperation : public LoadingOperationOf<SpritePtr> {
public:
    explicit AvatarOperation(std::string id) : id_(std::move(id)) {}

protected:
    void Update() override {
        // Asks on the first update only; the callback ends the operation.
        if (std::exchange(hasAsked_, true)) return;
        const std::weak_ptr<LoadingOperation> weak = weak_from_this();
        NftAvatarAssetLoader::GetAvatarSprite(id_, [weak, this](const SpritePtr& sprite) {
            // The widget may have dropped this operation by now, so `this` may be used only after
            // the check. weak_from_this() needs a shared owner, which Load() provides.
            if (weak.expired()) return;
            SetResult(sprite);
            SetDone();
        });
    }

private:
    const std::string id_;
    bool hasAsked_ = false;
};

}  // namespace

void NftAvatarAssetLoader::GetAvatarSprite(const std::string& id, std::function<void(const SpritePtr&)> callback) {
    const std::string address = AvatarStringUtil::GetUrlFromAvatar(id);
    const std::string url = AvatarPictureUrl(address);
    if (url.empty()) {
        LOG_WARNING("wallet avatar without an allowed picture address: " + id);
        return callback(nullptr);
    }
    AvatarPictures& pictures = KeptForTheRun<AvatarPictures>();
    if (const auto known = pictures.sprites.find(address); known != pictures.sprites.end())
        return callback(known->second);
    std::vector<Asked>& waiting = pictures.waiting[address];
    waiting.push_back(std::move(callback));
    // Only the first in the queue starts the work: three widgets with the same avatar cause one
    // Fetch().
    if (waiting.size() == 1) CoroutineHolder::ExecuteOperation(Fetch(address, url));
}

std::shared_ptr<PictureLoader::Operation> NftAvatarAssetLoader::Load(const std::string& asset) {
    return std::make_shared<AvatarOperation>(asset);
}

ELEMENT(NftAvatarAssetLoader).Value("loading", &NftAvatarAssetLoader::loading);

}  // namespace Korrund
