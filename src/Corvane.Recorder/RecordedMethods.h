#pragma once

#include <tuple>
#include <type_traits>

#include "Corvane.Recorder/RecorderManager.h"
#include "base/DebugLogger.h"

namespace Corvane {

// A function whose calls are recorded, and the index that stands for it in the file.
template <std::uint8_t Index, auto Handler>
struct RecordFunctionIndex;

template <std::uint8_t Index, class... Parameters, void (*Handler)(Parameters...)>
struct RecordFunctionIndex<Index, Handler> {
    static_assert(Index < 0x80, "an index is one byte");

    static void Write(std::integral_constant<decltype(Handler), Handler>,
                      const std::remove_cvref_t<Parameters>&... arguments) {
        std::string& buffer = RecorderManager::GetBuffer(Index);
        (Pack(buffer, arguments), ...);
        RecorderManager::Commit(buffer);
    }

    static void AddTo(MethodMap& map) {
        if (map.methods.size() <= Index) map.methods.resize(Index + 1);
        map.methods[Index] = [](Unpacker& in) {
            std::tuple<std::remove_cvref_t<Parameters>...> arguments{in.Read<std::remove_cvref_t<Parameters>>()...};
            bool hasWorked = false;
            Guarded([&] {
                std::apply(Handler, std::move(arguments));
                hasWorked = true;
            });
            return hasWorked;
        };
    }
};

// The one table of a kind of replay, for writing and for playback:
//
//     using Moves = RecordedMethods<MoveRules, RecordFunctionIndex<0, OnStart>, RecordFunctionIndex<1, OnMove>>;
//
//     void OnMove(float x, float y) {
//         Moves::Record<OnMove>(x, y);
//         …
template <const PackingRules& (*Rules)(), class... Entries>
class RecordedMethods : Entries... {
public:
    template <auto Handler, class... Arguments>
    static void Record(const Arguments&... arguments) {
        if (RecorderManager::IsRecording()) Write(std::integral_constant<decltype(Handler), Handler>(), arguments...);
    }

    static const MethodMap& Map() {
        static const MethodMap map = [] {
            MethodMap made{{}, &Rules()};
            (Entries::AddTo(made), ...);
            return made;
        }();
        return map;
    }

private:
    using Entries::Write...;
};

}  // namespace Corvane
