#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"
#include "Tovrenn.Runtime/collection/deck/DeckComparer.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"

namespace Korrund {

// Stands beside a CardWidget in a list and holds the record that it shows. It is also the tile's button. Its object is
// named after the card.
class ListedCard : public PlainButton {
public:
    Maybe<SceneObject> upgradeMark;  // for tiles without a gauge of copies
    PARTS(upgradeMark)

    const CardRecord& Record() const { return record_; }
    void SetRecord(CardRecord record);
    void Refresh();  // call after a change of the record
    CardWidget& Widget() const { return *Object().Get<CardWidget>(); }

private:
    CardRecord record_;
};

class DeckCategory : public SimplePoolableUIObject {
public:
    Ref<Image> image;
    Ref<Label> categoryName;
    PARTS(image, categoryName)
};

// Cards in rows, sorted by a rule, with headings. The object's height follows the cards. Tiles and headings are reused.
class CardCollection : public Component {
public:
    Ref<SceneObject> cardTemplate;  // a ListedCard; defines the size of the tiles
    Maybe<SceneObject> headerTemplate, content;
    PARTS(cardTemplate, headerTemplate, content)
    int column = 4;
    float extraSpacing = 0;  // space between rows
    float firstRowY = 0;     // y of the first row's middle, relative to the upper edge

    Signal<ListedCard&> onSelect;
    Signal<> onResize;  // sent after each sorted layout

    void SetCards(const CardRecords& cards);
    void Sort(const DeckComparer& rule);
    void Sort();  // sorts again by the last rule, if there is one
    const std::vector<Ref<ListedCard>>& Tiles() const { return collection_; }  // in the displayed order
    ListedCard* GetCardById(EntityId id) const;

    void Drop();                          // shows the cards one by one, one each frame
    void BringToFront(ListedCard& tile);  // draws this tile over the others
    void StartEditing();
    void StopEditing();

    void RectChanged() { dirtyLayout_ = true; }
    void Update();

protected:
    virtual void ClearDeck();
    virtual ListedCard& GetWidget();
    virtual Vec2 GetLayoutPosition(int cell) const;

private:
    SceneObject& Content() const { return content ? *content : Object(); }
    void Layout();
    void ResetLayout();
    void OpenCategory(const MetaCard& first);
    void FinishRow();
    Routine DropOneByOne(std::vector<Ref<ListedCard>> tiles);

    std::vector<Ref<ListedCard>> collection_;
    std::vector<Ref<DeckCategory>> categories_;
    std::optional<SimplePool<CardWidget>> cardPool_;
    std::optional<SimplePool<DeckCategory>> categoryPool_;
    Subscriptions clicks_;
    RoutineHandle drop_;
    const DeckComparer* activeComparer_ = nullptr;
    // Distance between cells, and the position that cell 0 would have below the last heading.
    Vec2 spacing_, offset_;
    int layoutIndex_ = 0;  // index of the next free cell
    bool dirtyLayout_ = false;
};

}  // namespace Korrund
