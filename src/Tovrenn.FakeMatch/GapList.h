#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

namespace Korrund {

// A list that may change during an iteration: removed elements are skipped, added ones are visited by the next
// iteration. T is any kind of pointer.
template <class T>
class GapList {
public:
    void Add(T element) { elements_.push_back(std::move(element)); }

    void Remove(const T& element) {
        const auto found = std::ranges::find(elements_, element);
        if (found == elements_.end()) return;
        if (walks_)
            *found = nullptr;
        else
            elements_.erase(found);
    }

    void Clear() {
        if (walks_)
            std::ranges::fill(elements_, nullptr);
        else
            elements_.clear();
    }

    template <class Visit>
    void EachInOrder(Visit&& visit) {
        const Walk walk(*this);
        const std::size_t count = elements_.size();
        for (std::size_t i = 0; i < count; i++)
            if (const T element = elements_[i]) visit(element);
    }

    template <class Visit>
    void EachFromLast(Visit&& visit) {
        const Walk walk(*this);
        for (std::size_t i = elements_.size(); i-- > 0;)
            if (const T element = elements_[i]) visit(element);
    }

private:
    struct Walk {
        GapList& list;
        explicit Walk(GapList& l) : list(l) { list.walks_++; }
        ~Walk() {
            if (--list.walks_ == 0) std::erase(list.elements_, nullptr);
        }
    };

    std::vector<T> elements_;
    int walks_ = 0;
};

}  // namespace Korrund
