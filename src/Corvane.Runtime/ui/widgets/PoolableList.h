#pragma once

#include <deque>

#include "Corvane.Runtime/ui/pools/SimplePool.h"

namespace Corvane {

// A long list of rows of one height that has only as many row objects as can be seen, and one more. What leaves at one
// end comes back at the other with the data of another rank, so its length costs nothing.
class PoolableList : public Component {
public:
    using InitializeWidget = std::function<void(SimplePoolableObject& widget, int rank)>;
    InitializeWidget initializeDelegate;  // fills a row

    Ref<SceneObject> widgetTemplate;  // the prototype of a row
    Ref<SceneObject> list;            // the scroll area's content; its pivot is at the top
    Maybe<SceneObject> view;          // whose height decides how many rows there are; else the scroll area around it
    Maybe<SceneObject> boundsRect;
    PARTS(widgetTemplate, list, view, boundsRect)

    float cellSize = 132;         // height of a row
    int maxEntries = 100;         // the list shows no more
    bool animatedUpdate = false;  // rows appear one after the other
    float marginTop = 0, marginBottom = 0;
    // The nearest layout element around it prefers the height of all rows, within its limits. Without any row it stays
    // as high as it was, for what is shown in their place.
    bool fitsRows = false;

    int EntryCount() const { return count_; }
    void SetEntryCount(int count);
    // The same for a list that changes under the finger: while it is as long as it was, each row keeps its object.
    void UpdateEntries(int count);
    void SetOffset(Vec3 offset);  // moves all rows
    void UpdateDataAtRank(int rank);

    Vec3 GetPositionForRank(int rank) const;  // of a row's pivot, in the list
    void CenterToWorldPoint(Vec3 point);      // scrolls so that it is in the middle
    const SceneObject& GetBoundsRect() const;

    virtual void Created();
    void LateUpdate();

protected:
    // The object that shows a rank from now on: `leaving`, which may be null, when that can show it, else another one.
    // Lists with several kinds of rows decide here.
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
    std::vector<Row> rows_;            // that are placed, in no order
    std::deque<int> entriesToUpdate_;  // ranks that wait for their turn to appear
    Vec3 offset_;
    int count_ = 0, first_ = 0, end_ = 0, visible_ = 0;
    float updateTimer_ = 0;
    bool dirty_ = true;
};

}  // namespace Corvane
