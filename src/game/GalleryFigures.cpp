// ./play --view GalleryFigures: some figures and their movements in single moments, then all of the roster for the
// three sides, going through their states, then every effect.

#include <cmath>

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Match/arena/figures/AuraRenderer.h"
#include "Tovrenn.Match/arena/figures/Figure.h"
#include "Tovrenn.Match/arena/figures/TowerRenderer.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "game/GalleryEffects.h"

namespace Korrund {
namespace {

// Indexed by the side given to Put: 0 is the bottom player, 1 the top player, 2 an ally.
constexpr Color gallerySides[] = {BottomPlayerColor, TopPlayerColor, AllyColor};

// Positions are in pixels of the designed screen, from its upper left corner. Directions are degrees: 0 right, 90 away.
class GalleryFigures : public Component {
public:
    Ref<Camera> eye;
    Ref<SceneObject> stage, captions, caption;
    Ref<Label> title;
    Ref<PlainButton> previous, next;
    PARTS(eye, stage, captions, caption, title, previous, next)

    void Started() {
        // Going back adds PageCount() - 1 instead of subtracting 1, because page_ is unsigned and
        // Open takes the remainder: with 9 pages, page 0 leads to (0 + 8) % 9 = 8.
        clicks_ += previous->onClick.Connect([this] { Open(page_ + PageCount() - 1); });
        clicks_ += next->onClick.Connect([this] { Open(page_ + 1); });
        Open(0);
    }

    void Update() {
        const Vec2 screen = eye->Size();
        // The designed screen is 1080 by 1920 pixels. The view is 1920 pixels high, or higher
        // where 1080 across would not fit otherwise: a window of 1080 by 2400 shows 2400, one of
        // 1920 by 1080 shows 1920. The camera takes half of that, in cells.
        eye->halfHeight = std::max(1920.0f, 1080 * screen.y / screen.x) / 2 / pixelsPerCell;
        if (Clock::Time() < nextAct_) return;
        // One beat lasts 1.6 seconds. Open sets nextAct_ to 0, so a new page gets its first beat
        // at the next Update.
        nextAct_ = Clock::Time() + 1.6;
        for (const Ref<Figure>& figure : hit_) figure->View().OnTakeDamage();
        // Page 0 holds still moments and the pages from FigurePages() on run their own effects, so
        // the states advance just on the roster and tower pages.
        if (page_ > 0 && page_ < FigurePages()) Act(act_++);
    }

private:
    static constexpr std::size_t columns = 2, rows = 7;

    // One page of movements, the roster pages rounded up, and one page of towers. With 30 names
    // and 14 to a page this is 1 + (30 + 13) / 14 + 1 = 5.
    std::size_t FigurePages() const { return 1 + (names_.size() + columns * rows - 1) / (columns * rows) + 1; }
    std::size_t PageCount() const { return FigurePages() + GalleryEffects::PageCount; }

    void Open(std::size_t page) {
        // The list is emptied before its objects go, so the new page starts with an empty one.
        // Whatever a page creates must be in shown_, or it stays on the next page.
        for (const Ref<SceneObject>& object : std::exchange(shown_, {})) object->SetActive(false), object->Destroy();
        // These refer to figures of the page just destroyed, and Update and Act would otherwise
        // still use them.
        acting_.clear(), hit_.clear();
        page_ = page % PageCount();
        act_ = 0, nextAct_ = 0;
        // With 5 figure pages, page 0 shows movements, 1 to 3 the roster from names 0, 14 and 28,
        // 4 the towers, and 5 to 8 the effects 0 to 3.
        if (page_ == 0)
            ShowMovements();
        else if (page_ + 1 < FigurePages())
            ShowRoster((page_ - 1) * columns * rows);
        else if (page_ < FigurePages())
            ShowTowers();
        else
            ShowEffects(page_ - FigurePages());
    }

    // The middle of the designed screen, (540, 960), becomes the world's origin. The right of the
    // screen is negative x and its lower part positive z. Dividing by groundSquash stretches the
    // depth, which the slanted view shortens.
    static Vec3 ToWorld(Vec2 at) {
        return {(540 - at.x) / pixelsPerCell, 0, (at.y - 960) / pixelsPerCell / groundSquash};
    }

    // The object comes back inactive, so that a caller can add and build its components before
    // they start. It is already in shown_.
    SceneObject& Place(const std::string& name, Vec2 at, float scale) {
        SceneObject& object = *shown_.emplace_back(&stage->AddChild(name));
        object.SetActive(false);
        object.Place().SetPosition(ToWorld(at));
        object.Place().SetLocalScale({scale, scale, scale});
        return object;
    }

    // The figure is built before its object is activated; colour, direction and state are set on
    // the finished parts afterwards. It starts idle, and callers that want another state call Play
    // again.
    Figure& Put(const std::string& name, std::size_t side, Vec2 at, float heading, float scale = 1) {
        SceneObject& object = Place(name, at, scale);
        auto& figure = object.Add<Figure>();
        figure.Build(name);
        object.SetActive(true);
        figure.View().GetUnitSprite()->SetPlayerColor(gallerySides[side]);
        // The direction is negated because ToWorld puts the right of the screen at negative x:
        // heading 0 has to point along -x.
        const Vec2 facing = Pin().Turned(-heading).x;
        for (auto* player : object.GetAllInChildren<SpriteAnimationPlayer>())
            player->SetOrientation({-facing.x, 0, -facing.y});
        if (auto* aura = object.GetInChildren<AuraRenderer>()) aura->ShowRange(1.7f);
        Play(figure, EUnitState::Idle);
        return figure;
    }

    // Repeats a state. A body or a gun without that state idles.
    static void Play(Figure& figure, EUnitState state) {
        // Each animated part looks up its own motion under its object's name, a dot and the
        // state's name. The Idle entry is read with at, so every part needs one.
        for (auto* player : figure.Object().GetAllInChildren<SpriteAnimationPlayer>()) {
            const UnitStateConfigurations& states = figure.Look().states;
            const std::string part = player->Object().Name() + ".";
            const auto found = states.find(part + std::string(EnumName(state)));
            const SpriteMotionPtr& motion =
                (found == states.end() ? states.at(part + "Idle") : found->second).spriteAnimation;
            const auto& animation = static_cast<const FigureAnimation&>(*motion);
            player->PlayLoop(motion);
            // A walking loop is sped up or slowed down so that one pass takes animation.to: a
            // duration of 0.8 with 0.4 there gives speed 2. The animation's own state is tested,
            // so a part that fell back to Idle keeps speed 1.
            player->SetSpeed(animation.state == EUnitState::Move ? animation.Duration() / animation.to : 1);
        }
        // This ends the placing look of an earlier call, whatever state comes next. For Placement
        // the colour is read before OnPlacing and set again after it, so the figure keeps the
        // colour of its side.
        figure.View().OnStopPlacing();
        if (state != EUnitState::Placement) return;
        const Color side = figure.View().GetUnitSprite()->PlayerColor();
        figure.View().OnPlacing();
        figure.View().GetUnitSprite()->SetPlayerColor(side);
    }

    // Captions are anchored to the middle with y upwards, so (540, 960) becomes (0, 0). Unlike in
    // ToWorld, x is not mirrored.
    void Say(const std::string& text, Vec2 at) {
        SceneObject& copy = *shown_.emplace_back(&MakeCopy(*caption, captions.Get()));
        copy.Place().SetAnchoredPosition({at.x - 540, 960 - at.y});
        copy.Get<Label>()->SetPlainText(text);
    }

    void ShowMovements() {
        title->SetPlainText("Mine and theirs; movements, and four ways to look");
        int i = 0;
        for (const char* name : {"frog", "rifleman", "dragonfly", "heron", "hedgehog", "boar", "owl", "eel", "deer",
                                 "battery", "tortoise", "hive"}) {
            // Four to a row: the sixth name, i = 5, is at (153 + 258, 188 + 214) = (411, 402).
            const Vec2 at{153 + static_cast<float>(i % 4) * 258, 188 + static_cast<float>(i / 4) * 214};
            // The increment must come after the position is computed. The last three figures, from
            // index 9 on, are drawn smaller.
            const float scale = i++ >= 9 ? 0.86f : 1;
            // The two sides stand left and right of the cell's middle and face each other, with
            // headings 0 and 180.
            Put(name, 0, at + Vec2{-58, -6}, 0, scale);
            Put(name, 1, at + Vec2{58, 4}, 180, scale);
            Say(name, at + Vec2{0, 64});
        }
        using enum EUnitState;
        // Each strip shows one figure four times, stopped at its four moments. Strips that give
        // none use quarter steps.
        const struct {
            std::string what, figure;
            EUnitState state;
            float scale;
            std::array<float, 4> moments{0, 0.25f, 0.5f, 0.75f};
        } strips[] = {{"Idle", "deer", Idle, 0.56f},
                      {"Hop", "frog", Move, 1},
                      {"Waddle", "goose", Move, 0.7f},
                      {"Stride", "boar", Move, 0.72f},
                      {"Heavy", "tortoise", Move, 0.43f},
                      {"Glide", "snake", Move, 0.68f},
                      {"Fly", "dragonfly", Move, 0.56f},
                      {"Stun", "owl", Idle, 0.56f},
                      {"Spawn", "rifleman", Spawn, 0.9f, {0.16f, 0.36f, 0.56f, 0.99f}},
                      {"Strike", "heron", Shot, 0.54f, {0, 0.24f, 0.47f, 0.9f}},
                      {"Shot", "rifleman", Shot, 0.86f, {0, 0.17f, 0.53f, 0.99f}},
                      {"Hit", "boar", Idle, 0.72f},
                      {"Death", "frog", Dead, 1, {0.02f, 0.29f, 0.56f, 0.82f}},
                      {"Produce", "hive", Produce, 0.6f, {0, 0.33f, 0.57f, 0.77f}},
                      {"Placing", "eel", Placement, 0.72f},
                      {"Looks", "boar", Idle, 0.72f}};
        i = 0;
        for (const auto& strip : strips) {
            // Two columns of eight strips: i = 9 is at (552, 820 + 132). The sides alternate from
            // strip to strip.
            const Vec2 at{i < 8 ? 32.0f : 552.0f, 820 + static_cast<float>(i % 8) * 132};
            const std::size_t side = i++ % 2;
            Say(strip.what, at + Vec2{62, -24});
            for (std::size_t f = 0; f < 4; f++) {
                // The strip of looks turns the figure through 90, 0, -90 and -180 degrees; the
                // others face right.
                const float heading = strip.what == "Looks" ? 90 - 90 * static_cast<float>(f) : 0;
                Figure& figure =
                    Put(strip.figure, side, at + Vec2{184 + 84 * static_cast<float>(f), 0}, heading, strip.scale);
                // Play starts a running loop, so the pause and the seek must follow it to hold the
                // wanted moment.
                Play(figure, strip.state);
                figure.View().mainSpritePlayer->Pause();
                figure.View().mainSpritePlayer->Seek(strip.moments[f]);
                figure.Object().GetInChildren<FigureRenderer>()->ShowStun(strip.what == "Stun");
                // The first two figures of this strip take damage at every beat in Update, the
                // third stays as it is for comparison, and the fourth is marked as in range.
                if (strip.what == "Hit" && f < 2) hit_.emplace_back(&figure);
                if (strip.what == "Hit" && f == 3) figure.View().SetIsInRangeCount(1);
            }
        }
    }

    void ShowRoster(std::size_t first) {
        // The second condition ends the last page early: with 30 names and first = 28, two cells
        // are filled.
        for (std::size_t i = 0; i < columns * rows && first + i < names_.size(); i++) {
            const Vec2 at{275 + 530 * static_cast<float>(i % columns), 226 + 244 * static_cast<float>(i / columns)};
            constexpr float headings[] = {80, 200, 0};
            for (std::size_t side = 0; side < 3; side++)
                acting_.emplace_back(
                    &Put(names_[first + i], side, at + Vec2{168 * (static_cast<float>(side) - 1), 0}, headings[side]));
            Say(names_[first + i], at + Vec2{0, 76});
        }
    }

    // Each tower gets a row with three copies at health 1, 0.6 and 0.2, and a stump after them.
    // The sides shift by one from row to row. The stump is not in acting_, so it stays unchanged
    // while the towers go through their states.
    void ShowTowers() {
        for (std::size_t i = 0; i < towers_.size(); i++) {
            const Vec2 at{130, 300 + 286 * static_cast<float>(i)};
            for (int stage = 0; stage < 3; stage++) {
                Figure& tower = Put(towers_[i], (i + stage) % 3, at + Vec2{200 * static_cast<float>(stage), 0}, 90);
                tower.Object().GetInChildren<TowerRenderer>()->ShowHealth(1 - 0.4f * static_cast<float>(stage));
                acting_.emplace_back(&tower);
            }
            SceneObject& object = Place("stump", at + Vec2{600, 0}, 1);
            auto& stump = object.Add<TowerStump>();
            stump.Activate();
            stump.Show(gallerySides[i % 3], nullptr);
            Say(towers_[i], at + Vec2{820, -90});
        }
    }

    void ShowEffects(std::size_t page) {
        // The reference is to the component and not to the element of shown_, so it stays valid
        // when Say adds captions to that vector during Open.
        auto& effects = shown_.emplace_back(&stage->AddChild("effects"))->Add<GalleryEffects>();
        title->SetPlainText(effects.Open(page, {ToWorld, std::bind_front(&GalleryFigures::Say, this)}));
    }

    void Act(std::size_t act) {
        using enum EUnitState;
        constexpr EUnitState states[] = {Idle,        Move,   Spawn,   PreShot,   Shot,
                                         SpecialShot, Attack, Produce, Placement, Dead};
        // After the ten states it starts again: act 10 is Idle, like act 0. Pages are counted from
        // 0 in the title, so the last number is PageCount() - 1.
        const EUnitState state = states[act % std::size(states)];
        title->SetPlainText(std::to_string(page_) + " of " + std::to_string(PageCount() - 1) + ": " +
                            std::string(EnumName(state)));
        for (const Ref<Figure>& figure : acting_) Play(*figure, state);
    }

    // Keeps the names whose being a tower equals the argument. Find is used without a check, so it
    // has to know every name that Names returns.
    std::vector<std::string> Roster(bool towers) const {
        std::vector<std::string> names = FigureLook::Names();
        std::erase_if(names,
                      [&](auto& name) { return (FigureLook::Find(name)->kind == FigureLook::Kind::Tower) != towers; });
        return names;
    }

    const std::shared_ptr<const FigureKit> kit_ = FigureKit::Shared();  // keeps the textures while pages change
    // Read once and constant, so the number of pages stays the same while the gallery is open.
    const std::vector<std::string> names_ = Roster(false), towers_ = Roster(true);
    std::vector<Ref<SceneObject>> shown_;
    std::vector<Ref<Figure>> acting_, hit_;
    std::size_t page_ = 0, act_ = 0;
    double nextAct_ = 0;
    Subscriptions clicks_;
};

ELEMENT(GalleryFigures);

}  // namespace
}  // namespace Korrund
