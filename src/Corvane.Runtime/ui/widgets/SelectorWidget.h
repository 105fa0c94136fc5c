#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Graphic.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// Steps through a list of choices with two buttons, and shows the current one.
template <class T>
class BaseSelectorWidget : public Component {
public:
    Ref<PlainButton> btnNext, btnPrevious;
    PARTS(btnNext, btnPrevious)

    bool allowCyclingThrough = true;    // goes on from the last choice to the first
    std::function<void(int)> onChange;  // called with the index when the player has pressed a button

    const std::vector<T>& Values() const { return values_; }
    void SetValues(std::vector<T> values) {
        values_ = std::move(values);
        if (index_ < 0 || index_ >= Count()) SetIndex(0);
    }

    int Index() const { return index_; }  // -1: nothing was chosen yet
    void SetIndex(int index) {
        if (allowCyclingThrough && !values_.empty()) index = index < 0 ? Count() - 1 : index % Count();
        if (index < 0 || index >= Count()) return;
        index_ = index;
        UpdateValue(values_[static_cast<std::size_t>(index)]);
        if (allowCyclingThrough) return;
        btnNext->SetInteractable(index < Count() - 1);
        btnPrevious->SetInteractable(index > 0);
    }
    void Next() { Step(1); }
    void Previous() { Step(-1); }

    void Created() {
        clicks_ += btnNext->onClick.Connect([this] { Next(); });
        clicks_ += btnPrevious->onClick.Connect([this] { Previous(); });
    }

protected:
    virtual void UpdateValue(const T& value) = 0;  // shows the value

private:
    int Count() const { return static_cast<int>(values_.size()); }
    void Step(int by) {
        SetIndex(index_ + by);
        if (onChange) onChange(index_);
    }

    std::vector<T> values_;
    int index_ = -1;
    Subscriptions clicks_;
};

// Choices in the player's language: rows of a text table.
class SelectorWidget : public BaseSelectorWidget<std::string> {
public:
    Ref<LocalizeText> label;
    PARTS_FROM(BaseSelectorWidget<std::string>, label)
    std::string LocTable;

protected:
    void UpdateValue(const std::string& value) override { label->SetId(LocTable, value); }
};

// Choices that are shown as they are.
class SelectorTextWidget : public BaseSelectorWidget<std::string> {
public:
    Ref<Label> text;
    PARTS_FROM(BaseSelectorWidget<std::string>, text)

protected:
    void UpdateValue(const std::string& value) override { text->SetText(value); }
};

class ColorSelectorWidget : public BaseSelectorWidget<Color> {
public:
    Ref<Graphic> label;
    PARTS_FROM(BaseSelectorWidget<Color>, label)

protected:
    void UpdateValue(const Color& value) override { label->SetColor(value); }
};

// Shows only the direct child of that name: "locked", "owned".
class StateSelector : public Component {
public:
    void SetState(std::string state);
    MESSAGES(SetState)
};

}  // namespace Corvane
