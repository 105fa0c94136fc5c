// ./play --view GalleryPopups: screens of each kind, with buttons that open the common popups.

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/popups/CancelPresenter.h"
#include "Tovrenn.Runtime/ui/popups/ExceptionPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "base/Files.h"

namespace Korrund {
namespace {

// These add nothing to AnimatorView. They are separate types so that each can be registered as a
// view and chosen as the template argument of GalleryPresenter.
class GalleryPage : public AnimatorView {};
class GalleryFull : public AnimatorView {};
class GalleryBlurred : public AnimatorView {};
VIEW(GalleryPage);
VIEW(GalleryFull);
VIEW(GalleryBlurred);

std::string Text(std::string_view id) {
    return Localisation::GetLocaleText("gallery", id);
}

// Declared early because the two need each other: GalleryPresenter::Open calls MakePopup, which in
// turn creates further GalleryPresenters for the full and blurred screens.
std::shared_ptr<PresenterBase> MakePopup(IViewManager& views, const std::string& name, const SceneObject& button);

// Each button opens the popup whose name it has.
template <template <class> class Kind, class View>
class GalleryPresenter : public Kind<View> {
public:
    explicit GalleryPresenter(IViewManager& views) : Kind<View>(views) {}

protected:
    // Connects the buttons that exist when the view opens. The connections are kept in
    // untilClosed, since their handlers use this presenter and its buttons.
    void OnViewOpened() override {
        for (Button* button : this->view->Object().template GetAllInChildren<Button>())
            this->untilClosed += button->onClick.Connect([this, button] { Open(button->Object()); });
    }

private:
    void Open(const SceneObject& button) {
        // A null result means that there is no popup to show, as for the alerts or an unknown
        // name.
        if (auto popup = MakePopup(this->Views(), button.Name(), button)) popup_.Show(popup);
        if (button.Name() != "interrupted") return;
        // One second after the question, a message interrupts it. The presenter may be gone by
        // then, so the weak pointer is tested before this is used. That needs a presenter owned by
        // a shared_ptr, which make_shared provides.
        CoroutineHolder::Yield(Seconds(1), [weak = this->weak_from_this(), this] {
            if (!weak.expired()) message_.Show(std::make_shared<MessagePresenter>(this->Views(), Text("interruption")));
        });
    }
    // The interrupting message has a slot of its own, apart from that of the question.
    PopupSlot popup_{*this}, message_{*this};
};

// Gives Presenter the form with a single type parameter that GalleryPresenter expects for Kind.
template <class View>
using Plain = Presenter<View>;

std::shared_ptr<PresenterBase> MakePopup(IViewManager& views, const std::string& name, const SceneObject& button) {
    if (name == "message") return std::make_shared<MessagePresenter>(views, Text("message"), "https://example.com");
    if (name == "question" || name == "interrupted") return std::make_shared<QueryPresenter>(views, Text("question"));
    if (name == "cancel") return std::make_shared<CancelPresenter>(views, Text("waiting"));
    if (name == "error") return std::make_shared<ExceptionPresenter>(views, Error("Exception of type Pond"));
    if (name == "full") return std::make_shared<GalleryPresenter<FullScreenPresenter, GalleryFull>>(views);
    if (name == "blurred") return std::make_shared<GalleryPresenter<BlurPresenter, GalleryBlurred>>(views);
    if (name == "loading") {
        const auto loading = std::make_shared<LoadingPresenter>(views, Text("waiting"));
        // The routine holds its own shared_ptr, so Stop has a living object after four seconds
        // even if the popup was let go earlier.
        CoroutineHolder::Yield(Seconds(4), [loading] { loading->Stop(); });
        return loading;
    }
    if (name == "tip" || name == "longTip") {
        // The button's name is also the key of its text in the gallery table.
        TooltipData data{.locTable = "gallery", .locId = name};
        data.position = Utilities::GetScreenPosition(button);
        return std::make_shared<TooltipPresenter>(views, data);
    }
    // The three alerts are shown right here and then fall through to the null result.
    if (name == "alert") FloatingAlert::ShowAlert(Text("alert"));
    if (name == "done") FloatingAlert::ShowValidation(Text("done"));
    if (name == "failed") FloatingAlert::ShowError(Text("failed"));
    return nullptr;
}

class GalleryPopups : public Component {
public:
    void Started() {
        // Alerts are opened before the page whose buttons raise them.
        FloatingAlert::Open();
        page_ = std::make_shared<GalleryPresenter<Plain, GalleryPage>>(views_);
        page_->Present();
    }
    void Update() {
        if (Input::BackPressed()) views_.Quit();
    }

private:
    // The order matters: views_ is built from loader_, and page_ uses views_. Members are
    // destroyed in reverse, so the page goes first and the loader last.
    ResourcesLoader loader_{ProgramFolder() / "content"};
    ViewManager views_{loader_};
    Owned<PresenterBase> page_;
};
ELEMENT(GalleryPopups);

}  // namespace
}  // namespace Korrund
