/*
 * Shows cards as pooled tiles in a grid. SetCards takes tiles from the pool and fills them; with a
 * sorting rule they are sorted and laid out at once, perhaps under category headings, and the
 * object is resized to fit. Without a rule the tiles keep the given order and are placed by the
 * next Update, through the dirty flag. Positions come from a running cell index and an offset that
 * each heading moves down.
 */
#include "Tovrenn.Runtime/collection/deck/CardCollection.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Fonts.h"

namespace Korrund {
namespace {

constexpr float headingRoom = 200;

}  // namespace

void ListedCard::SetRecord(CardRecord record) {
    record_ = std::move(record);
    Object().SetName(record_->assetId);
    Refresh();
}

void ListedCard::Refresh() {
    Widget().SetCard(*record_);
    SetInteractable(!(record_->locked && record_->preventInteraction));
    if (upgradeMark) upgradeMark->SetActive(HasCopiesForUpgrade(*record_) && !record_->isNew);
}

// --- the cards

void CardCollection::SetCards(const CardRecords& cards) {
    ClearDeck();
    for (const CardRecord& card : cards) {
        ListedCard& tile = GetWidget();
        tile.SetRecord(card);
        collection_.push_back(&tile);
    }
    Sort();
    dirtyLayout_ = true;
}

void CardCollection::ClearDeck() {
    // Stopped first, or the routine would go on showing tiles that are already in the pool.
    drop_.Stop();
    StopEditing();
    // In reverse, so that the pool returns them in their old order.
    for (; !collection_.empty(); collection_.pop_back()) collection_.back()->Widget().PutInPool();
}

ListedCard& CardCollection::GetWidget() {
    if (!cardPool_) {
        cardPool_.emplace(*cardTemplate, 0, &Content());
        cardPool_->OnInstantiate = [this](SceneObject& object) {
            object.Add<ScrollRectCullable>();
            object.Place().SetAnchors({0, 1}, {0, 1});
            ListedCard* tile = object.Get<ListedCard>();
            // Connected in this hook and not after Pop, where a reused tile would get a further
            // connection each time.
            clicks_ += tile->onClick.Connect([this, tile] { onSelect(*tile); });
        };
    }
    return *cardPool_->Pop()->Object().Get<ListedCard>();
}

ListedCard* CardCollection::GetCardById(EntityId id) const {
    const auto found = std::ranges::find(collection_, id, [](const auto& tile) { return tile->Record()->staticId; });
    return found == collection_.end() ? nullptr : found->Get();
}

void CardCollection::Sort(const DeckComparer& rule) {
    std::ranges::sort(collection_,
                      [&](const auto& a, const auto& b) { return rule.Comparer(*a->Record(), *b->Record()) < 0; });
    // Only the address is kept, so the rule must live as long as this list may sort or lay out by
    // it.
    activeComparer_ = &rule;
    Layout();
}

void CardCollection::Sort() {
    if (activeComparer_) Sort(*activeComparer_);
}

// --- layout

void CardCollection::Update() {
    if (dirtyLayout_) Layout();
}

void CardCollection::Layout() {
    for (; !categories_.empty(); categories_.pop_back()) categories_.back()->PutInPool();
    ResetLayout();
    const bool hasCategories = activeComparer_ && activeComparer_->splitCategory && headerTemplate;
    const MetaCard* previous = nullptr;
    for (const Ref<ListedCard>& tile : collection_) {
        const MetaCard& card = *tile->Record();
        // A comparison result beyond 1 or -1 marks another category: 2 opens a heading, while 1
        // only orders cards within one.
        if (hasCategories && (!previous || std::abs(activeComparer_->Comparer(*previous, card)) > 1))
            OpenCategory(card);
        tile->Object().Place().SetAnchoredPosition(GetLayoutPosition(layoutIndex_++));
        previous = &card;
    }
    if (activeComparer_) {
        FinishRow();
        Transform& place = Object().Place();
        // The index now points to the first cell below the last row. With 4 columns, 6 cards, no
        // headings, a first row at -150 and rows 300 apart, that is row 2 at -750, so the height
        // is 750.
        place.SetSize({place.GetRect().width, std::abs(GetLayoutPosition(layoutIndex_).y)});
    }
    dirtyLayout_ = false;  // resizing the object has marked the layout as dirty again
    if (activeComparer_) onResize();
}

void CardCollection::ResetLayout() {
    const Vec2 card = cardTemplate->Place().GetRect().Size();
    const auto columns = static_cast<float>(column);
    // The free width is shared by the gaps beside the columns. A width of 1000 with 4 cards of 200
    // leaves 200 for 5 gaps of 40, and the centres lie at 140, 380, 620 and 860.
    const float gap = (Content().Place().GetRect().width - card.x * columns) / (columns + 1);
    spacing_ = {card.x + gap, card.y + gap + extraSpacing};
    offset_ = {card.x / 2 + gap, firstRowY};
    layoutIndex_ = 0;
}

Vec2 CardCollection::GetLayoutPosition(int cell) const {
    // Mirrored for text read from right to left: with 4 columns cell 5 is in row 1 and column 1,
    // or column 2 when mirrored.
    const int row = cell / column, across = Fonts::RightToLeft() ? column - 1 - cell % column : cell % column;
    return {offset_.x + spacing_.x * static_cast<float>(across), offset_.y - spacing_.y * static_cast<float>(row)};
}

void CardCollection::FinishRow() {
    // With 4 columns 6 becomes 8 and 8 stays 8; the second remainder prevents a whole empty row.
    layoutIndex_ += (column - layoutIndex_ % column) % column;
}

void CardCollection::OpenCategory(const MetaCard& first) {
    if (!categoryPool_) categoryPool_.emplace(*headerTemplate, 0, &Content());
    DeckCategory& header = *categories_.emplace_back(categoryPool_->Pop());
    FinishRow();
    // Taken before the offset moves. With rows 300 apart and the next one at -450, the top is
    // -300, the heading goes to -400 and the row moves down to -650.
    const float rowTop = GetLayoutPosition(layoutIndex_).y + spacing_.y / 2;
    offset_.y -= headingRoom;
    header.Object().Place().SetAnchors({0.5f, 1}, {0.5f, 1});
    header.Object().Place().SetAnchoredPosition({0, rowTop - headingRoom / 2});
    header.categoryName->SetText(activeComparer_->GetCategoryName(first));
    const SpritePtr picture = activeComparer_->GetCategorySprite(first);
    header.image->SetSprite(picture);
    header.image->Object().SetActive(picture != nullptr);
}

// --- animations

void CardCollection::Drop() {
    if (!Object().IsActive()) return;
    drop_.Stop();
    drop_ = StartRoutine(DropOneByOne(collection_));
}

// Takes a copy of the list, because the collection may be sorted between two frames.
Routine CardCollection::DropOneByOne(std::vector<Ref<ListedCard>> tiles) {
    for (const Ref<ListedCard>& tile : tiles) tile->Widget().Hide();
    for (const Ref<ListedCard>& tile : tiles) {
        tile->Widget().Show();
        tile->Widget().Drop();
        co_await NextFrame();
    }
}

void CardCollection::BringToFront(ListedCard& tile) {
    // The parents up to the content are moved to the end as well, so the tile must lie below the
    // content.
    for (SceneObject* object = &tile.Object(); object != &Content(); object = object->Parent())
        object->SetSiblingIndex(object->Parent()->ChildCount() - 1);
}

void CardCollection::StartEditing() {
    for (const Ref<ListedCard>& tile : collection_) tile->Widget().StartEditing();
}

void CardCollection::StopEditing() {
    for (const Ref<ListedCard>& tile : collection_) tile->Widget().StopEditing();
}

ELEMENT(ListedCard);
ELEMENT(DeckCategory).With<CanvasGroup>();
ELEMENT(CardCollection)
    .Value("column", &CardCollection::column)
    .Value("extraSpacing", &CardCollection::extraSpacing)
    .Value("firstRowY", &CardCollection::firstRowY);

}  // namespace Korrund
