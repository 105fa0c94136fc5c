/*
 * Builds looks from lines of the roster and loads the pictures they share. FigureLook::Find looks
 * up a line by its id; RosterLine reads it into a look, together with the gun inside it, and makes
 * the states last. Both the kit and the looks are remembered through weak pointers: they are
 * shared while in use, and made again after the last user has let go. A mistake in a line surfaces
 * as an Error, to which Find adds the place in the file.
 */
#include "Tovrenn.Match/arena/figures/FigureLook.h"

#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneDocuments.h"
#include "Tovrenn.Match/arena/figures/FigureAnimation.h"
#include "Tovrenn.Match/arena/figures/Pin.h"
#include "base/Error.h"
#include "base/Text.h"

namespace Korrund {

namespace {

using Kind = FigureLook::Kind;

SpritePtr FieldPicture(const std::string& name) {
    if (!Pictures::Has("field/" + name)) throw Error("there is no picture field/" + name);
    return Pictures::Find("field/" + name);
}

// Hold the result for as long as its nodes are in use: a pugi node is just a handle into the
// document.
std::shared_ptr<const SceneDocument> RosterFile() {
    return SceneDocuments::All().Read("figures/roster.xml");
}

// A line of the roster. A skin's line has only the differences from the line around it.
class RosterLine {
public:
    explicit RosterLine(pugi::xml_node node)
        : node_(node), base_(node.name() == std::string_view("skin") ? node.parent() : node) {}

    // The order counts: the muzzle needs the height and the lift, the pictures need the lift, the
    // gun needs its carrier's weapon, height and lift, and the states need all of these.
    std::shared_ptr<FigureLook> Read() const {
        auto look = std::make_shared<FigureLook>();
        look->kit = FigureKit::Shared();
        look->name = node_.attribute("name").value();
        look->baseName = base_.attribute("name").value();
        look->kind = Choice<Kind>(base_.name(), {"figure", "spell", "pickup", "tower", "gun"});
        look->weapon = Choice<FigureLook::Weapon>(Text("fights"), {"", "melee", "ranged"});
        look->looksAtUs = Choice<int>(Text("look"), {"front", "left", ""}) == 0;
        look->isHero = Has("hero"), look->isGiant = Has("giant"), look->produces = Has("produces");
        look->height = Get("h").as_float();
        if (look->height <= 0) throw Error("the figure needs a height (h)");
        look->accent = Get("accent").as_float();
        look->hasAura = Has("aura");
        look->remains = Text("remains"), look->aims = Text("aims"), look->yields = Text("yields");
        look->sound = Text("sound");
        ReadStand(*look);
        look->muzzle = Pair("muzzle", {0.62f, 0.56f}) * look->height + Vec2{0, look->lift};
        const Movements& movements = look->kit->movements;
        if (Has("gait")) look->gait = &movements.Find(Text("gait"));
        look->death = &movements.Find(Get("dies").as_string(look->kind == Kind::Figure ? "dead" : "fade"));
        ReadPictures(*look);
        if (const pugi::xml_node gun = base_.child("gun")) look->gun = RosterLine(gun).ReadGun(*look);
        if (look->gun && look->weapon == FigureLook::Weapon::None) throw Error("the figure has a gun but no weapon");
        look->states = MakeStateConfigurations(*look);
        return look;
    }

private:
    // A skin's own attribute wins, even an empty one. Has asks whether the attribute exists, not
    // what it says, so hero="no" still makes a hero.
    pugi::xml_attribute Get(const char* name) const { return (node_.attribute(name) ? node_ : base_).attribute(name); }
    bool Has(const char* name) const { return Get(name); }
    std::string Text(const char* name) const { return Get(name).value(); }
    Vec2 Pair(const char* name, Vec2 value) const {
        if (Has(name) && !FromText(Text(name), value)) throw Error(std::string(name) + " takes two numbers");
        return value;
    }
    // Turns a word into its position in the list, so the words must stand in the order of the
    // enum. A missing attribute arrives as an empty word, which is allowed only where the list has
    // one.
    template <class T>
    static T Choice(std::string_view word, std::initializer_list<std::string_view> words) {
        const auto found = std::ranges::find(words, word);
        if (found == words.end()) throw Error("\"" + std::string(word) + "\" is not an allowed value");
        return static_cast<T>(found - words.begin());
    }

    void ReadStand(FigureLook& look) const {
        using enum FigureLook::Stand;
        look.stand = Has("leaf") ? Leaf : Has("raft") ? Raft : Has("ring") ? Ring : None;
        look.radius = Get(look.stand == Leaf ? "leaf" : look.stand == Raft ? "raft" : "ring").as_float();
        // Without an "up" the foot sinks below the ground point by about a quarter of the radius:
        // a leaf of 50 gives -12.
        look.lift = Has("up") ? Get("up").as_float() : -0.24f * look.radius;
        if (look.stand == None) return;
        // The picture whose drawn radius is nearest.
        const auto [picture, drawnRadius] = look.stand == Raft   ? std::pair{"raft", 55.0f}
                                            : look.stand == Ring ? std::pair{"ring", 25.0f}
                                            : look.isHero        ? std::pair{"leaf-hero/", 50.0f}
                                            : look.radius < 33   ? std::pair{"leaf-small/", 28.0f}
                                            : look.radius < 52   ? std::pair{"leaf-middle/", 40.0f}
                                                                 : std::pair{"leaf-large/", 64.0f};
        // A common figure on a leaf of radius 44 takes the middle leaf, drawn at 40, and scales it
        // by 1.1. Leaves have a picture for each direction, from 0 to 180 degrees; a raft or ring
        // repeats one.
        look.standScale = look.radius / drawnRadius;
        for (std::size_t i = 0; i < FigureLook::directions; i++)
            look.stands[i] = FieldPicture(picture + (look.stand == Leaf ? std::to_string(45 * i) : ""));
    }

    void ReadPictures(FigureLook& look) const {
        // Changes a copy, so the picture from Pictures keeps its pivot. The pivot moves from the
        // foot to the ground; FigureRenderer::PaintBody takes the lift off again.
        const auto onGround = [&](const std::string& name) {
            auto sprite = std::make_shared<Sprite>(*FieldPicture(name));
            sprite->pivot.y -= look.lift / pixelsPerCell * sprite->pixelsPerUnit / sprite->size.y;
            return sprite;
        };
        // The picture goes with the line that has the attribute, so a skin that inherits its
        // sparks uses its figure's picture.
        const auto extra = [&](const char* attribute, const char* ending) {
            return FieldPicture((node_.attribute(attribute) ? look.name : look.baseName) + ending);
        };
        look.front = onGround(look.name);
        if (Pictures::Has("field/" + look.name + "-back")) look.back = onGround(look.name + "-back");
        if (look.kind == Kind::Tower)
            look.damaged = {onGround(look.name + "-cracked"), onGround(look.name + "-failing")};
        look.sprigStands = Has("sprig");
        look.sprig = look.sprigStands ? extra("sprig", "-sprig") : FieldPicture("sprig");
        if (Has("sparks")) look.spark = extra("sparks", "-spark");
        if (look.kind == Kind::Pickup) look.spark = FieldPicture("cross");
    }

    // Makes the muzzle relative to the ground, like a body's. On a carrier of height 80 and lift
    // 10, a gun of height 20 with default places and no lift of its own has its mount at (0, 80)
    // and its muzzle at (12.4, 11.2 + 80 + 10).
    std::shared_ptr<const FigureLook> ReadGun(const FigureLook& carrier) const {
        const std::shared_ptr<FigureLook> gun = Read();
        gun->weapon = carrier.weapon;
        gun->mount = Pair("mount", {0, 1}) * carrier.height;
        gun->muzzle += gun->mount + Vec2{0, carrier.lift};
        return gun;
    }

    pugi::xml_node node_, base_;
};

}  // namespace

// The members hit and stun refer to elements of movements, which must therefore stay declared
// before them. A copied kit would still refer to the movements of the first.
FigureKit::FigureKit()
    : hit(movements.Find("hit")),
      stun(movements.Find("stun")),
      lamp(FieldPicture("lamp")),
      glow(FieldPicture("glow")),
      shadow(FieldPicture("shadow")),
      wave(FieldPicture("wave")),
      crescent(FieldPicture("crescent")),
      burst(FieldPicture("burst")),
      amberBurst(FieldPicture("burst-amber")),
      firefly(FieldPicture("firefly")),
      splinter(FieldPicture("splinter")),
      smoke(FieldPicture("smoke")),
      aura(FieldPicture("aura")),
      stump(FieldPicture("stump")),
      hitEffect(std::make_shared<UnitSpriteColorEffect>()),
      inRangeEffect(std::make_shared<UnitSpriteColorEffect>()) {
    *hitEffect = {{0.95f, 0.95f, 0.95f, 0.5f}, {0.5f, 0.5f, 0.5f, 0.5f}, {{{0, 0}, {0.14f, 1}}}};
    *inRangeEffect = {{0.5f, 0.5f, 0.5f, 0.5f}, {0.62f, 0.62f, 0.62f, 0.5f}, {{{0, 0}, {0.4f, 1}, {0.8f, 0}}}, true};
}

std::shared_ptr<const FigureKit> FigureKit::Shared() {
    static std::weak_ptr<const FigureKit> known;
    std::shared_ptr<const FigureKit> kit = known.lock();
    if (!kit) known = kit = std::make_shared<FigureKit>();
    return kit;
}

std::shared_ptr<const FigureLook> FigureLook::Find(std::string_view name) {
    static std::map<std::string, std::weak_ptr<const FigureLook>> known;
    // The roster's names are compared with this id as they stand, so they must be in lower case.
    const std::string id = LowerCase(name);
    if (const std::shared_ptr<const FigureLook> look = known[id].lock()) return look;
    const auto file = RosterFile();
    // Searches at any depth, and so finds skins inside their figures.
    const pugi::xml_node line = file->xml.find_node([&](pugi::xml_node node) {
        return id == node.attribute("name").value() && node.name() != std::string_view("gun");
    });
    // An empty id would match a node without a name, whose value reads as empty.
    if (!line || id.empty()) throw Error("figures/roster.xml has no line for \"" + id + "\"");
    try {
        const std::shared_ptr<const FigureLook> look = RosterLine(line).Read();
        known[id] = look;
        return look;
    } catch (const Error& error) {
        throw Error(file->Place(line) + ": " + error.what());
    }
}

// A figure comes before its skins; the guns inside figures are left out.
std::vector<std::string> FigureLook::Names() {
    std::vector<std::string> names;
    const auto file = RosterFile();
    for (const pugi::xml_node line : file->xml.first_child().children()) {
        names.emplace_back(line.attribute("name").value());
        for (const pugi::xml_node skin : line.children("skin")) names.emplace_back(skin.attribute("name").value());
    }
    return names;
}

}  // namespace Korrund
