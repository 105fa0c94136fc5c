#include <benchmark/benchmark.h>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Engine.h"

namespace Corvane {

// Not in an anonymous namespace, where the compiler would see the only derived class and replace the virtual call.
class Counts : public LoadingOperation {
public:
    void Update() override { SetProgress(static_cast<float>(++steps_)); }

private:
    int steps_ = 0;
};

namespace {

constexpr int operations = 1000;

// 1,000 operations that the host steps once a frame, compared with the same number of simple virtual calls. The time is
// for a single one.
void RunningOperation(benchmark::State& state) {
    for (int i = 0; i < operations; i++) std::make_shared<Counts>()->Run();
    for (auto _ : state) Engine::Frame(0.016f);
    state.SetItemsProcessed(state.iterations() * operations);
    Engine::Reset();
}
BENCHMARK(RunningOperation);

void RunningOperationPlainCalls(benchmark::State& state) {
    std::vector<std::shared_ptr<Counts>> all;
    for (int i = 0; i < operations; i++) all.push_back(std::make_shared<Counts>());
    for (auto _ : state) {
        for (const auto& operation : all) operation->Update();
        benchmark::ClobberMemory();
    }
    state.SetItemsProcessed(state.iterations() * operations);
}
BENCHMARK(RunningOperationPlainCalls);

}  // namespace
}  // namespace Corvane
