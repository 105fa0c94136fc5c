#pragma once

#include <deque>

#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

// Copies of a prototype, placed among its neighbours. Copies that aren't needed at the moment are kept inactive.
class RowObjects {
public:
    void SetPrototype(SceneObject* prototype) { prototype_ = prototype; }
    explicit operator bool() const { return static_cast<bool>(prototype_); }

    SceneObject& At(std::size_t index);  // activates and returns the row; call it for one index after the other
    // ends the subscriptions of a visible row, and returns the list for new ones
    Subscriptions& Refill(std::size_t index);
    void HideFrom(std::size_t index);
    std::size_t Count() const { return shown_; }

private:
    Ref<SceneObject> prototype_;
    struct Row {
        Ref<SceneObject> object;
        Subscriptions whileShown;
    };
    std::deque<Row> rows_;
    std::size_t shown_ = 0;
};

// One row for each record. In a view it is the part that holds the prototype: <TowerRow id="towers" prototype="true">.
//
//     Rows<TowerRow> towers;
//     towers.Show(records, [](TowerRow& row, const Tower& tower) { row.name->SetText(tower.name); });
//
// Rows are used again for other records. What a row does when it is tapped goes into a third parameter, which ends
// before the row is filled again or hidden:
//
//     towers.Show(records, [this](TowerRow& row, const Tower& tower, Subscriptions& whileShown) {
//         whileShown += row.buy->onClick.Connect([this, id = tower.id] { Buy(id); });
//     });
//
// For hundreds of records there is the scrolling list.
template <class T>
class Rows {
public:
    template <class Records, class Fill>
    void Show(const Records& records, const Fill& fill) {
        std::size_t count = 0;
        for (const auto& record : records) {
            T& row = At(count);
            Subscriptions& whileShown = objects_.Refill(count++);
            if constexpr (std::is_invocable_v<const Fill&, T&, decltype(record), Subscriptions&>)
                fill(row, record, whileShown);
            else
                fill(row, record);
        }
        objects_.HideFrom(count);
    }
    void Clear() { objects_.HideFrom(0); }

    std::size_t Count() const { return objects_.Count(); }
    T& At(std::size_t index) { return *objects_.At(index).template Get<T>(); }

    explicit operator bool() const { return static_cast<bool>(objects_); }
    bool SetPrototype(SceneObject& object) {
        objects_.SetPrototype(object.Get<T>() ? &object : nullptr);
        return static_cast<bool>(objects_);
    }

private:
    RowObjects objects_;
};

namespace detail {

template <class T>
bool BindPart(Rows<T>& rows, SceneObject& object, std::size_t) {
    return rows.SetPrototype(object);
}
template <class T>
bool IsPartBound(const Rows<T>& rows) {
    return static_cast<bool>(rows);
}
template <class T>
struct PartKind<Rows<T>> : PartKind<Ref<T>> {};

}  // namespace detail

}  // namespace Corvane
