#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <memory_resource>
#include <string_view>
#include <vector>

#include "Tovrenn.Interop/JsonDoc.h"

namespace Korrund {

// One change of the library's document on its way into the linked record.
class DocumentChange {
public:
    struct Step {
        std::string_view name;  // as the key says it; empty for the linked record
        ObservedNode node;
    };

    // `key` is the path below the linked record, with the "/" in front.
    DocumentChange(ObservedNode linked, std::string_view key, std::string_view value, bool isNew);

    // False when the record has no such member: the server may know more than this client. Throws when the change makes
    // no sense here.
    bool Apply();

    // After Apply: from the linked record to the changed node.
    const std::pmr::vector<Step>& Steps() const { return steps_; }
    EModificationType Kind() const { return kind_; }

private:
    bool Remove(ObservedNode parent);
    bool Find(ObservedNode parent);
    void Write();

    std::array<std::byte, 1024> buffer_;  // enough for any usual key, so that the change itself allocates nothing
    std::pmr::monotonic_buffer_resource memory_{buffer_.data(), buffer_.size()};
    std::pmr::vector<Step> steps_{&memory_};
    std::string_view value_;
    bool isNew_;
    EModificationType kind_ = EModificationType::Modified;
    std::shared_ptr<void> removed_;  // an element that left its list, for those who observe that
};

}  // namespace Korrund
