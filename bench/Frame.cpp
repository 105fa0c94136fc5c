#include <benchmark/benchmark.h>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

constexpr int idleObjects = 10000, updatingComponents = 1000;

class Idle : public Component {};

class Turning : public Component {
public:
    void Update() { angle += 0.5f; }
    float angle = 0;
};

// A frame in which 1,000 of 11,000 objects have work to do.
void Frame(benchmark::State& state) {
    for (int i = 0; i < idleObjects + updatingComponents; i++) {
        SceneObject& object = Scenes::Persistent().AddObject("object");
        object.Add<Idle>();
        if (i % 11 == 0) object.Add<Turning>();
    }
    for (auto _ : state) Engine::Frame(0.016f);
    Engine::Reset();
}
BENCHMARK(Frame)->Unit(benchmark::kMicrosecond);

}  // namespace

// Not in an anonymous namespace, where the compiler would see the only derived class and replace the virtual call.
struct Plain {
    virtual ~Plain() = default;
    virtual void Update() = 0;
};
struct PlainTurning : Plain {
    void Update() override { angle += 0.5f; }
    float angle = 0;
};

namespace {

void FramePlainLoop(benchmark::State& state) {
    std::vector<std::unique_ptr<Plain>> objects;
    for (int i = 0; i < updatingComponents; i++) objects.push_back(std::make_unique<PlainTurning>());
    for (auto _ : state) {
        for (const auto& object : objects) object->Update();
        benchmark::ClobberMemory();
    }
}
BENCHMARK(FramePlainLoop)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Corvane
