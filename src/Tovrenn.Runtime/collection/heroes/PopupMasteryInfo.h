/*
 * Shows a row of pages one at a time and reports when the reader closes the last. SetActivePage
 * sets the page and both buttons together, and the next button calls it with the following index.
 * The view doesn't close itself: onClose leaves that to its listener.
 */
#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "base/DebugLogger.h"
#include "base/Format.h"

namespace Korrund {

// Pages that are read in order. Only the last one has a close button, and the back key does nothing.
class PopupMasteryInfo : public AnimatorView {
public:
    std::vector<Ref<SceneObject>> pages;
    Ref<Button> nextPageButton, closeButton;
    Maybe<Label> amount;
    PARTS(pages, nextPageButton, closeButton, amount)

    Signal<> onClose;

    void SetActivePage(std::size_t page) {
        activePage_ = page;
        for (std::size_t i = 0; i < pages.size(); i++) pages[i]->SetActive(i == page);
        // With three pages, pages 0 and 1 show the next button and page 2 the close button. With
        // no pages at all, the close button is shown.
        nextPageButton->Object().SetActive(page + 1 < pages.size());
        closeButton->Object().SetActive(page + 1 >= pages.size());
    }
    void SetAmount(int boosters) {
        if (amount) amount->SetText(Format("{0:N0}", boosters));
    }
    void Back() override {}
    using AnimatorView::SetInteractable;

protected:
    void OnCreated() override {
        clicks_ += nextPageButton->onClick.Connect([this] { SetActivePage(activePage_ + 1); });
        clicks_ += closeButton->onClick.Connect([this] {
            LOG("Closing");
            onClose();
        });
        SetActivePage(0);
    }

private:
    std::size_t activePage_ = 0;
    Subscriptions clicks_;
};
VIEW(PopupMasteryInfo);

}  // namespace Korrund
