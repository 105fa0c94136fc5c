// The cost of a text that changes every frame, compared with the bare layout of the same text by Pango.
#include <benchmark/benchmark.h>
#include <pango/pangoft2.h>

#include <fstream>

#include "Engine/Text/Fonts.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/Typesetter.h"
#include "bench/Allocations.h"
#include "tests/Places.h"

namespace Corvane {
namespace {

// Has five digits for any number from 0 up, so the text changes but its length doesn't: 23456
// gives "13456 gold".
std::string Counter(int number) {
    return std::to_string(10000 + number % 10000) + " gold";
}

// The number in front makes each text a new one. Whole sentences of 56 characters follow until
// there are at least 700, so number 1 gives 1 + 13 * 56 = 729.
std::string Paragraph(int number) {
    std::string text = std::to_string(number);
    while (text.size() < 700) text += " Lanterns drift over the fen while the frogs keep watch.";
    return text;
}

// The second field of statm is the resident memory of the process in pages. The factor assumes
// pages of 4 KB, and if the file can't be read the result is 0.
double MemoryInKb() {
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return static_cast<double>(resident) * 4;
}

// One word of at least 13,000 digits without a space, so there is no ordinary place to break a
// line.
std::string Pasted(int number) {
    std::string text = std::to_string(number);
    while (text.size() < 13'000) text += "0011223344";
    return text;
}

// The text function is a template argument, so one body serves each kind of text.
template <auto Text>
void TextPango(benchmark::State& state) {
    PangoFontMap* map = pango_ft2_font_map_new();
    PangoContext* context = pango_font_map_create_context(map);
    PangoLayout* layout = pango_layout_new(context);
    PangoFontDescription* font = pango_font_description_from_string("Sans 26px");
    pango_layout_set_font_description(layout, font);
    // Pango counts in fractions of a pixel, PANGO_SCALE to each. The width of 900 pixels matches
    // the box in TextOurs.
    pango_layout_set_width(layout, 900 * PANGO_SCALE);
    int number = 0;
    for (auto _ : state) {
        const std::string text = Text(++number);
        pango_layout_set_text(layout, text.data(), static_cast<int>(text.size()));
        PangoRectangle size;
        // Pango lays out a text only when a result is asked for, so without this call the loop
        // would measure little more than copying.
        pango_layout_get_extents(layout, nullptr, &size);
        benchmark::DoNotOptimize(size);
    }
    pango_font_description_free(font);
    g_object_unref(layout);
    g_object_unref(context);
    g_object_unref(map);
}
BENCHMARK(TextPango<Counter>);
BENCHMARK(TextPango<Paragraph>);
BENCHMARK(TextPango<Pasted>);

// Everything is drawn: letters, their outlines, and the edge below them.
template <auto Text>
void TextOurs(benchmark::State& state) {
    Fonts::Open({Places::Fonts()});
    {
        // The enclosing block ends this object and the picture before the fonts are reset.
        const GlyphAtlas::AtOnce atOnce;
        const TextStyle& style = TextStyle::Find("d6.inked");
        const TextBox box{.area = {0, 0, 900, 1000}};
        TextPicture picture;
        RichText rich;
        // Warms up with the numbers 0 to 199, so that all digits have occurred before memory and
        // allocations are read. The measured loop reuses the same text and picture objects.
        for (int number = 0; number < 200; number++) {
            rich.text = Text(number);
            Typesetter::LayOut(rich, style, box, picture);
        }
        const double memory = MemoryInKb();
        const std::size_t before = Allocations();
        int number = 0;
        for (auto _ : state) {
            rich.text = Text(++number);
            Typesetter::LayOut(rich, style, box, picture);
        }
        state.counters["allocations"] =
            static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations());
        // Growth of the whole process since the warm-up, which is negative if memory was given
        // back.
        state.counters["KB more"] = MemoryInKb() - memory;
    }
    Fonts::Reset();
}
BENCHMARK(TextOurs<Counter>);
BENCHMARK(TextOurs<Paragraph>);

// The places between all letters, which a text field asks for at each key.
template <auto Text>
void TextCarets(benchmark::State& state) {
    Fonts::Open({Places::Fonts()});
    // A single line that doesn't wrap, however long the text is.
    const TextBox box{.area = {0, 0, 900, 100}, .wrap = false, .fit = TextFit::Free};
    int number = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(Typesetter::Carets({Text(++number), {}}, TextStyle::Find("field"), box));
    Fonts::Reset();
}
BENCHMARK(TextCarets<Counter>);
BENCHMARK(TextCarets<Paragraph>);
BENCHMARK(TextCarets<Pasted>);

// Uses letters that haven't been rendered yet.
void TextNewGlyphs(benchmark::State& state) {
    RichText rich;
    // The 94 printable ASCII characters without the space. The last one is 126, so a signed char
    // can still step past it and end the loop.
    for (char letter = '!'; letter <= '~'; letter++) rich.text += letter;
    const TextBox box{.area = {0, 0, 9000, 100}};
    TextPicture picture;
    for (auto _ : state) {
        state.PauseTiming();
        // Opened again in each iteration while the clock stands still, so that the letters have to
        // be rendered anew.
        Fonts::Open({Places::Fonts()});
        // Measures the same text untimed, which leaves what measuring alone has to prepare out of
        // the result.
        Typesetter::Measure(rich, TextStyle());
        state.ResumeTiming();
        const GlyphAtlas::AtOnce atOnce;
        Typesetter::LayOut(rich, TextStyle(), box, picture);
    }
    state.counters["glyphs"] = static_cast<double>(rich.text.size());
    Fonts::Reset();
}
BENCHMARK(TextNewGlyphs)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Corvane
