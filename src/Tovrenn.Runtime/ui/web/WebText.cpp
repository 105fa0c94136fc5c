/*
 * Converts HTML into text with the label's own tags in one pass, without building a tree. Read
 * cuts the page into text and tags and hands them in order to a Reader, which appends to page.text
 * and collects the addresses. The end of the text written so far decides which blanks and line
 * breaks are still needed. ResolveLink completes each address against the page's own.
 */
#include "Tovrenn.Runtime/ui/web/WebText.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <utility>

#include "Engine/Text/Markup.h"
#include "base/Text.h"

namespace Korrund {
namespace {

constexpr std::string_view blanks = " \t\r\n";

bool IsOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::ranges::find(names, name) != names.end();
}

// Writes a code point as UTF-8 in one to four bytes. The lead byte holds the top bits and each
// further byte six more: 0x2019 becomes e2 80 99.
void AddCharacter(std::string& out, std::uint32_t code) {
    const auto add = [&](std::uint32_t byte) { out += static_cast<char>(byte); };
    if (code < 0x80) return add(code);
    if (code < 0x800) return add(0xc0 | code >> 6), add(0x80 | (code & 63));
    if (code < 0x10000) return add(0xe0 | code >> 12), add(0x80 | (code >> 6 & 63)), add(0x80 | (code & 63));
    add(0xf0 | code >> 18), add(0x80 | (code >> 12 & 63)), add(0x80 | (code >> 6 & 63)), add(0x80 | (code & 63));
}

// Decodes "&amp;", "&#8217;" and "&#x2019;". Unknown entities stay as they are.
std::string DecodeEntities(std::string_view text) {
    constexpr std::pair<std::string_view, std::uint32_t> names[] = {
        {"amp", '&'},      {"lt", '<'},       {"gt", '>'},       {"quot", '"'},      {"apos", '\''},
        {"nbsp", 0xa0},    {"ndash", 0x2013}, {"mdash", 0x2014}, {"hellip", 0x2026}, {"lsquo", 0x2018},
        {"rsquo", 0x2019}, {"ldquo", 0x201c}, {"rdquo", 0x201d}, {"bull", 0x2022}};
    constexpr std::size_t longest = 16;  // maximum length from "&" to ";"
    std::string out;
    for (std::size_t at = 0; at < text.size(); at++) {
        const std::size_t length = text[at] == '&' ? text.substr(at, longest).find(';') : text.npos;
        const std::string_view name = length == text.npos ? "" : text.substr(at + 1, length - 1);
        std::uint32_t code = 0;
        if (name.starts_with('#')) {
            const bool hex = name.starts_with("#x") || name.starts_with("#X");
            std::from_chars(name.data() + (hex ? 2 : 1), name.data() + name.size(), code, hex ? 16 : 10);
            // Surrogates and values above 0x10ffff have no valid UTF-8 form. They become 0, as
            // does a number that can't be read, and 0 means that the "&" is kept as plain text.
            if (code > 0x10ffff || (code >= 0xd800 && code < 0xe000)) code = 0;
        } else if (const auto* known = std::ranges::find(names, name, [](const auto& one) { return one.first; });
                   known != std::end(names)) {
            code = known->second;
        }
        if (!code) {
            out += text[at];
            continue;
        }
        AddCharacter(out, code);
        at += length;
    }
    return out;
}

bool IsBlank(char c) {
    return blanks.find(c) != blanks.npos;
}

// Returns the address in a tag such as <a class="x" href="…">.
std::string TargetOf(std::string_view tag) {
    constexpr std::string_view name = "href=";
    const std::size_t found = LowerCase(tag).find(name);
    // A blank must come before the name, so "data-href=" isn't taken for it.
    if (found == tag.npos || found == 0 || !IsBlank(tag[found - 1])) return {};
    std::string_view value = tag.substr(found + name.size());
    const bool quoted = value.starts_with('"') || value.starts_with('\'');
    const std::size_t end = quoted ? value.find(value.front(), 1) : value.find_first_of(blanks);
    value = value.substr(0, end);
    return DecodeEntities(value.substr(quoted));
}

class Reader {
public:
    explicit Reader(std::string_view address) : address_(address) {}

    void Text(std::string_view raw) {
        if (!skipped_.empty()) return;
        // Entities are decoded first and markup is escaped last, so "&lt;b&gt;" shows up as the
        // characters <b> and doesn't make the label bold.
        const std::string text = DecodeEntities(raw);
        std::string words;
        for (const char c : text) {
            const bool blank = IsBlank(c);
            // Runs of blanks shrink to one space. A blank at the start of `words` is compared with
            // the end of the page's text, so a space or line break there isn't followed by another
            // space.
            if (blank && (words.empty() ? AtBlank() : words.back() == ' ')) continue;
            words += blank ? ' ' : c;
        }
        page.text += EscapeMarkup(words);
    }

    void Tag(std::string_view tag) {
        const bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        const std::string name = LowerCase(tag.substr(0, tag.find_first_of(" \t\r\n/")));
        if (!skipped_.empty()) {
            if (closes && name == skipped_) skipped_.clear();
        } else if (IsOneOf(name, {"script", "style", "head", "title"})) {
            if (!closes) skipped_ = name;
        } else if (IsOneOf(name, {"h1", "h2", "h3"})) {
            // The closing tags go before the break. After it they would hide the line breaks from
            // the next call of Break, which counts them at the end of the text.
            if (closes) page.text += "</b></size>";
            Break(2);
            if (!closes) page.text += "<size=130%><b>";
        } else if (IsOneOf(name, {"b", "strong"})) {
            page.text += closes ? "</b>" : "<b>";
        } else if (name == "a") {
            Link(closes ? "" : TargetOf(tag));
        } else if (name == "li") {
            Break(1);
            if (!closes) page.text += "• ";
        } else if (name == "br") {
            page.text += '\n';
        } else if (IsOneOf(name, {"p", "ul", "ol", "table", "section", "article"})) {
            Break(2);
        } else if (IsOneOf(name, {"div", "tr", "header", "footer", "h4", "h5", "h6"})) {
            Break(1);
        }
    }

    WebText page;

private:
    bool AtBlank() const { return page.text.empty() || page.text.back() == ' ' || page.text.back() == '\n'; }

    // Makes sure that the text ends in at least `count` line breaks, except at its start.
    void Break(std::size_t count) {
        while (page.text.ends_with(' ')) page.text.pop_back();
        if (page.text.empty()) return;
        const std::size_t last = page.text.find_last_not_of('\n');
        // With `count` 2, the text "abc" and one line break has size 4 and `last` 2, so `there` is
        // 1 and one more is added. The breaks of nested blocks thus don't add up.
        const std::size_t there = page.text.size() - (last == std::string::npos ? 0 : last + 1);
        if (there < count) page.text.append(count - there, '\n');
    }

    void Link(const std::string& target) {
        // Closes an open link at its end tag and also when another link starts without one. An
        // anchor without an address opens nothing, so its end tag adds nothing.
        if (std::exchange(inLink_, !target.empty())) page.text += "</link></style>";
        if (!inLink_) return;
        page.text += "<style=Link><link=" + std::to_string(page.links.size()) + ">";
        page.links.push_back(ResolveLink(address_, target));
    }

    const std::string_view address_;
    std::string skipped_;  // name of the element whose content is being skipped
    bool inLink_ = false;
};

}  // namespace

WebText WebText::Read(std::string_view html, std::string_view address) {
    Reader reader(address);
    while (!html.empty()) {
        const std::size_t open = std::min(html.find('<'), html.size());
        reader.Text(html.substr(0, open));
        html.remove_prefix(open);
        if (html.empty()) break;
        const bool comment = html.starts_with("<!--");
        const std::size_t close = html.find(comment ? "-->" : ">");
        // An unfinished tag or comment ends the reading; the text before it is kept.
        if (close == html.npos) break;
        if (!comment) reader.Tag(html.substr(1, close - 1));
        html.remove_prefix(close + (comment ? 3 : 1));
    }
    while (reader.page.text.ends_with('\n') || reader.page.text.ends_with(' ')) reader.page.text.pop_back();
    return std::move(reader.page);
}

std::string ResolveLink(std::string_view page, std::string_view link) {
    const std::size_t colon = link.find(':');
    // A colon before the first "/", "?" or "#" ends a scheme, as in "mailto:", so the link is
    // already complete.
    if (colon != link.npos && colon < link.find_first_of("/?#")) return std::string(link);
    const std::size_t host = page.find("://");
    if (host == page.npos) return std::string(link);
    if (link.starts_with("//")) return std::string(page.substr(0, host + 1)).append(link);
    page = page.substr(0, page.find_first_of("?#"));
    const std::size_t path = std::min(page.find('/', host + 3), page.size());
    if (link.starts_with('/')) return std::string(page.substr(0, path)).append(link);
    if (link.starts_with('#') || link.starts_with('?')) return std::string(page).append(link);
    const std::size_t folder = page.rfind('/');
    // From /a/b the link "c" leads to /a/c. If the page has only a host, its last "/" belongs to
    // "://", and `path` keeps the host from being cut off.
    const std::string before(page.substr(0, std::max(folder, path)));
    return before + "/" + std::string(link);
}

}  // namespace Korrund
