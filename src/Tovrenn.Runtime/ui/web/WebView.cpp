/*
 * Keeps a history of addresses and shows the last one as text. Load starts the history anew,
 * Follow adds a tapped link and GoBack removes the last entry; each then calls Fetch, whose result
 * goes to Show. Fetch and Show need at least one entry in pages_, which GoBack preserves.
 */
#include "Tovrenn.Runtime/ui/web/WebView.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/web/WebText.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {
namespace {

// Patterns come from the servers: an invalid one is logged and matches nothing.
LinkPattern Compile(const std::string& pattern) {
    try {
        return LinkPattern(pattern);
    } catch (const Error& error) {
        DebugLogger::LogException(error);
        return {};
    }
}

}  // namespace

void WebView::Created() {
    click_ = page->onClick.Connect([this](Vec3, const std::string& number) {
        const auto index = static_cast<std::size_t>(std::stoul(number));
        // The copy stays valid if links_ is replaced while Follow runs.
        if (index < links_.size()) Follow(std::string(links_[index]));
    });
}

void WebView::SetURLPatterns(const std::string& allow, const std::string& deny, const std::string& hook) {
    allow_ = Compile(allow), deny_ = Compile(deny), hook_ = Compile(hook);
}

void WebView::Load(const std::string& address) {
    pages_ = {address};
    Fetch();
}

bool WebView::GoBack() {
    if (!CanGoBack()) return false;
    pages_.pop_back();
    Fetch();
    return true;
}

void WebView::Follow(const std::string& link) {
    if (!link.starts_with("http")) return;
    // The hook comes first, so a link that also matches `deny` still leaves the game. Without an
    // allow pattern, `deny` alone decides about the rest.
    if (hook_.Finds(link)) return onHooked(link);
    if (deny_.Finds(link) || (allow_ && !allow_.Finds(link))) return;
    pages_.push_back(link);
    Fetch();
}

void WebView::Fetch() {
    // An earlier load must not finish later, or Show would resolve its links against the wrong
    // address.
    loading_.Stop();
    loading_ = StartRoutine(System::GetURL(
        pages_.back(), [this](const std::string& html) { Show(html); },
        [this](const std::string&) { Show("<p>" + Localisation::GetLocaleText("gui", "page_missing")); }));
}

void WebView::Show(const std::string& html) {
    WebText read = WebText::Read(html, pages_.back());
    links_ = std::move(read.links);
    page->Object().Get<Label>()->SetText(read.text);
    scroll->SetNormalizedPosition({0, 1});
    onLoaded();
}

ELEMENT(WebView);

}  // namespace Korrund
