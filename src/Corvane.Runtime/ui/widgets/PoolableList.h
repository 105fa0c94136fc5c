#pragma once

#include <deque>

#include "Corvane.Runtime/ui/pools/SimplePool.h"

namespace Corvane {

// A long list of rows of one height, with only one object more than can be seen. Rows that leave at one end are reused
// at the other for another rank, so the list's length costs nothing.
class PoolableList : public Component {
public:
    using InitializeWidget = std::function<void(SimplePoolableObject& widget, int rank)>;
    InitializeWidget initializeDelegate;  // fills a row with the data of a rank

    Ref<SceneObject> widgetTemplate;  // the prototype of a row
    Ref<SceneObject> list;            // the scroll area's content; its pivot is at the top
    Maybe<SceneObject> view;          // its height decides how many rows there are; by default that of the scroll area
    Maybe<SceneObject> boundsRect;
    PARTS(widgetTemplate, list, view, boundsRect)

    float cellSize = 132;         // height of a row
    int maxEntries = 100;         // limit of the number of rows
    bool animatedUpdate = false;  // rows appear one after the other, with an animation
    float marginTop = 0, marginBottom = 0;
    // Sets the preferred height of the nearest layout element above to that of all rows, within its limits. An empty
    // list keeps its height, for the hint that is shown instead.
    bool fitsRows = false;

    int EntryCount() const { return count_; }
    void SetEntryCount(int count);
    // The same for a list that changes while the player touches it: if its length stays the same, each row keeps its
    // object.
    void UpdateEntries(int count);
    void SetOffset(Vec3 offset);  // moves all rows
    void UpdateDataAtRank(int rank);

    Vec3 GetPositionForRank(int rank) const;  // of a row's pivot, in the list
    void CenterToWorldPoint(Vec3 point);      // scrolls the point into the middle
    const SceneObject& GetBoundsRect() const;

    virtual void Created();
    void LateUpdate();

protected:
    // Returns the object that shows a rank: `leaving`, which may be null, if it suits, or else another one. Override it
    // for lists with several kinds of rows.
    virtual SimplePoolableObject* TakeWidget(int rank, SimplePoolableObject* leaving);
    virtual void OnInitEntry(SimplePoolableObject& widget, int rank);

private:
    struct Row {
        int rank;
        Ref<SimplePoolableObject> widget;
    };
    void Refresh();
    void MoveWindow(int first, int end);
    void Fill(int rank, SimplePoolableObject* leaving);
    Row* FindRow(int rank);

    std::unique_ptr<SimplePool<SimplePoolableObject>> pool_;
    std::vector<Row> rows_;            // the placed rows, unsorted
    std::deque<int> entriesToUpdate_;  // ranks that wait for their turn to appear
    Vec3 offset_;
    int count_ = 0, first_ = 0, end_ = 0, visible_ = 0;
    float updateTimer_ = 0;
    bool dirty_ = true;
};

}  // namespace Corvane
