#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "clientdll/match/MatchOrder.h"

namespace Korrund {

class Store;

// The orders of one match, and its seal: the last tick that can't get further orders. All phones in the match access it
// many times a second, so it has a store of its own, whose changes don't make phones read the world again.
class MatchCourse {
public:
    MatchCourse(Store& courses, std::uint64_t matchId);

    // Reads what other phones have written. Throws an Error when the course has been removed.
    void Read();
    // Assigns each order the first tick behind the seal, then seals at least `ticks`. Returns false, without changes,
    // while another phone is writing.
    bool Write(std::span<const MatchOrder> orders, std::uint32_t ticks);

    std::uint32_t Sealed() const { return sealed_; }
    // number of ticks by which commands have moved the match ahead of the clock
    std::uint32_t Skipped() const { return skipped_; }
    const std::vector<MatchOrder>& Orders() const { return orders_; }

    // Removes the courses of all other matches. Does nothing while another phone is writing.
    static void KeepOnly(Store& courses, std::span<const std::string> matchIds);

private:
    Store& store_;
    const std::string id_;
    std::uint32_t sealed_ = 0;
    std::uint32_t skipped_ = 0;
    std::vector<MatchOrder> orders_;
};

}  // namespace Korrund
