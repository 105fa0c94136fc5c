#include "content/Carving.h"

#include <cctype>
#include <charconv>
#include <sstream>

#include "base/Error.h"
#include "content/Surface.h"

namespace Corvane {
namespace {

std::string Number(double value) {
    std::ostringstream text;
    text << value;
    return text.str();
}

class PathReader {
public:
    explicit PathReader(std::string_view path) : rest_(path) {}

    bool AtEnd() {
        rest_.remove_prefix(std::min(rest_.find_first_not_of(" ,\t\r\n"), rest_.size()));
        return rest_.empty();
    }
    // Without a new letter, the last command is repeated; a repeated move draws lines.
    char Command() {
        if (!std::isalpha(static_cast<unsigned char>(rest_.front())))
            return command_ == 'M' ? 'L' : command_ == 'm' ? 'l' : command_ == 'z' || command_ == 'Z' ? '?' : command_;
        command_ = rest_.front();
        rest_.remove_prefix(1);
        return command_;
    }
    // The flags of an arc are single digits, which may be followed by the next number without a space.
    double Next(bool isFlag) {
        double value = 0;
        if (AtEnd()) throw Error("a path ends too early");
        const auto read = std::from_chars(rest_.data(), rest_.data() + (isFlag ? 1 : rest_.size()), value);
        if (read.ec != std::errc()) throw Error("a path lacks a number");
        rest_.remove_prefix(static_cast<std::size_t>(read.ptr - rest_.data()));
        return value;
    }

private:
    std::string_view rest_;
    char command_ = '?';
};

int ArgumentsOf(char kind) {
    constexpr std::string_view kinds = "zhvmltsqca";
    constexpr int counts[] = {0, 1, 1, 2, 2, 2, 4, 4, 6, 7};
    if (kinds.find(kind) == std::string_view::npos) throw Error("a path has an unknown command");
    return counts[kinds.find(kind)];
}

}  // namespace

std::vector<std::string> SeparateOutlines(std::string_view path) {
    std::vector<std::string> outlines;
    double x = 0, y = 0, startX = 0, startY = 0;
    for (PathReader reader(path); !reader.AtEnd();) {
        const char command = reader.Command(), kind = static_cast<char>(std::tolower(command));
        std::vector<double> numbers;
        for (int i = 0; i < ArgumentsOf(kind); i++) numbers.push_back(reader.Next(kind == 'a' && (i == 3 || i == 4)));
        const double keep = command == kind ? 1 : 0;  // lower-case commands are relative to the previous point
        if (kind == 'z') x = startX, y = startY;
        if (kind == 'h') x = x * keep + numbers[0];
        if (kind == 'v') y = y * keep + numbers[0];
        if (numbers.size() >= 2) x = x * keep + numbers.rbegin()[1], y = y * keep + numbers.back();
        if (kind == 'm') {
            outlines.push_back("M" + Number(startX = x) + "," + Number(startY = y));
            continue;
        }
        if (outlines.empty()) throw Error("a path begins with a move");
        outlines.back() += command;
        for (std::size_t i = 0; i < numbers.size(); i++) outlines.back() += (i ? "," : "") + Number(numbers[i]);
    }
    return outlines;
}

void MeasureCarving(Values& values, const Silhouettes& silhouettes) {
    constexpr int side = 512;
    const Silhouettes::Layers& layers = silhouettes.Find(values.at("art"));
    const Drawing plain{
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 512 512'>" + Draw(layers, "#000") + "</svg>", side, side};
    const Surface::Area box = Render(plain, 1, side, side).Covered();
    std::string &face = values["face"], &body = values["body"];
    for (const std::string& layer : layers) face += layer;
    for (const std::string& outline : SeparateOutlines(face)) body += outline + " ";

    const double height = std::stod(values.at("h")), scale = height / box.height;
    const double across = values["look"] == "left" ? -scale : scale;  // all figures must look to the right
    values["place"] = "scale(" + Number(across) + " " + Number(scale) + ") translate(" +
                      Number(-box.x - box.width * std::stod(values.at("middle"))) + " " + Number(-box.y - box.height) +
                      ")";
    values["crown"] = Number(box.y);
    values["sole"] = Number(box.y + box.height);
    const double cut = 0.026 * box.height, ink = (2.4 + height / 42) / scale;
    values["grown"] = Number(2 * cut);
    values["inked"] = Number(2 * (cut + ink));
    values["depth"] = Number(0.05 * box.height);
    values["rim"] = Number(0.028 * box.height);
}

}  // namespace Corvane
