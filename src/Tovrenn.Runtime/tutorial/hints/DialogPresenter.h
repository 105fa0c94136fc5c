#pragma once

#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueDialogs.h"

namespace Korrund {

// Shows a list of dialog steps. `args` replace "{0}" … in every sentence.
class DialogPresenter : public Presenter<FtueDialogs> {
public:
    DialogPresenter(IViewManager& views, std::vector<DialogStep> dialogs, std::vector<Value> args = {})
        : Presenter(views), dialogs_(std::move(dialogs)), args_(std::move(args)) {}

protected:
    void Setup() override {
        view->Dialog = dialogs_;
        view->Args = args_;
    }

private:
    const std::vector<DialogStep> dialogs_;
    const std::vector<Value> args_;
};

}  // namespace Korrund
