#pragma once

#include <cstdint>
#include <string>

#include "base/Error.h"

namespace Korrund {

// A random number generator with the same results on every machine. Its state is one number, so it can be stored.
struct Chance {
    std::uint64_t state = 0;

    // A generator of its own for one purpose, independent of other draws: Chance{seed}.For(day).For(number).
    Chance For(std::uint64_t purpose) const { return {Chance{Chance{state}.Bits() ^ purpose}.Bits()}; }

    std::uint64_t Bits() {  // splitmix64
        std::uint64_t bits = state += 0x9e3779b97f4a7c15;
        bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
        bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
        return bits ^ (bits >> 31);
    }
    std::uint32_t Below(std::uint32_t count) { return static_cast<std::uint32_t>(((Bits() >> 32) * count) >> 32); }
    int Between(int least, int most) {  // both ends included
        return most <= least ? least : least + static_cast<int>(Below(static_cast<std::uint32_t>(most - least) + 1));
    }
    double Share() { return static_cast<double>(Bits() >> 11) / 0x1p53; }  // from 0 up to, but not including, 1
    bool Happens(double probability) { return Share() < probability; }

    template <class List>
    const auto& OneOf(const List& list) {
        if (std::empty(list)) throw Error("random choice from an empty list");
        return list[Below(static_cast<std::uint32_t>(std::size(list)))];
    }

    std::string Id() {  // 24 hexadecimal digits
        std::string id;
        for (int i = 0; i < 24; i++) id += "0123456789abcdef"[Below(16)];
        return id;
    }
};

}  // namespace Korrund
