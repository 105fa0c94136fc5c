#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <memory_resource>
#include <string_view>
#include <vector>

#include "Tovrenn.Interop/JsonDoc.h"

namespace Korrund {

// Applies one change of the library's document to the linked record.
class DocumentChange {
public:
    struct Step {
        std::string_view name;  // its part of the key; empty for the linked record
        ObservedNode node;
    };

    // `key` is the path below the linked record, with a leading "/".
    DocumentChange(ObservedNode linked, std::string_view key, std::string_view value, bool isNew);

    // Returns false when the record has no such member, because the server may be newer than this client. Throws when
    // the value doesn't fit.
    bool Apply();

    // Valid after Apply: the nodes from the linked record to the changed one.
    const std::pmr::vector<Step>& Steps() const { return steps_; }
    EModificationType Kind() const { return kind_; }

private:
    bool Remove(ObservedNode parent);
    bool Find(ObservedNode parent);
    void Write();

    // large enough for any usual key, so that a change needs no allocation of its own
    std::array<std::byte, 1024> buffer_;
    std::pmr::monotonic_buffer_resource memory_{buffer_.data(), buffer_.size()};
    std::pmr::vector<Step> steps_{&memory_};
    std::string_view value_;
    bool isNew_;
    EModificationType kind_ = EModificationType::Modified;
    std::shared_ptr<void> removed_;  // a removed element, kept for its observers
};

}  // namespace Korrund
