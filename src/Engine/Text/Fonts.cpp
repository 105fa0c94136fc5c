#include "Engine/Text/Fonts.h"

#include <SDL.h>
#include <fontconfig/fontconfig.h>
#include <pango/pangofc-fontmap.h>
#include <pango/pangoft2.h>

#include <array>
#include <string>
#include <unordered_map>

#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/PangoFonts.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Text/Typefaces.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct {
    FcConfig* config = nullptr;
    PangoFontMap* map = nullptr;
    PangoContext* context = nullptr;
    std::array<PangoFontDescription*, 3> faces{};
    std::unordered_map<PangoFont*, RunFont> runFonts;  // each holds its font
} fonts;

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

// Letters must sit where they would at any other size: layouts are scaled.
void TurnHintingOff(FcPattern* pattern, gpointer) {
    FcPatternDel(pattern, FC_HINTING);
    FcPatternAddBool(pattern, FC_HINTING, FcFalse);
}

// The emoji's family isn't named: digits and blanks would come from it. It's found unasked.
PangoFontDescription* NewDescription(const char* families, PangoWeight weight) {
    PangoFontDescription* description = pango_font_description_new();
    pango_font_description_set_family(description, families);
    pango_font_description_set_weight(description, weight);
    pango_font_description_set_absolute_size(description, GlyphAtlas::FieldSize * PANGO_SCALE);
    return description;
}

void UseLanguage() {
    pango_context_set_language(fonts.context, pango_language_from_string(language.c_str()));
    pango_context_set_base_dir(fonts.context, Fonts::RightToLeft() ? PANGO_DIRECTION_RTL : PANGO_DIRECTION_LTR);
}

void WarnOfMissingFamilies() {
    for (const char* family : {"Sansita", "Rubik"}) {
        FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, nullptr);
        FcObjectSet* none = FcObjectSetBuild(FC_FILE, nullptr);
        FcFontSet* found = FcFontList(fonts.config, wanted, none);
        if (!found->nfont)
            LOG_ERROR(std::string("the typeface ") + family + " is missing or damaged: another stands in");
        FcFontSetDestroy(found);
        FcObjectSetDestroy(none);
        FcPatternDestroy(wanted);
    }
}

}  // namespace

void Fonts::Open(const std::vector<std::filesystem::path>& folders) {
    Reset();
    fonts.config = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(fonts.config, reinterpret_cast<const FcChar8*>(configHead), FcTrue);
    for (const std::filesystem::path& folder : folders)
        FcConfigAppFontAddDir(fonts.config, reinterpret_cast<const FcChar8*>(folder.c_str()));
    WarnOfMissingFamilies();

    fonts.map = pango_ft2_font_map_new();
    pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(fonts.map), fonts.config);
    pango_fc_font_map_set_default_substitute(PANGO_FC_FONT_MAP(fonts.map), TurnHintingOff, nullptr, nullptr);
    fonts.context = pango_font_map_create_context(fonts.map);
    pango_context_set_round_glyph_positions(fonts.context, FALSE);
    UseLanguage();
    fonts.faces = {NewDescription("Sansita,Rubik,Noto Sans CJK JP", PANGO_WEIGHT_HEAVY),
                   NewDescription("Rubik,Noto Sans CJK JP", PANGO_WEIGHT_MEDIUM),
                   NewDescription("Rubik,Noto Sans CJK JP", PANGO_WEIGHT_BOLD)};
}

void Fonts::SetLanguage(std::string_view code) {
    language = code;
    if (fonts.context) UseLanguage();
}

bool Fonts::RightToLeft() {
    return language == "ar" || language == "he";
}

void Fonts::Reset() {
    TextLayout::Reset();
    GlyphAtlas::Reset();
    Typefaces::Reset();
    for (const auto& [font, found] : fonts.runFonts) g_object_unref(font);
    for (PangoFontDescription* face : fonts.faces)
        if (face) pango_font_description_free(face);
    g_clear_object(&fonts.context);
    g_clear_object(&fonts.map);
    if (fonts.config) FcConfigDestroy(fonts.config);
    fonts = {};
}

PangoContext* PangoFonts::Context() {
    if (!fonts.context) {
        char* base = SDL_GetBasePath();
        const std::filesystem::path folder = std::filesystem::path(base ? base : "") / "fonts";
        SDL_free(base);
        Fonts::Open({folder / "own", folder / "more"});
    }
    return fonts.context;
}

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
    FcMatrix* matrix = nullptr;  // of emoji
    if (FcPatternGetMatrix(pattern, FC_MATRIX, 0, &matrix) == FcResultMatch) size *= static_cast<float>(matrix->yy);
    const RunFont found{Typefaces::Open(reinterpret_cast<const char*>(file), index), size};
    fonts.runFonts.emplace(PANGO_FONT(g_object_ref(font)), found);
    return found;
}

}  // namespace Corvane
