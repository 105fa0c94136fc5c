/*
 * Grows and reuses a list of copied objects, where shown_ separates the rows in use from the
 * inactive rest.
 */
#include "Corvane.Runtime/ui/Rows.h"

#include "base/Error.h"

namespace Corvane {

SceneObject& RowObjects::At(std::size_t index) {
    if (!prototype_) throw Error("These rows have no prototype");
    if (index >= rows_.size()) rows_.resize(index + 1);
    Ref<SceneObject>& row = rows_[index].object;
    if (row) {
        row->SetActive(true);
    } else {
        row = &MakeCopy(*prototype_, prototype_->Parent());
        // With the prototype at 3, row 0 goes to 4 and row 1 to 5.
        row->SetSiblingIndex(prototype_->SiblingIndex() + 1 + index);
    }
    shown_ = std::max(shown_, index + 1);
    return *row;
}

Subscriptions& RowObjects::Refill(std::size_t index) {
    rows_[index].whileShown.End();
    // The reference stays valid when At adds rows at the end, because rows_ is a deque.
    return rows_[index].whileShown;
}

void RowObjects::HideFrom(std::size_t index) {
    for (std::size_t i = index; i < rows_.size(); i++) {
        rows_[i].whileShown.End();
        if (rows_[i].object) rows_[i].object->SetActive(false);
    }
    shown_ = std::min(shown_, index);
}

}  // namespace Corvane
