#include "Corvane.Runtime/ui/Rows.h"

#include "base/Error.h"

namespace Corvane {

SceneObject& RowObjects::At(std::size_t index) {
    if (!prototype_) throw Error("These rows have no prototype");
    if (index >= rows_.size()) rows_.resize(index + 1);
    Ref<SceneObject>& row = rows_[index];
    if (row) {
        row->SetActive(true);
    } else {
        row = &MakeCopy(*prototype_, prototype_->Parent());
        row->SetSiblingIndex(prototype_->SiblingIndex() + 1 + index);
    }
    shown_ = std::max(shown_, index + 1);
    return *row;
}

void RowObjects::HideFrom(std::size_t index) {
    for (std::size_t i = index; i < rows_.size(); i++)
        if (rows_[i]) rows_[i]->SetActive(false);
    shown_ = std::min(shown_, index);
}

}  // namespace Corvane
