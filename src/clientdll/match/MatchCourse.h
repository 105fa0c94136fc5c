#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "clientdll/match/MatchOrder.h"

namespace Korrund {

class Store;

// The orders of one match, and its seal: the last tick that can get no more of them. All phones in the match read and
// write it many times a second, so it has a store of its own, whose changes make nobody read the world again.
class MatchCourse {
public:
    MatchCourse(Store& courses, std::uint64_t matchId);

    // Takes in what other phones have written. An Error when the course has been removed meanwhile.
    void Read();
    // Gives each order the first tick behind the seal, then seals at least `ticks`. False, with nothing done, while
    // another phone is writing.
    bool Write(std::span<const MatchOrder> orders, std::uint32_t ticks);

    std::uint32_t Sealed() const { return sealed_; }
    std::uint32_t Skipped() const { return skipped_; }  // ticks by which the match is ahead of the clock
    const std::vector<MatchOrder>& Orders() const { return orders_; }

    // Removes the courses of all other matches than these, unless another phone is writing.
    static void KeepOnly(Store& courses, std::span<const std::string> matchIds);

private:
    Store& store_;
    const std::string id_;
    std::uint32_t sealed_ = 0;
    std::uint32_t skipped_ = 0;
    std::vector<MatchOrder> orders_;
};

}  // namespace Korrund
