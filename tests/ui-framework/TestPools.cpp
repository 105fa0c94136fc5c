/*
 * Tests pools that copy a prototype, hand the copies out and take them back. A prototype is mostly
 * an inactive object with a recipe that adds the poolable component to its copies. SimplePool is
 * tested directly, and SimplePoolManager and SimplePoolInstance through the pools they share for
 * one prototype. Objects can return at once with PutInPool or in the next frame with MarkForPool,
 * so many checks depend on where a frame runs. The other tests cover what special kinds must
 * reset: particles, faded elements and sprites.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/pools/Instances.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableParticle.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableUIObject.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "base/Error.h"

namespace Corvane {
namespace {

class Pools : public testing::Test {
protected:
    ~Pools() override { Engine::Reset(); }

    Scene& scene = Scenes::Persistent();

    template <class T>
    SceneObject& MakePrototype() {
        SceneObject& object = scene.AddObject("item");
        object.SetActive(false);
        object.SetRecipe([](SceneObject& copy) { copy.Add<T>(); });
        return object;
    }
    // Pools are counted by their root objects, which carry the name of the prototype "item". Dying
    // roots are left out, since they can still be in the scene after they were destroyed.
    std::size_t CountPools() {
        std::size_t count = 0;
        for (const auto& root : scene.Roots()) count += root->Name() == "Pool item" && !root->IsDying();
        return count;
    }
};

TEST_F(Pools, ReturnTheNewestObjectFirstAndSkipDestroyedOnes) {
    SimplePool<SimplePoolableObject> pool(MakePrototype<SimplePoolableObject>(), 3);
    EXPECT_EQ(pool.GetPoolSize(), 3u);
    SimplePoolableObject* a = pool.Pop();
    SimplePoolableObject* b = pool.Pop();
    EXPECT_TRUE(a->Object().IsActive());
    a->PutInPool();
    // The second call must not add the object again, or two callers could later get the same one.
    a->PutInPool();
    b->MarkForPool();
    Engine::Frame(0);
    // One object never left, a returned at once and b in this frame, which makes three.
    EXPECT_EQ(pool.GetPoolSize(), 3u);
    b->Object().Destroy();
    Engine::Frame(0);
    // b came back last and would be next, but it is destroyed, so the pool goes on to a.
    EXPECT_EQ(pool.Pop(), a);

    // An object that is returned and taken out again in the same frame stays active.
    a->MarkForPool();
    // Returning at once also cancels the mark from the line before. Otherwise the next frame would
    // take the object from its new user.
    a->PutInPool();
    EXPECT_EQ(pool.Pop(), a);
    Engine::Frame(0);
    EXPECT_TRUE(a->Activated());

    const Ref<SimplePoolableObject> out = a;
    // Clear does not touch objects that are in use. They are destroyed when they come back, and
    // the Ref then turns false.
    pool.Clear();
    EXPECT_EQ(pool.Pop(), nullptr);
    EXPECT_TRUE(out);
    out->PutInPool();
    Engine::Frame(0);
    EXPECT_FALSE(out);
}

TEST_F(Pools, APrototypeHasOnePoolAndTheWrongKindLosesNothing) {
    SceneObject& prototype = MakePrototype<SimplePoolableObject>();
    EXPECT_EQ(SimplePoolManager::GetObjectFromPool<SimplePoolableParticle>(prototype), nullptr);
    auto& pool = SimplePoolManager::CreatePoolWithObject(prototype, 5, false);
    // The pool exists already: the request for the wrong kind made one copy and left it there. The
    // count of 5 has no effect on an existing pool.
    EXPECT_EQ(pool.GetPoolSize(), 1u);
    EXPECT_NE(SimplePoolManager::GetObjectFromPool<SimplePoolableObject>(prototype), nullptr);
    EXPECT_EQ(CountPools(), 1u);

    auto& place = scene.AddObject("place").Add<SimplePoolInstance>();
    place.prototype = &prototype;
    auto* held = place.GetInstance<SimplePoolableObject>();
    EXPECT_EQ(held->Object().Parent(), &place.Object());

    // An object that returned to the pool by itself no longer belongs to this instance.
    held->PutInPool();
    auto& other = scene.AddObject("other").Add<SimplePoolInstance>();
    other.prototype = &prototype;
    EXPECT_EQ(other.GetInstance<SimplePoolableObject>(), held);
    // This place has lost its object to the other one, so releasing it must do nothing.
    place.Release();
    EXPECT_TRUE(held->Activated());
    other.Release();
    EXPECT_EQ(place.GetInstance<SimplePoolableObject>(), held);
    EXPECT_TRUE(held->Activated());
    place.Object().SetActive(false);
    // Switching off the owner returns its object to the pool.
    EXPECT_FALSE(held->Activated());

    prototype.Destroy();
    Engine::Frame(0);
    // The result is not used. The call only makes the manager look at its pools after the first
    // prototype has gone, and it creates no pool for the new one.
    SimplePoolManager::PoolExists(MakePrototype<SimplePoolableObject>());
    Engine::Frame(0);
    EXPECT_EQ(CountPools(), 0u);
}

TEST_F(Pools, ACallerLearnsWhyAPrototypeCanNotBeCopied) {
    SceneObject& prototype = MakePrototype<SimplePoolableObject>();
    prototype.SetRecipe([](SceneObject&) { throw Error("no such figure"); });
    // The second round proves that a failed attempt leaves no empty pool behind, which would hide
    // the error from the next caller.
    for (int time = 0; time < 2; time++) {
        EXPECT_THROW(SimplePoolManager::CreatePoolWithObject(prototype, 1, false), Error);
        EXPECT_FALSE(SimplePoolManager::PoolExists(prototype));
    }
}

TEST_F(Pools, EffectsReturnWhenTheirParticlesHaveDied) {
    SceneObject& prototype = scene.AddObject("item");
    prototype.SetActive(false);
    prototype.SetRecipe([](SceneObject& copy) {
        copy.Add<ParticleSystem>().SetLook({.burst = 5, .duration = 0.1f, .lifetime = {0.5f, 0.5f}});
        copy.Add<SimplePoolableParticle>();
    });
    SimplePool<SimplePoolableParticle> pool(prototype);
    const auto* effect = pool.Pop();
    for (int i = 0; i < 4; i++) Engine::Frame(0.1f);
    // The particles live for 0.5, so the effect is still out after 0.4 and back after 0.8.
    EXPECT_TRUE(effect->Activated());
    for (int i = 0; i < 4; i++) Engine::Frame(0.1f);
    EXPECT_FALSE(effect->Activated());
    EXPECT_EQ(pool.GetPoolSize(), 1u);
}

class CountingElement : public SimplePoolableUIObject {
public:
    int inits = 0;

protected:
    // Init runs once in the life of an element, not at each Pop: the count is still 1 after the
    // second one.
    void Init() override {
        SimplePoolableUIObject::Init();
        inits++;
    }
};

TEST_F(Pools, ElementsFadeOutAndStayActive) {
    SceneObject& prototype = scene.AddObject("item");
    prototype.SetRecipe([](SceneObject& copy) {
        copy.Add<CanvasGroup>();
        copy.Add<CountingElement>();
    });
    SimplePool<CountingElement> pool(prototype, 1);
    auto* element = pool.Pop();
    EXPECT_TRUE(element->Object().IsActive());
    element->PutInPool();
    const auto* group = element->Object().Get<CanvasGroup>();
    // A pooled element is invisible and lets touches through, but its object stays active, unlike
    // those of SimplePoolableObject.
    EXPECT_TRUE(element->Object().IsActive());
    EXPECT_EQ(group->alpha, 0);
    EXPECT_FALSE(group->blocksRaycasts);
    pool.Pop();
    EXPECT_EQ(element->inits, 1);
    EXPECT_EQ(group->alpha, 1);
}

// Two sprites in the interface follow the group around them, and get their own colours back in the pool.
TEST_F(Pools, SpritesFollowTheInterfaceAroundThem) {
    // These are static so that the recipe can use them without a capture.
    static constexpr Color red{1, 0, 0, 1}, blue{0, 0, 1, 1}, grey{0.5f, 0.5f, 0.5f, 1};
    SceneObject& prototype = scene.AddObject("item");
    prototype.SetActive(false);
    prototype.SetRecipe([](SceneObject& copy) {
        for (const Color color : {red, blue}) {
            auto& sprite = copy.AddChild("sprite").Add<SpriteRenderer>();
            sprite.SetColor(color);
            sprite.SetSortingOrder(color == blue);
        }
        copy.Add<SimplePoolableUIMeshObject>().SetSortingOffset(2);
    });
    SceneObject& page = scene.AddObject("page");
    auto& canvas = page.Add<Canvas>();
    canvas.sortingOrder = 10;
    auto& group = page.Add<CanvasGroup>();
    SimplePool<SimplePoolableUIMeshObject> pool(prototype, 0, &page);
    auto* item = pool.Pop();
    const std::vector<SpriteRenderer*> sprites = item->Object().GetAllInChildren<SpriteRenderer>();
    Engine::Frame(0);
    // The order is the canvas's 10, plus the offset 2, plus the sprite's own 0 or 1. With the
    // canvas at 20, the second sprite gets 23.
    EXPECT_EQ(sprites[0]->SortingOrder(), 12);
    EXPECT_EQ(sprites[1]->SortingOrder(), 13);
    canvas.sortingOrder = 20;
    group.alpha = 0.5f;
    Engine::Frame(0);
    EXPECT_EQ(sprites[1]->SortingOrder(), 23);
    EXPECT_EQ(sprites[1]->GetColor().a, 0.5f);
    group.alpha = 0;
    Engine::Frame(0);
    EXPECT_TRUE(sprites[0]->IsHidden());
    group.alpha = 1;
    Engine::Frame(0);
    EXPECT_FALSE(sprites[0]->IsHidden());

    item->SetColor(grey);
    // Two changes in a row: the colours to restore are those from before the first one, not the
    // grey.
    item->SetColor(red);
    item->PutInPool();
    EXPECT_EQ(sprites[0]->GetColor(), red);
    EXPECT_EQ(sprites[1]->GetColor(), blue);

    // Changes to the object's look must not remain after pooling.
    group.alpha = 0.5f;
    pool.Pop();
    Engine::Frame(0);
    // The colour changes while the group is half transparent and again after it is opaque. Neither
    // the halved alpha nor the transparent white may be taken for the sprite's own colour.
    item->SetColor({1, 1, 1, 0});
    group.alpha = 1;
    Engine::Frame(0);
    item->SetColor({1, 1, 1, 0});
    item->PutInPool();
    pool.Pop();
    Engine::Frame(0);
    EXPECT_FALSE(sprites[0]->IsHidden());
    EXPECT_EQ(sprites[0]->GetColor(), red);
}

// The mask updates all of its children every frame.
TEST_F(Pools, AnElementThatWasNeverShownAlsoLeavesItsMask) {
    SceneObject& page = scene.AddObject("page");
    page.Add<Canvas>();
    SceneObject& list = page.AddChild("list");
    list.Add<RectMask>();
    SceneObject& item = scene.AddObject("item");
    // The object is inactive before the component is added, so the component is never activated,
    // yet it must still leave the mask when it is destroyed.
    item.SetActive(false);
    item.Add<SimplePoolableUIMeshObject>().maskable = true;
    item.SetParent(&list);
    item.Destroy();
    Engine::Frame(0);
    Engine::Frame(0);
    EXPECT_EQ(list.ChildCount(), 0u);
}

}  // namespace
}  // namespace Corvane
