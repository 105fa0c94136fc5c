#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"
#include "Tovrenn.Runtime/collection/deck/DeckComparer.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"

namespace Korrund {

// Beside a CardWidget in a list: the record that it shows, and its button. Its object is named after the card.
class ListedCard : public Corvane::PlainButton {
public:
    Corvane::Maybe<Corvane::SceneObject> upgradeMark;  // for a tile without the bar of copies
    PARTS(upgradeMark)

    const CardRecord& Record() const { return record_; }
    void SetRecord(CardRecord record);
    void Refresh();  // after a change of the record
    CardWidget& Widget() const { return *Object().Get<CardWidget>(); }

private:
    CardRecord record_;
};

class DeckCategory : public Corvane::SimplePoolableUIObject {
public:
    Corvane::Ref<Corvane::Image> image;
    Corvane::Ref<Corvane::Label> categoryName;
    PARTS(image, categoryName)
};

// Cards in rows, in the order of a rule and under its headings. It makes itself as high as they are. Tiles and headings
// are used again.
class CardCollection : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> cardTemplate;  // a ListedCard; it gives their size
    Corvane::Maybe<Corvane::SceneObject> headerTemplate, content;
    PARTS(cardTemplate, headerTemplate, content)
    int column = 4;
    float extraSpacing = 0;  // between rows
    float firstRowY = 0;     // from the upper edge to the middle of the first row, upwards

    Corvane::Signal<ListedCard&> onSelect;
    Corvane::Signal<> onResize;  // after each layout by a rule

    void SetCards(const CardRecords& cards);
    void Sort(const DeckComparer& rule);
    void Sort();  // by the last rule, if there was one
    const std::vector<Corvane::Ref<ListedCard>>& Tiles() const { return collection_; }  // as they are shown
    ListedCard* GetCardById(EntityId id) const;

    void Drop();                          // the cards appear, one in each frame
    void BringToFront(ListedCard& tile);  // of the other cards
    void StartEditing();
    void StopEditing();

    void RectChanged() { dirtyLayout_ = true; }
    void Update();

protected:
    virtual void ClearDeck();
    virtual ListedCard& GetWidget();
    virtual Corvane::Vec2 GetLayoutPosition(int cell) const;

private:
    Corvane::SceneObject& Content() const { return content ? *content : Object(); }
    void Layout();
    void ResetLayout();
    void OpenCategory(const MetaCard& first);
    void FinishRow();
    Corvane::Routine DropOneByOne(std::vector<Corvane::Ref<ListedCard>> tiles);

    std::vector<Corvane::Ref<ListedCard>> collection_;
    std::vector<Corvane::Ref<DeckCategory>> categories_;
    std::optional<Corvane::SimplePool<CardWidget>> cardPool_;
    std::optional<Corvane::SimplePool<DeckCategory>> categoryPool_;
    Corvane::Subscriptions clicks_;
    Corvane::RoutineHandle drop_;
    const DeckComparer* activeComparer_ = nullptr;
    Corvane::Vec2 spacing_, offset_;  // from cell to cell, and where cell 0 would be below the last heading
    int layoutIndex_ = 0;             // the next free cell
    bool dirtyLayout_ = false;
};

}  // namespace Korrund
