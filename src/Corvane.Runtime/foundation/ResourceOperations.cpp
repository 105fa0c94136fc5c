#include "Corvane.Runtime/foundation/ResourceOperations.h"

#include <algorithm>

#include "Engine/Loom.h"
#include "base/Files.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

// The file "_" stands for every asset of its folder that has none of its own: {name} in it is the asset's.
std::shared_ptr<Asset> ReadCommonResource(const fs::path& file, const std::string& name) {
    constexpr std::string_view blank = "{name}";
    std::string contents = ReadFile(file).value_or("");
    for (std::size_t at = 0; (at = contents.find(blank, at)) != std::string::npos; at += name.size())
        contents.replace(at, blank.size(), name);
    return Asset::Read(file.parent_path() / (name + file.extension().string()), std::move(contents));
}

// Null when no file has that name.
std::shared_ptr<Asset> ReadResource(const fs::path& path) {
    std::error_code missing;
    fs::path common;
    for (const fs::directory_entry& entry : fs::directory_iterator(path.parent_path(), missing)) {
        if (!entry.is_regular_file()) continue;
        if (entry.path().stem() == path.filename()) return Asset::Read(entry.path());
        if (entry.path().stem() == "_") common = entry.path();
    }
    return common.empty() ? nullptr : ReadCommonResource(common, path.filename());
}

}  // namespace

void ResourceLoadingOperation::Update() {
    if (!reading_) {
        const TaskSource<std::shared_ptr<Asset>> source;
        reading_ = source.GetTask();
        Loom::RunAsync([source, path = assetPath_] {
            try {
                source.SetResult(ReadResource(path));
            } catch (const std::exception&) {
                source.SetException(std::current_exception());
            }
        });
    }
    if (!reading_->IsCompleted()) return;
    SetResult(reading_->Result());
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
    // Objects are made on the main thread: all that a frame in between can do is show what was drawn before.
    if (async_ && !std::exchange(begun_, true)) return;
    SetResult(&Scenes::Load(sceneName_, additive_ ? LoadMode::Add : LoadMode::Replace));
    SetProgress(1);
    SetDone();
}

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
