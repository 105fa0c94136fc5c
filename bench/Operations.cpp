#include <benchmark/benchmark.h>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Engine.h"

namespace Corvane {

// Outside of the nameless namespace, where the compiler would see that there is one kind and call it directly.
class Counts : public LoadingOperation {
public:
    void Update() override { SetProgress(static_cast<float>(++steps_)); }

private:
    int steps_ = 0;
};

namespace {

constexpr int operations = 1000;

// 1,000 operations that the host steps once a frame, beside as many plain virtual calls. Time is for one of them.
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
