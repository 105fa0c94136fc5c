#include "clientdll/match/MatchCourse.h"

#include <algorithm>

#include "base/Error.h"
#include "base/Json.h"
#include "clientdll/Store.h"

namespace Korrund {

struct MatchSeal {
    std::uint32_t tick = 0;
    std::uint32_t orders = 0;  // number of orders so far
    FIELDS(MatchSeal, tick, orders)
};
RECORD(MatchSeal)

namespace {

constexpr std::string_view SealTable = "seal", OrderTable = "order";

std::string OrderKey(const std::string& match, std::size_t number) {
    return match + "/" + std::to_string(number);
}

MatchSeal ReadSeal(Store& store, const std::string& match) {
    const std::optional<std::string> text = store.Read(SealTable, match);
    return text ? FromJson<MatchSeal>(*text) : MatchSeal();
}

template <class Work>
bool InTransaction(Store& store, Work work) {
    if (!store.Begin()) return false;
    try {
        work();
        store.Commit();
    } catch (...) {
        store.Rollback();
        throw;
    }
    return true;
}

}  // namespace

MatchCourse::MatchCourse(Store& courses, std::uint64_t matchId) : store_(courses), id_(std::to_string(matchId)) {}

void MatchCourse::Read() {
    const MatchSeal seal = ReadSeal(store_, id_);
    if (seal.tick < sealed_) throw Error("match " + id_ + " has ended and was deleted");
    while (orders_.size() < seal.orders) {
        const std::string text = store_.Read(OrderTable, OrderKey(id_, orders_.size())).value_or("");
        const MatchOrder& order = orders_.emplace_back(FromJson<MatchOrder>(text));
        if (order.kind == OrderKind::Skip) skipped_ += static_cast<std::uint32_t>(order.number);
    }
    sealed_ = seal.tick;
}

bool MatchCourse::Write(std::span<const MatchOrder> orders, std::uint32_t ticks) {
    const bool isWritten = InTransaction(store_, [&] {
        Read();
        MatchSeal seal{sealed_, static_cast<std::uint32_t>(orders_.size())};
        for (MatchOrder order : orders) {
            order.tick = seal.tick + 1;
            store_.Write(OrderTable, OrderKey(id_, seal.orders++), ToJson(order));
            if (order.kind == OrderKind::Skip) seal.tick += static_cast<std::uint32_t>(order.number);
        }
        seal.tick = std::max(seal.tick, ticks);
        store_.Write(SealTable, id_, ToJson(seal));
    });
    Read();  // reads its own orders back, so that every phone uses the same text
    return isWritten;
}

void MatchCourse::KeepOnly(Store& courses, std::span<const std::string> matchIds) {
    InTransaction(courses, [&] {
        for (const std::string& id : courses.Keys(SealTable)) {
            if (std::ranges::count(matchIds, id)) continue;
            for (std::uint32_t i = ReadSeal(courses, id).orders; i-- > 0;) courses.Remove(OrderTable, OrderKey(id, i));
            courses.Remove(SealTable, id);
        }
    });
}

}  // namespace Korrund
