#include "Tovrenn.Runtime/ui/web/WebView.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/web/WebText.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

constexpr std::size_t longestLink = 2000;  // bytes; longer ones could keep a pattern busy for long

// A pattern comes from the servers: a broken one is told and says nothing.
std::optional<std::regex> Compile(const std::string& pattern) {
    try {
        if (!pattern.empty()) return std::regex(pattern);
    } catch (const std::regex_error& error) {
        Corvane::DebugLogger::LogException(error);
    }
    return {};
}

bool Finds(const std::optional<std::regex>& pattern, const std::string& link) {
    return pattern && std::regex_search(link, *pattern);
}

}  // namespace

void WebView::Created() {
    click_ = page->onClick.Connect([this](Corvane::Vec3, const std::string& number) {
        const auto index = static_cast<std::size_t>(std::stoul(number));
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
    if (link.size() > longestLink || !link.starts_with("http")) return;
    if (Finds(hook_, link)) return onHooked(link);
    if (Finds(deny_, link) || (allow_ && !Finds(allow_, link))) return;
    pages_.push_back(link);
    Fetch();
}

void WebView::Fetch() {
    loading_.Stop();
    loading_ = StartRoutine(Corvane::System::GetURL(
        pages_.back(), [this](const std::string& html) { Show(html); },
        [this](const std::string&) { Show("<p>" + Corvane::Localisation::GetLocaleText("gui", "page_missing")); }));
}

void WebView::Show(const std::string& html) {
    WebText read = WebText::Read(html, pages_.back());
    links_ = std::move(read.links);
    page->Object().Get<Corvane::Label>()->SetText(read.text);
    scroll->SetNormalizedPosition({0, 1});
    onLoaded();
}

ELEMENT(WebView);

}  // namespace Korrund
