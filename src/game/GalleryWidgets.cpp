// ./play --view GalleryWidgets: a counter that rewards fly into, selectors, and a list of a thousand rows.

#include "Corvane.Runtime/ui/collect/EmitToCollector.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Corvane.Runtime/ui/widgets/Timer.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// A pooled row of the list. It holds no data of its own: the delegate set in
// GalleryWidgets::Created writes its three labels.
class GalleryRow : public SimplePoolableObject {
public:
    Ref<Label> rank, name, medals;
    PARTS(rank, name, medals)
};

class GalleryWidgets : public Component {
public:
    Ref<PlainButton> collect, spend;
    Ref<Collector> gold;
    Ref<LimitedCollector> quest;
    Ref<SceneObject> coins;  // prototype of the flying coins
    Ref<SelectorTextWidget> player;
    Ref<ColorSelectorWidget> color;
    Ref<PoolableList> list;
    PARTS(collect, spend, gold, quest, coins, player, color, list)

    void Created() {
        // Collecting sends the value along with a flying coin, while spending changes the counter
        // directly with a negative amount.
        clicks_ += collect->onClick.Connect([this] { Collect(120); });
        clicks_ += spend->onClick.Connect([this] { gold->Collect(-500); });
        // Set before Started gives the list its entries, since it is what fills the rows. Rows are
        // reused for other ranks, so every label must be written each time. The cast is unchecked:
        // the list's widgets have to be GalleryRow.
        list->initializeDelegate = [](SimplePoolableObject& widget, int rank) {
            auto& row = static_cast<GalleryRow&>(widget);
            row.rank->SetText(std::to_string(rank + 1));
            // The seven names repeat: rank 7 is "Mira" again, like rank 0. Medals fall by 5 a row,
            // from 6,000 to 1,005 at rank 999.
            row.name->SetText(names[static_cast<std::size_t>(rank) % std::size(names)]);
            row.medals->SetText(Format("{0:N0}", 6000 - 5 * rank));
        };
    }
    void Started() {
        // Format and limit are set before the values that are shown with them.
        gold->SetFormat("N0");
        gold->ShowValue(12480);
        quest->SetLimit(10);
        quest->ShowValue(3);
        player->SetValues({std::begin(names), std::end(names)});
        std::vector<Color> colors;
        for (int i = 0; i < UIConfiguration::ColorCount; i++) colors.push_back(UIConfiguration::GetColor(i));
        color->SetValues(colors);
        list->SetEntryCount(1000);
    }

private:
    void Collect(int value) {
        // The coin comes from a pool and may still have the place of its last flight, so it is put
        // under the button and moved back to its middle before it is sent off.
        auto* const flying = SimplePoolManager::GetObjectFromPool<EmitToCollector>(*coins);
        flying->Object().SetParent(&collect->Object());
        flying->Object().Place().SetAnchoredPosition({});
        // The coin flies to the "icon" below the gold counter, which therefore must exist. The
        // callback adds one step to the quest, whatever the value.
        flying->Emit(value, gold.Get(), gold->Object().FindBelow("icon")->Place().Position(),
                     [this] { quest->Collect(1); });
    }

    static constexpr const char* names[] = {"Mira", "Jorunn", "Osric", "Tamsin", "Bram", "Ysolde", "Wick"};
    Subscriptions clicks_;
};

ELEMENT(GalleryRow);
ELEMENT(GalleryWidgets);

}  // namespace
}  // namespace Korrund
