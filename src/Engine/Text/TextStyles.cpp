#include <string>
#include <vector>

#include "Engine/Text/TextStyle.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct Row {
    std::string_view name;
    TextFace face;
    float size, lineHeight;
    std::uint32_t color;  // 0xrrggbb
    float outline = 0, drop = 0;
    std::uint32_t outlineColor = 0;
};

constexpr auto display = TextFace::Display, body = TextFace::Body;
constexpr std::uint32_t onDark = 0xfff6df, onPaper = 0x17323f, onAmber = 0x4d2405, light = 0xfffdf2, ink = 0x0a1f2c;

// The sizes of the theme, plain and with ink around them for pictures and bars; then what stands on a plate has the
// plate's name.
constexpr Row rows[] = {
    {"d1", display, 128, 1, onDark},
    {"d2", display, 88, 1, onDark},
    {"d3", display, 60, 1.05f, onDark},
    {"d4", display, 46, 1.05f, onDark},
    {"d5", display, 38, 1.05f, onDark},
    {"d6", display, 30, 1, onDark},
    {"t1", body, 40, 1.35f, onDark},
    {"t2", body, 34, 1.35f, onDark},
    {"t3", body, 28, 1.3f, onDark},
    {"verdict.shade", display, 176, 1, ink, 24, 18, ink},
    {"verdict.edge", display, 176, 1, 0x1f6878, 14, 10, 0x1f6878},
    {"verdict.board", display, 176, 1, 0x3b9aa4, 14, 0, 0x3b9aa4},
    {"verdict.lip", display, 176, 1, onDark, 6, 1, ink},
    {"verdict", display, 176, 1, onDark},
    {"d1.inked", display, 128, 1, onDark, 4, 3, ink},
    {"d2.inked", display, 88, 1, onDark, 4, 3, ink},
    {"d3.inked", display, 60, 1.05f, onDark, 4, 3, ink},
    {"d4.inked", display, 46, 1.05f, onDark, 4, 3, ink},
    {"d5.inked", display, 38, 1.05f, onDark, 4, 3, ink},
    {"d6.inked", display, 30, 1, onDark, 3, 2, ink},

    {"button.primary", display, 46, 1.05f, onAmber, 0, 3, 0xfff3b8},
    {"button.secondary", display, 46, 1.05f, light, 2.5f, 2.5f, 0x0a4a58},
    {"button.danger", display, 46, 1.05f, light, 2.5f, 2.5f, 0x7f1719},
    {"button.quiet", display, 46, 1.05f, onDark, 2.5f, 2.5f, 0x0f3444},
    {"button.off", display, 46, 1.05f, 0xdbe5e4, 0, 3, 0x475e67},
    {"board.title", display, 60, 1.05f, 0xfffaf0, 0, 4, 0x0f3747},
    {"sheet", body, 40, 1.35f, onPaper},
    {"row", display, 38, 1.05f, onDark},
    {"row.paper", display, 38, 1.05f, onPaper},
    {"row.me", display, 38, 1.05f, onAmber},
    {"tab", display, 38, 1.05f, 0xb9dcd6},
    {"tab.on", display, 38, 1.05f, onPaper},
    {"segment", display, 38, 1.05f, 0xa9d2cf},
    {"segment.paper", display, 38, 1.05f, 0x7d6840},
    {"segment.on", display, 38, 1.05f, onAmber},
    {"badge", display, 30, 1, 0xffffff},
    {"badge.new", display, 30, 1, 0x2f4d07},
    {"chip", display, 30, 1, onDark},
    {"pill", display, 38, 1.05f, 0xffffff, 3, 2, ink},
    {"bar", display, 30, 1, 0xffffff, 3, 2, ink},
    {"tooltip", body, 28, 1.3f, onDark},
    {"field", body, 40, 1.35f, onPaper},
};

std::vector<TextStyle> MakeStyles() {
    std::vector<TextStyle> styles;
    for (const Row& row : rows) {
        const Color color = Color::FromHex(row.color << 8 | 255);
        styles.push_back({row.face, row.size, row.lineHeight, 0, color, color, row.outline, row.drop,
                          Color::FromHex(row.outlineColor << 8 | 255)});
    }
    return styles;
}

}  // namespace

const TextStyle& TextStyle::Find(std::string_view name) {
    static const std::vector<TextStyle> styles = MakeStyles();
    for (std::size_t i = 0; i < styles.size(); i++)
        if (rows[i].name == name) return styles[i];
    LOG_WARNING("no text style " + std::string(name));
    return styles[7];
}

}  // namespace Corvane
