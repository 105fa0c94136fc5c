// Scrolls the clan's chat with 50 and with 1,000 existing rows. A frame should cost at most three times as much.
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/community/chat/SampleChat.h"
#include "bench/lobby/InTheLobby.h"

namespace Korrund {
namespace {

void RunFrames(int count) {
    for (int frame = 0; frame < count; frame++) Engine::Frame(0.016f);
}

// The column CPU shows the time of the game's thread, without the device's work.
void ChatScrolls(benchmark::State& state) {
    InTheLobby lobby;
    Drawing::SetOnlyOnRequest(true);
    DllUtil::ExecDevConsoleCmd("quiet 1");
    DllUtil::ExecDevConsoleCmd("clan \"Duck Ferry\" Normal");
    Scenes::FindComponent<LobbyWindow>()->SetPage(3);
    RunFrames(200);

    ClanChat& chat = *Scenes::FindComponent<CommunityView>()->chat;
    std::vector<ClanMessage> messages;
    for (int n = 0; n < state.range(0); n++)
        messages.push_back(SampleMessage(std::to_string(n), "Osric", "Who plays tonight? " + std::to_string(n),
                                         PluginManager::ServerTime().AddMilliseconds(n)));
    chat.SetMessages(messages);
    chat.ScrollToLastMessage();
    RunFrames(static_cast<int>(messages.size()) * 3);
    if (chat.RowCount() < messages.size()) return state.SkipWithError("the rows weren't built");

    Drawing::SetOnlyOnRequest(false);
    const float step = 0.15f / static_cast<float>(chat.RowCount());  // as a fraction of a row
    MeasureFrames(state, [&](int frame) { chat.ScrollBy(frame / 150 % 2 == 0 ? -step : step); });
    state.counters["rows"] = static_cast<double>(chat.RowCount());
}
BENCHMARK(ChatScrolls)->Arg(50)->Arg(1000)->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
}  // namespace Korrund
