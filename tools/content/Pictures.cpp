/*
 * Turns recipes into PNG pages and an index that tells where each picture lies. A run reads the
 * index of the previous run, then takes one page at a time: its recipes are prepared into
 * drawings, a digest of them is compared with the old pages, and the page is either taken over or
 * painted. Both ways append to the same new index, in which a page is known by its position. Old
 * files that are no longer listed are deleted last, after the new index is written.
 */
#include "content/Pictures.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "Engine/Drawing/PictureIndex.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "content/Carving.h"
#include "content/Flows.h"
#include "content/Recipes.h"
#include "content/Shelves.h"
#include "content/Surface.h"

namespace Corvane {

namespace {

constexpr std::string_view version = "1";  // increase it when the same drawing gives different pixels than before

// A picture whose drawing is complete.
struct Prepared {
    const Recipe* recipe;
    std::optional<Drawing> drawing;  // empty when the recipe has an error
    double scale = 1;
    // Zero marks a picture outside the world, which keeps its full area and gets no pivot.
    double cell = 0;  // for pictures in the world: units of the drawing for one world unit
};

struct Painted {
    Surface surface;
    Surface::Area kept;  // the part of the surface that is copied onto the page
};

class Builder {
public:
    // If the index can't be read, `last_` stays empty, so no digest matches and every page is
    // painted. `sources` and `tell` are kept as references and must outlive the builder.
    Builder(const PictureSources& sources, std::filesystem::path out, const Tell& tell)
        : sources_(sources),
          silhouettes_(sources.silhouettes, sources.recipes / "shapes.xml"),
          out_(std::move(out)),
          tell_(tell) {
        if (const std::optional<std::string> text = ReadFile(out_ / "index.json"))
            last_ = FromJson<PictureIndex>(*text);
    }

    void Make() {
        std::vector<std::filesystem::path> files;
        for (const auto& entry : std::filesystem::directory_iterator(sources_.recipes))
            if (entry.path().extension() == ".xml" && entry.path().stem() != "shapes") files.push_back(entry.path());
        // Directories are listed in no particular order; sorting gives the pages the same order in
        // each run.
        std::sort(files.begin(), files.end());
        for (const std::filesystem::path& file : files)
            for (const Page& page : ReadRecipes(file)) MakePage(page);
        Finish();
    }

private:
    void MakePage(const Page& page) {
        std::vector<Prepared> pictures;
        std::string ingredients{version};
        bool whole = true;
        for (const Recipe& recipe : page.recipes) {
            const Prepared& picture = pictures.emplace_back(Prepare(recipe));
            whole = whole && picture.drawing;
            for (const std::string& name : recipe.names) ingredients += name + '\n';
            if (picture.drawing) ingredients += picture.drawing->svg + std::to_string(picture.scale);
            if (picture.cell > 0) ingredients += std::to_string(picture.cell);
        }
        // A page with a picture that has no drawing gets the empty digest, which never equals the
        // number computed for a complete page, so the next run can't take it over.
        const std::string digest = whole ? std::to_string(std::hash<std::string>()(ingredients)) : "";
        if (!whole || !Keep(digest)) Paint(page.name, digest, pictures);
    }

    // Fills in the template, or draws the flow, that the recipe names. A flow returns at once with
    // scale 1 and cell 0, so its other values have no effect here. Exceptions are reported and not
    // passed on, so one bad recipe doesn't stop the others.
    Prepared Prepare(const Recipe& recipe) {
        Prepared picture{&recipe, {}, 1};
        try {
            if (const auto flow = recipe.values.find("flow"); flow != recipe.values.end())
                return {&recipe, DrawFlow(sources_.recipes / flow->second)};
            const auto name = recipe.values.find("template");
            if (name == recipe.values.end()) throw Error("it names no template");
            auto found = templates_.find(name->second);
            if (found == templates_.end())
                found =
                    templates_.emplace(name->second, sources_.recipes / "templates" / (name->second + ".svg")).first;
            // Measuring works on a copy, which must be ready before Fill reads it.
            Values values = recipe.values;
            if (name->second == "field/carving") MeasureCarving(values, silhouettes_);
            picture.drawing = found->second.Fill(values, silhouettes_);
            // A width takes precedence over a scale: width 256 for a drawing 512 wide gives 0.5.
            if (const auto width = recipe.values.find("width"); width != recipe.values.end())
                picture.scale = std::stod(width->second) / picture.drawing->width;
            else if (const auto scale = recipe.values.find("scale"); scale != recipe.values.end())
                picture.scale = std::stod(scale->second);
            if (const auto cell = recipe.values.find("cell"); cell != recipe.values.end())
                picture.cell = std::stod(cell->second);
        } catch (const std::exception& error) {
            Complain(recipe, error);
        }
        return picture;
    }

    // Reuses the pages if they were drawn from the same sources.
    bool Keep(const std::string& digest) {
        // Paint gives the same digest to all files of a page that was split, so the search goes on
        // after the first match.
        bool kept = false;
        for (std::size_t i = 0; i < last_.pages.size(); i++) {
            const PictureIndex::Page& page = last_.pages[i];
            if (page.digest != digest || !std::filesystem::exists(out_ / page.file)) continue;
            for (PictureIndex::Entry entry : last_.pictures)
                if (entry.page == static_cast<int>(i)) {
                    // The page number is a position in the new index, so it is taken before the
                    // page itself is appended. Page 3 of the last run becomes 0 if the new index
                    // is still empty.
                    entry.page = static_cast<int>(index_.pages.size());
                    index_.pictures.push_back(std::move(entry));
                }
            index_.pages.push_back(page);
            kept = true;
        }
        return kept;
    }

    // Paints all pictures before placing them, because the area to keep may depend on the pixels.
    // `painted` and `places` have the order of `pictures`, and PlaceOnShelves fills in the
    // positions without reordering them.
    void Paint(const std::string& name, const std::string& digest, const std::vector<Prepared>& pictures) {
        std::vector<Painted> painted;
        std::vector<Place> places;
        for (const Prepared& picture : pictures) {
            const Surface::Area kept = painted.emplace_back(PaintOne(picture)).kept;
            places.push_back({kept.width, kept.height});
        }
        std::vector<Surface> surfaces;
        const int first = static_cast<int>(index_.pages.size());
        for (const PageSize& size : PlaceOnShelves(places)) {
            // A page "cards" that needs two files becomes "cards.png" and "cards-2.png".
            const std::string file =
                name + (surfaces.empty() ? "" : '-' + std::to_string(surfaces.size() + 1)) + ".png";
            index_.pages.push_back({file, digest, size.width, size.height});
            surfaces.emplace_back(size.width, size.height);
        }
        for (std::size_t i = 0; i < pictures.size(); i++) {
            const Place& place = places[i];
            const Surface::Area kept = painted[i].kept;
            // Shifts the surface so that the corner of the kept area lands on the place: with
            // place.x = 100 and kept.x = 19, the surface begins at 81.
            surfaces[static_cast<std::size_t>(place.page)].Copy(painted[i].surface, place.x - kept.x, place.y - kept.y);
            PictureIndex::Entry entry{"", first + place.page, place.x, place.y, place.width, place.height};
            if (pictures[i].cell > 0) PlaceInWorld(entry, pictures[i], kept);
            for (const std::string& one : pictures[i].recipe->names) index_.pictures.emplace_back(entry).name = one;
        }
        // The old index no longer matches the files. If this run is interrupted, the next one must draw everything
        // again.
        std::filesystem::remove(out_ / "index.json");
        for (std::size_t i = 0; i < surfaces.size(); i++)
            surfaces[i].SavePng(out_ / index_.pages[static_cast<std::size_t>(first) + i].file);
    }

    Painted PaintOne(const Prepared& picture) {
        constexpr int standInSide = 64;
        // The small deduction absorbs rounding errors: 100.001 pixels stay 100, while 100.3 become
        // 101.
        const auto pixels = [&](double length) { return static_cast<int>(std::ceil(length * picture.scale - 0.01)); };
        const Surface::Area whole{0, 0, picture.drawing ? pixels(picture.drawing->width) : standInSide,
                                  picture.drawing ? pixels(picture.drawing->height) : standInSide};
        if (picture.drawing) try {
                Surface surface = Render(*picture.drawing, picture.scale, whole.width, whole.height);
                if (picture.cell == 0) return {std::move(surface), whole};
                // Keeps one transparent pixel around the picture, so that its edges stay smooth when it is rotated.
                const Surface::Area covered = surface.Covered();
                return {std::move(surface), {covered.x - 1, covered.y - 1, covered.width + 2, covered.height + 2}};
            } catch (const Error& error) {
                Complain(*picture.recipe, error);
            }
        return {StandIn(whole.width, whole.height), whole};
    }

    // Expresses the origin of the drawing as a fraction of the kept area, with y counted from the
    // lower edge. With left -50, scale 2, kept.x 20 and kept.width 160, pivotX is (100 - 20) / 160
    // = 0.5. The drawing exists here, since Prepare reads a cell only after filling the template.
    static void PlaceInWorld(PictureIndex::Entry& entry, const Prepared& picture, const Surface::Area& kept) {
        entry.pivotX = static_cast<float>((-picture.drawing->left * picture.scale - kept.x) / kept.width);
        entry.pivotY = static_cast<float>(1 - (-picture.drawing->top * picture.scale - kept.y) / kept.height);
        entry.pixelsPerUnit = static_cast<float>(picture.cell * picture.scale);
    }

    void Complain(const Recipe& recipe, const std::exception& error) {
        tell_("picture " + recipe.names.front() + ": " + error.what());
    }

    // Sorting puts equal names side by side, so comparing neighbours finds the duplicates; they
    // are reported but stay in the index. Only the pictures are sorted, as their page numbers
    // refer to the order of the pages.
    void Finish() {
        std::sort(index_.pictures.begin(), index_.pictures.end(), [](auto& a, auto& b) { return a.name < b.name; });
        for (std::size_t i = 1; i < index_.pictures.size(); i++)
            if (index_.pictures[i].name == index_.pictures[i - 1].name)
                tell_("two pictures are called " + index_.pictures[i].name);
        WriteFile(out_ / "index.json", ToJson(index_));
        // Compares file names and not digests, because a repainted page may have been written
        // under its old name.
        for (const PictureIndex::Page& old : last_.pages)
            if (std::none_of(index_.pages.begin(), index_.pages.end(),
                             [&](auto& page) { return page.file == old.file; }))
                std::filesystem::remove(out_ / old.file);
    }

    const PictureSources& sources_;
    Silhouettes silhouettes_;
    std::map<std::string, Template> templates_;
    std::filesystem::path out_;
    const Tell& tell_;
    PictureIndex last_, index_;
};

}  // namespace

void MakePictures(const PictureSources& sources, const std::filesystem::path& out, const Tell& tell) {
    std::filesystem::create_directories(out);
    Builder(sources, out, tell).Make();
}

}  // namespace Corvane
