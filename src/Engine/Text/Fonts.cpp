/*
 * Sets up Fontconfig and Pango with typefaces from given folders, without the system's font
 * configuration. `fontSources` says what to load; `fonts` holds what was built from it.
 * PangoFonts::Context builds it on first use, and a change of the fallbacks unloads it so that the
 * next use builds it anew. Find translates a font that Pango chose into a typeface and a size, and
 * remembers the answer.
 */
#include "Engine/Text/Fonts.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-fontmap.h>
#include <pango/pangoft2.h>

#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Mirroring.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/Label.h"
#include "Engine/Text/PangoFonts.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Text/Typefaces.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

struct Fallback {
    std::filesystem::path file;
    std::shared_ptr<FcPattern> pattern;
    std::string family;
    float scale;
};
struct {
    std::optional<std::vector<std::filesystem::path>> folders;  // empty: the folder beside the program
    std::vector<Fallback> fallbacks;
} fontSources;

// Created from `fontSources` when a text is first laid out.
struct {
    FcConfig* config = nullptr;
    PangoFontMap* map = nullptr;
    // Null while nothing is loaded; the functions below test this field for it.
    PangoContext* context = nullptr;
    // Indexed by TextFace, so the list in LoadFonts must keep the order of that enum.
    std::array<PangoFontDescription*, 3> faces{};
    std::unordered_map<PangoFont*, RunFont> runFonts;  // each holds its font
} fonts;

// Outside `fonts` and `fontSources`, so it outlasts an unloading and a Reset.
std::string language = "en";

// Emoji are pictures of one size: the last rule has them scaled to the size that was asked for.
constexpr const char* configHead = R"(<?xml version="1.0"?><fontconfig>
<cachedir prefix="xdg">fontconfig</cachedir>
<match target="font">
  <test name="outline" compare="eq"><bool>false</bool></test>
  <test name="scalable" compare="eq"><bool>true</bool></test>
  <edit name="pixelsizefixupfactor" mode="assign"><divide>
    <name target="pattern">pixelsize</name><name target="font">pixelsize</name></divide></edit>
  <edit name="matrix" mode="assign"><times><name>matrix</name><matrix>
    <name>pixelsizefixupfactor</name><double>0</double><double>0</double><name>pixelsizefixupfactor</name>
  </matrix></times></edit>
  <edit name="size" mode="assign"><divide><name>size</name><name>pixelsizefixupfactor</name></divide></edit>
</match></fontconfig>)";

// For a family and its size in percent.
constexpr const char* scaleRule = R"(<fontconfig><match target="font">
  <test name="family" compare="eq"><string>%s</string></test>
  <edit name="pixelsize" mode="assign"><times><name>pixelsize</name><divide><double>%d</double><double>100</double>
  </divide></times></edit>
</match></fontconfig>)";

// Hinting would move letters differently at each size, but layouts are scaled.
void TurnHintingOff(FcPattern* pattern, gpointer) {
    // Adding only appends, and the first value is the one that counts, so the old one must go.
    FcPatternDel(pattern, FC_HINTING);
    FcPatternAddBool(pattern, FC_HINTING, FcFalse);
}

// The emoji's family isn't named: digits and blanks would come from it. Fontconfig finds it unasked.
PangoFontDescription* NewDescription(std::string families, PangoWeight weight) {
    // An earlier family is preferred for a letter, so the order of the fallbacks matters. The list
    // is fixed here: a later change needs new descriptions.
    for (const Fallback& fallback : fontSources.fallbacks) families += "," + fallback.family;
    PangoFontDescription* description = pango_font_description_new();
    pango_font_description_set_family(description, families.c_str());
    pango_font_description_set_weight(description, weight);
    pango_font_description_set_absolute_size(description, GlyphAtlas::FieldSize * PANGO_SCALE);
    return description;
}

void UseLanguage() {
    pango_context_set_language(fonts.context, pango_language_from_string(language.c_str()));
    pango_context_set_base_dir(fonts.context, Fonts::RightToLeft() ? PANGO_DIRECTION_RTL : PANGO_DIRECTION_LTR);
}

// Must run before the fallbacks are added: one of the same family would hide that the typeface is
// missing.
void WarnOfMissingFamilies() {
    for (const char* family : {"Sansita", "Rubik"}) {
        FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, nullptr);
        FcObjectSet* none = FcObjectSetBuild(FC_FILE, nullptr);
        FcFontSet* found = FcFontList(fonts.config, wanted, none);
        if (!found->nfont)
            LOG_ERROR(std::string("the typeface ") + family + " is missing or damaged: a fallback font is used");
        FcFontSetDestroy(found);
        FcObjectSetDestroy(none);
        FcPatternDestroy(wanted);
    }
}

std::filesystem::path FontFolder(const char* name) {
    return ProgramFolder() / "fonts" / name;
}

void AddToConfig(const Fallback& fallback, FcFontSet& set) {
    // The set takes ownership of what is added, and the fallback keeps its pattern for the next
    // load, hence the copy.
    FcFontSetAdd(&set, FcPatternDuplicate(fallback.pattern.get()));
    const auto isSame = [&](const Fallback& other) { return other.family == fallback.family; };
    // The rule matches by family, so two files of one family at 0.9 would be scaled twice, to
    // 0.81. Only the first one may add a rule, and its scale holds for all of them.
    if (fallback.scale == 1 || &*std::ranges::find_if(fontSources.fallbacks, isSame) != &fallback) return;
    // Escaped, as a family's name may contain & or <. The 0.5 rounds to whole percents.
    char* rule =
        g_markup_printf_escaped(scaleRule, fallback.family.c_str(), static_cast<int>(fallback.scale * 100 + 0.5f));
    FcConfigParseAndLoadFromMemory(fonts.config, reinterpret_cast<const FcChar8*>(rule), FcTrue);
    g_free(rule);
}

void LoadFonts() {
    fonts.config = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(fonts.config, reinterpret_cast<const FcChar8*>(configHead), FcTrue);
    for (const auto& folder : fontSources.folders.value_or(std::vector{FontFolder("own"), FontFolder("emoji")}))
        FcConfigAppFontAddDir(fonts.config, reinterpret_cast<const FcChar8*>(folder.c_str()));
    WarnOfMissingFamilies();
    if (FcFontSet* set = FcConfigGetFonts(fonts.config, FcSetApplication))
        for (const Fallback& fallback : fontSources.fallbacks) AddToConfig(fallback, *set);

    fonts.map = pango_ft2_font_map_new();
    pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(fonts.map), fonts.config);
    pango_fc_font_map_set_default_substitute(PANGO_FC_FONT_MAP(fonts.map), TurnHintingOff, nullptr, nullptr);
    fonts.context = pango_font_map_create_context(fonts.map);
    // Positions rounded to whole pixels would show as uneven gaps once a layout is scaled.
    pango_context_set_round_glyph_positions(fonts.context, FALSE);
    UseLanguage();
    fonts.faces = {NewDescription("Sansita,Rubik", PANGO_WEIGHT_HEAVY), NewDescription("Rubik", PANGO_WEIGHT_MEDIUM),
                   NewDescription("Rubik", PANGO_WEIGHT_BOLD)};
}

// Also works when nothing is loaded. It leaves `fontSources` alone, so the same fonts can be
// loaded again.
void UnloadFonts() {
    TextLayout::Reset();
    for (const auto& [font, found] : fonts.runFonts) g_object_unref(font);
    for (PangoFontDescription* face : fonts.faces)
        if (face) pango_font_description_free(face);
    g_clear_object(&fonts.context);
    g_clear_object(&fonts.map);
    if (fonts.config) FcConfigDestroy(fonts.config);
    fonts = {};
}

void FallbacksChanged() {
    // Nothing was built from the old list, and the next load reads the new one.
    if (!fonts.context) return;
    UnloadFonts();
    if (!Engine::QuitRequested()) Label::RefreshAll();  // when the program ends, labels may be half destroyed
}

}  // namespace

void Fonts::Open(const std::vector<std::filesystem::path>& folders) {
    Reset();
    fontSources.folders = folders;
    LoadFonts();
}

std::vector<std::filesystem::path> Fonts::SystemFonts() {
    // With an error code a missing folder gives an empty list instead of an exception.
    std::error_code none;
    std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(FontFolder("more"), none), {});
    std::ranges::sort(files);
    return files;
}

// `index` may be at most the number of fallbacks. The checks of the file come before the
// insertion, so a file that is refused leaves the list unchanged.
void Fonts::InsertFallback(std::size_t index, const std::filesystem::path& file, float scale) {
    int faces = 0;  // the first one of a collection has all of its letters
    // The pattern stores this name, which must stay right if the working directory changes.
    const std::string name = std::filesystem::absolute(file);
    FcPattern* found = FcFreeTypeQuery(reinterpret_cast<const FcChar8*>(name.c_str()), 0, nullptr, &faces);
    if (!found) throw Error(name + " is no typeface");
    // Owned from here on, so the throw below doesn't leak it.
    const std::shared_ptr<FcPattern> pattern(found, FcPatternDestroy);
    FcChar8* family = nullptr;
    if (FcPatternGetString(found, FC_FAMILY, 0, &family) != FcResultMatch) throw Error(name + " has no name");
    auto& all = fontSources.fallbacks;
    all.insert(all.begin() + static_cast<std::ptrdiff_t>(index),
               {file, pattern, reinterpret_cast<char*>(family), scale});
    FallbacksChanged();
}

void Fonts::RemoveFallback(std::size_t index) {
    fontSources.fallbacks.erase(fontSources.fallbacks.begin() + static_cast<std::ptrdiff_t>(index));
    FallbacksChanged();
}

std::vector<std::filesystem::path> Fonts::Fallbacks() {
    std::vector<std::filesystem::path> files;
    for (const Fallback& fallback : fontSources.fallbacks) files.push_back(fallback.file);
    return files;
}

bool Fonts::CanShow(char32_t letter) {
    // These need no glyph, so they count as shown whatever the fonts contain.
    if (g_unichar_iscntrl(letter) || pango_is_zero_width(letter)) return true;
    // Called for its effect: it loads the fonts if needed, and `fonts.config` is null before that.
    PangoFonts::Context();
    const FcFontSet* set = FcConfigGetFonts(fonts.config, FcSetApplication);
    return set && std::any_of(set->fonts, set->fonts + set->nfont, [&](const FcPattern* font) {
               FcCharSet* letters = nullptr;
               return FcPatternGetCharSet(font, FC_CHARSET, 0, &letters) == FcResultMatch &&
                      FcCharSetHasChar(letters, letter);
           });
}

void Fonts::SetLanguage(std::string_view code) {
    // Read before the language changes. From "en" to "ar" the sides change, from "ar" to "he" they
    // don't.
    const bool wasRightToLeft = RightToLeft();
    language = code;
    if (fonts.context) UseLanguage();
    if (RightToLeft() != wasRightToLeft) Mirroring::ChangeSides();
}

bool Fonts::RightToLeft() {
    return language == "ar" || language == "he";
}

void Fonts::Reset() {
    UnloadFonts();
    GlyphAtlas::Reset();
    // The entries of `runFonts` come from Typefaces::Open; UnloadFonts has already dropped them.
    Typefaces::Reset();
    fontSources = {};
}

PangoContext* PangoFonts::Context() {
    if (!fonts.context) LoadFonts();
    return fonts.context;
}

// Null until the fonts are loaded, so Context must be called first.
const PangoFontDescription* PangoFonts::Describe(TextFace face) {
    return fonts.faces[static_cast<std::size_t>(face)];
}

RunFont PangoFonts::Find(PangoFont* font) {
    if (!font) return {-1, GlyphAtlas::FieldSize};
    const auto known = fonts.runFonts.find(font);
    if (known != fonts.runFonts.end()) return known->second;
    FcPattern* pattern = pango_fc_font_get_pattern(PANGO_FC_FONT(font));
    FcChar8* file = nullptr;
    int index = 0;
    FcPatternGetString(pattern, FC_FILE, 0, &file);
    FcPatternGetInteger(pattern, FC_INDEX, 0, &index);
    PangoFontDescription* description = pango_font_describe_with_absolute_size(font);
    auto size = static_cast<float>(pango_font_description_get_size(description)) / PANGO_SCALE;
    pango_font_description_free(description);
    FcMatrix* matrix = nullptr;  // scaling matrix of emoji
    // An emoji of 128 pixels for an asked size of 64 has the factor 0.5 from `configHead`, which
    // makes the size 64 again.
    if (FcPatternGetMatrix(pattern, FC_MATRIX, 0, &matrix) == FcResultMatch) size *= static_cast<float>(matrix->yy);
    const RunFont found{Typefaces::Open(reinterpret_cast<const char*>(file), index), size};
    // The reference keeps the font alive, so no other font can get its address while it is a key.
    // UnloadFonts gives it back.
    fonts.runFonts.emplace(PANGO_FONT(g_object_ref(font)), found);
    return found;
}

}  // namespace Corvane
