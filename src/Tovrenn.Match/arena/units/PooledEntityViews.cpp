/*
 * Hands the match its views from the content pools. The lookups for units, deployments and buffs
 * meet in Find, which calls back at once for loaded content and otherwise returns a request;
 * destroying that request cancels the wait. Separately, Arrange sends the bodies of living
 * entities through SpreadCrowd and tells each view the outcome.
 */
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Match/arena/units/Crowd.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "base/Text.h"

namespace Korrund {
namespace {

class PooledViewRequest : public ViewRequest {
public:
    ~PooledViewRequest() override {
        *isWanted = false;
        if (token) token->Cancel();
    }

    // Shared with the lambda that Find gives to the pool, because the lambda may outlive this
    // request and must still be able to read the flag.
    const std::shared_ptr<bool> isWanted = std::make_shared<bool>(true);
    ContentInstancier::Token token;
};

class PooledViews : public IEntityViews {
public:
    std::unique_ptr<ViewRequest> Unit(const std::string& assetId, Callback<IEntityView> callback) override {
        return Find(ContentFolders::units, assetId, std::move(callback));
    }
    std::unique_ptr<ViewRequest> Deployment(const std::string& assetId, Callback<IDeploymentView> callback) override {
        return Find(ContentFolders::deployments, assetId, std::move(callback));
    }
    std::unique_ptr<ViewRequest> Buff(const std::string& assetId, Callback<IBuffView> callback) override {
        return Find(ContentFolders::buffs, assetId, std::move(callback));
    }

    void Arrange(const std::vector<MatchEntity*>& entities, float deltaTime) override {
        // Rebuilt on each call, but keeps its memory. Entities that are dead, have no view or have
        // a body of width 0 take no part, and their views get no StandAside call.
        bodies_.clear();
        for (MatchEntity* entity : entities)
            if (MatchEntityScene* view = MatchEntityScene::Of(entity);
                view && view->bodyHalf.x > 0 && !entity->IsDead())
                bodies_.push_back(view->Body());
        SpreadCrowd(bodies_, deltaTime);
        for (const CrowdBody& body : bodies_) body.view->StandAside(body);
    }

private:
    std::vector<CrowdBody> bodies_;

    template <class View>
    static View* As(SimplePoolableObject* object) {
        auto* view = dynamic_cast<View*>(object);
        // An object of the wrong type goes back to its pool here, since the callback receives only
        // null and could not return it.
        if (object && !view) object->PutInPool();
        return view;
    }

    template <class View>
    static std::unique_ptr<ViewRequest> Find(std::string_view folder, const std::string& id, Callback<View> callback) {
        if (SimplePoolableObject* object = ContentPools::TakeLoaded(folder, id)) {
            // Runs before Find returns; the null result then means that there is nothing to wait
            // for.
            callback(As<View>(object));
            return nullptr;
        }
        auto request = std::make_unique<PooledViewRequest>();
        request->token = ContentPools::Take(
            std::string(folder) + LowerCase(id),
            [isWanted = request->isWanted, callback = std::move(callback)](SimplePoolableObject* object) {
                if (*isWanted) callback(As<View>(object));  // false when the request was cancelled
            });
        return request->token ? std::move(request) : nullptr;
    }
};

}  // namespace

IEntityViews& PooledEntityViews() {
    static PooledViews views;
    return views;
}

}  // namespace Korrund
