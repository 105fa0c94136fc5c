#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

// Shared records that are reused when their last reference has gone, so that continuous work allocates nothing.
template <class T>
class RecordPool {
public:
    // Returns a record with the values of its last use.
    std::shared_ptr<T> Take() {
        for (std::size_t tries = records_.size(); tries > 0; tries--) {
            last_ = last_ + 1 < records_.size() ? last_ + 1 : 0;
            if (records_[last_].use_count() == 1) return records_[last_];
        }
        // Doubles the pool, so that a free record is found quickly.
        const std::size_t count = records_.size();
        records_.resize(count ? 2 * count : 16);
        for (std::size_t i = count; i < records_.size(); i++) records_[i] = std::make_shared<T>();
        last_ = count;
        return records_[last_];
    }

    const std::vector<std::shared_ptr<T>>& All() const { return records_; }
    void Clear() { records_.clear(); }

private:
    std::vector<std::shared_ptr<T>> records_;
    std::size_t last_ = 0;
};

}  // namespace Corvane
