/*
 * Keeps one pool of objects for each path of content and loads its template at the first request.
 * An entry of requests is first loading, while callers wait in its list, and then ready, once pool
 * is set. Take and Preload begin the loading, MakePool turns the template into a pool and serves
 * those who wait, and ClearPool ends an entry in either state. Callbacks may call back into these
 * functions, so entries are taken out or looked up again around such calls. The state is shared
 * and has no locks.
 */
#include "Tovrenn.Content/ContentPools.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "base/DebugLogger.h"
#include "base/Owned.h"

namespace Korrund {
namespace {

constexpr int MaxLoading = 5;
// Operations that hold one of the MaxLoading places. With 5 of them loading, a sixth does nothing
// in Update() until a place is free.
int currentLoading = 0;
Ref<Scene> matchScene;

// Loads a template when its turn has come.
class LoadAssetWithQueue : public LoadingOperationOf<std::shared_ptr<ObjectTemplate>> {
public:
    explicit LoadAssetWithQueue(std::string path) : path_(std::move(path)) {}

protected:
    void Update() override {
        if (!loading_) {
            if (currentLoading >= MaxLoading) return;
            loading_ = ContentLoader().LoadAssetAsync(path_, "", 1);
            AddDependantOperation(loading_);
            // Counted after LoadAssetAsync has returned, so an exception there takes no place.
            currentLoading++;
            isCounted_ = true;
        }
        if (UpdateDependantOperations()) return;
        // Content of another kind becomes null here, which MakePool treats as missing.
        SetResult(std::dynamic_pointer_cast<ObjectTemplate>(loading_->Result()));
        Leave();
        SetDone();
    }
    void OnDisposing() override {
        // An operation that is dropped while loading must give its place back, or the queue would
        // get shorter for good.
        Leave();
        LoadingOperationOf::OnDisposing();
    }

private:
    // Can be called repeatedly: the first call after loading began subtracts 1 and clears the
    // flag, later ones subtract 0, as does an operation that never had a place.
    void Leave() { currentLoading -= std::exchange(isCounted_, false); }

    const std::string path_;
    std::shared_ptr<AssetOperation> loading_;
    bool isCounted_ = false;
};

// A caller whose template is still loading. He holds the same token, which is read only when the
// template has arrived.
struct Waiting {
    ContentInstancier::PooledCallback callback;
    ContentInstancier::Token token;
};

struct PoolRequest {
    bool isOfMatch = false;
    Owned<LoadAssetWithQueue> initialOperation;
    std::vector<Waiting> callbacks;
    SimplePool<SimplePoolableObject>* pool = nullptr;  // set when the template has loaded
    Subscription cleared;                              // listens for the end of the pool
};

std::map<std::string, PoolRequest, std::less<>> requests;

// Waiting callers get null; the next request loads the template again.
void ClearPool(const std::string& path) {
    // The entry leaves the map before anything else happens, because ending the operation or
    // calling a callback may lead back here or begin a new request for this path. The extracted
    // node also keeps the key alive, to which path may refer.
    auto ended = requests.extract(path);
    if (!ended) return;
    ended.mapped().initialOperation = nullptr;
    for (const Waiting& one : ended.mapped().callbacks) Corvane::Guarded(one.callback, nullptr);
}

// A pool is destroyed with its scene, at the end of the frame in which that was unloaded. A match's pool is also
// useless once its scene isn't the match's any more.
bool IsClosing(const PoolRequest& request) {
    const SceneObject* prototype = request.pool ? request.pool->GetPoolObject() : nullptr;
    // Without a pool the template is still loading, and the request is good. A pool without its
    // prototype can't be used any more.
    if (!prototype) return request.pool;
    const Scene& scene = prototype->OwnScene();
    return scene.IsUnloading() || (request.isOfMatch && (matchScene ? matchScene.Get() != &scene : scene.isApart));
}

void Serve(const std::string& path) {
    // The list is taken out first, so that callbacks can add new callers without disturbing the
    // loop.
    for (const Waiting& one : std::exchange(requests[path].callbacks, {})) {
        // looked up again: a callback may have ended the request and begun another one
        const auto request = requests.find(path);
        // No object is popped for a caller who has cancelled, as nobody would put it back.
        const bool isThere = request != requests.end() && request->second.pool;
        Corvane::Guarded(one.callback,
                         isThere && !one.token->IsCancellationRequested() ? request->second.pool->Pop() : nullptr);
    }
}

void MakePool(const std::string& path, const std::shared_ptr<ObjectTemplate>& found, int count, bool checkTokens) {
    const auto request = requests.find(path);
    if (request == requests.end()) return;
    const auto isWanted = [](const Waiting& one) { return !one.token->IsCancellationRequested(); };
    // A preload has no waiting callers, and none_of is true for an empty list: without checkTokens
    // its pool would be given up at once. For Take, it spares building a pool when all callers
    // have cancelled.
    if (!found || (checkTokens && std::ranges::none_of(request->second.callbacks, isWanted))) return ClearPool(path);
    request->second.isOfMatch = path.starts_with(ContentFolders::ofMatch);
    SceneObject& prototype =
        found->MakePrototype(request->second.isOfMatch ? ContentPools::MatchScene() : Scenes::Current());
    try {
        auto& pool = SimplePoolManager::CreatePoolWithObject(prototype, count, false);
        request->second.pool = &pool;
        request->second.cleared = pool.onClear.Connect([path] { ClearPool(path); });
    } catch (const std::exception& exception) {  // content that can't be built counts as missing
        LOG_WARNING(path + ": " + exception.what());
        // Without a pool, nobody else would remove the prototype from the scene.
        prototype.Destroy();
        return ClearPool(path);
    }
    Serve(path);
}

std::shared_ptr<LoadAssetWithQueue> CreatePoolRequest(const std::string& path, int count, bool checkTokens) {
    const auto operation = std::make_shared<LoadAssetWithQueue>(path);
    // The entry exists before the loading runs, so further requests for the path join it instead
    // of loading the template again. Both callers make sure that there is no older entry.
    requests[path].initialOperation = operation;
    operation->Then([path, count, checkTokens](
                        const std::shared_ptr<ObjectTemplate>& found) { MakePool(path, found, count, checkTokens); },
                    [path](const Error& error) {
                        if (!dynamic_cast<const Cancelled*>(&error)) LOG_WARNING(path + ": " + error.what());
                        ClearPool(path);
                    });
    return operation;
}

}  // namespace

ContentInstancier::Token ContentPools::Take(std::string path, ContentInstancier::PooledCallback callback) {
    const auto known = requests.find(path);
    // An object popped from a closing pool would vanish with its scene. The entry is looked up
    // again below, since clearing calls callbacks that may have begun a new request.
    if (known != requests.end() && IsClosing(known->second)) ClearPool(path);
    if (const auto request = requests.find(path); request != requests.end()) {
        if (!callback) return nullptr;
        if (request->second.pool) {
            callback(request->second.pool->Pop());
            return nullptr;
        }
        return request->second.callbacks.emplace_back(std::move(callback), std::make_shared<CancellationToken>()).token;
    }
    const auto operation = CreatePoolRequest(path, 1, true);
    const auto token = std::make_shared<CancellationToken>();
    // The callback must be in the list before Run(), as the loading may finish within it and
    // serves only those who are listed.
    if (callback) requests[path].callbacks.push_back({std::move(callback), token});
    operation->Run();
    return operation->Done() ? nullptr : token;
}

ContentInstancier::Loading ContentPools::Preload(std::string path, int count) {
    const auto known = requests.find(path);
    // An existing pool isn't enlarged: if Take() began it with 1 object, a preload of 5 changes
    // nothing.
    if (known != requests.end() && !IsClosing(known->second)) return nullptr;
    ClearPool(path);
    // From here on, Take() for this path waits for the returned operation, so it has to be run.
    return CreatePoolRequest(path, count, false);
}

SimplePoolableObject* ContentPools::TakeLoaded(std::string_view folder, std::string_view id) {
    static std::string path;  // static to reuse its memory
    // Must give the same key as Path() in ContentInstancier.cpp, or the pool isn't found. Nothing
    // is loaded here: a pool that isn't ready gives null.
    path = folder;
    for (const char letter : id) path += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    const auto request = requests.find(path);
    const bool isThere = request != requests.end() && request->second.pool && !IsClosing(request->second);
    return isThere ? request->second.pool->Pop() : nullptr;
}

// Pools of a match that lie in a scene other than the new one count as closing from now on and are
// replaced at the next request.
void ContentPools::SetMatchScene(Scene* scene) {
    matchScene = scene;
}

Scene& ContentPools::MatchScene() {
    return matchScene ? *matchScene : Scenes::Current();
}

// Includes requests that wait for their turn and preloads that weren't run yet. Failed ones leave
// the map and don't count.
bool ContentPools::IsLoading() {
    return std::ranges::any_of(requests, [](const auto& request) { return !request.second.pool; });
}

// Takes the first entry until none is left, because callbacks called by ClearPool may change the
// map, which an iteration wouldn't survive.
void ContentPools::Reset() {
    while (!requests.empty()) ClearPool(requests.begin()->first);
}

}  // namespace Korrund
