/*
 * Carries out the loading of files and scenes as operations that advance through Update and end by
 * setting a result, the progress and the done state. A single asset is read on a worker thread and
 * polled, while a whole folder is read within one Update. A scene is loaded in the first Update,
 * or in the second one if it's asynchronous.
 */
#include "Corvane.Runtime/foundation/ResourceOperations.h"

#include <algorithm>

#include "Engine/Loom.h"
#include "base/Files.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

// Null when no file has that name.
std::shared_ptr<Asset> ReadResource(const fs::path& path) {
    // With the error code a missing folder gives an empty loop, and so null, instead of an
    // exception.
    std::error_code missing;
    fs::path common;
    for (const fs::directory_entry& entry : fs::directory_iterator(path.parent_path(), missing)) {
        if (!entry.is_regular_file()) continue;
        if (entry.path().stem() == path.filename()) return Asset::Read(entry.path());
        // Only remembered here, because a file with the asset's own name takes precedence and may
        // come later in the folder.
        if (entry.path().stem() == "_") common = entry.path();
    }
    if (common.empty()) return nullptr;
    return Asset::ReadCommon(common, path.filename(), ReadFile(common).value_or(""));
}

}  // namespace

void ResourceLoadingOperation::Update() {
    // The path is copied into the task, so the worker doesn't touch this operation's members.
    if (!reading_) reading_ = Loom::Run([path = assetPath_] { return ReadResource(path); });
    if (!reading_->IsCompleted()) return;
    SetResult(reading_->Result());
    // A missing asset still finishes the operation, with an error and a null result.
    if (!Result()) SetError("Result is null");
    SetProgress(1);
    SetDone();
}

std::string ResourceLoadingOperation::ToString() const {
    return "ResourceLoadingOperation assetPath:" + assetPath_.string() + "\n" + LoadingOperationOf::ToString();
}

void ResourcesLoadAllOperation::Update() {
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(assetPath_))
        if (entry.is_regular_file()) files.push_back(entry.path());
    // Directory iteration has no guaranteed order; sorting makes the result repeatable.
    std::sort(files.begin(), files.end());
    std::vector<std::shared_ptr<Asset>> assets;
    for (const fs::path& file : files) assets.push_back(Asset::Read(file));
    SetResult(std::move(assets));
    SetProgress(1);
    SetDone();
}

std::string ResourcesLoadAllOperation::ToString() const {
    return "ResourcesLoadAllOperation assetPath:" + assetPath_.string() + "\n" + LoadingOperationOf::ToString();
}

void ResourcesLoadSceneOperation::Update() {
    // Waits one frame, in which the loading screen can still be drawn: objects can only be built on the main thread.
    if (async_ && !std::exchange(begun_, true)) return;
    SetResult(&Scenes::Load(sceneName_, additive_ ? LoadMode::Add : LoadMode::Replace));
    SetProgress(1);
    SetDone();
}

// A scene that replaced the others stays open. The result is null if the operation is disposed
// before the scene was loaded, for instance during the waiting frame.
void ResourcesLoadSceneOperation::OnDisposing() {
    if (additive_ && Result()) Scenes::Unload(*Result());
    LoadingOperationOf::OnDisposing();
}

std::string ResourcesLoadSceneOperation::ToString() const {
    const auto word = [](bool flag) { return flag ? "True" : "False"; };
    return "ResourcesLoadSceneOperation sceneName:" + sceneName_ + " additive:" + word(additive_) +
           " async:" + word(async_) + "\n" + LoadingOperationOf::ToString();
}

}  // namespace Corvane
