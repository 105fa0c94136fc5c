/*
 * Turns an animator document into an AnimatorTable and keeps the result for later callers.
 * AnimatorTable::Find gets the document and lets a Reader fill a new table: a copy of the `like`
 * table if there is one, then the parameters, then the layers with their states, and last a check
 * of where the ways lead. Parameters come before the layers because states and ways look them up
 * while they are read. Mistakes found by the Reader are thrown as Errors with their place;
 * AnimationClip::Find, which picks the clip of a single state, logs them and returns null.
 */
#include "Engine/Animation/AnimatorTable.h"

#include <algorithm>
#include <map>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneDocuments.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

// Calls `use` for each word between spaces: "bar text" gives "bar" and "text". Several spaces in a
// row count as one, and an empty text gives no call.
template <class Use>
void ForWords(std::string_view text, const Use& use) {
    for (std::size_t from = text.find_first_not_of(' '); from != text.npos;) {
        const std::size_t end = std::min(text.find(' ', from), text.size());
        use(text.substr(from, end - from));
        from = text.find_first_not_of(' ', end);
    }
}

class Reader {
public:
    Reader(const SceneDocument& document, AnimatorTable& table) : document_(document), table_(table) {}

    void Read(pugi::xml_node root) {
        // This is a full copy, so what the file adds or replaces below doesn't change the other
        // table, which is shared.
        if (const auto like = root.attribute("like")) table_ = *AnimatorTable::Find(like.value());
        if (table_.layers.empty()) table_.layers.emplace_back().name = "Base Layer";
        for (const pugi::xml_node node : root.children("parameter")) ReadParameter(node);
        // States and ways directly below the root belong to the first layer.
        ReadLayer(root, 0);
        for (const pugi::xml_node node : root.children("layer")) {
            const std::string name = node.attribute("name").value();
            auto found = std::ranges::find(table_.layers, name, &AnimatorTable::Layer::name);
            // A layer whose name is known from the `like` table is extended; a new name goes to
            // the end, so that the indices of the other layers stay as they are.
            if (found == table_.layers.end()) found = table_.layers.insert(found, {name, {}, {}});
            ReadLayer(node, static_cast<std::size_t>(found - table_.layers.begin()));
        }
        // This has to wait until all states are read, since a way may lead to a state further down
        // in the file.
        for (const AnimatorTable::Layer& layer : table_.layers) CheckWays(layer, root);
    }

private:
    [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) const {
        throw Error(document_.Place(node) + ": " + what);
    }

    // A missing attribute gives `otherwise`. One that is there but can't be read is an error, so a
    // typing mistake doesn't pass as the default.
    template <class T>
    T Get(pugi::xml_node node, const char* name, T otherwise) const {
        const pugi::xml_attribute attribute = node.attribute(name);
        if (attribute && !FromText(attribute.value(), otherwise))
            Fail(node, std::string(name) + ": \"" + attribute.value() + "\" is no value for it");
        return otherwise;
    }

    void ReadParameter(pugi::xml_node node) {
        AnimatorTable::Parameter parameter;
        parameter.name = node.attribute("name").value();
        parameter.nameHash = GenerateNameHash(parameter.name);
        parameter.kind = Get(node, "kind", AnimatorValue::Trigger);
        parameter.value = Get(node, "value", 0.0f);
        table_.parameters.push_back(std::move(parameter));
    }

    // The hash of a parameter that the table has.
    int Parameter(pugi::xml_node node, std::string_view name) const {
        const int hash = GenerateNameHash(name);
        if (std::ranges::find(table_.parameters, hash, &AnimatorTable::Parameter::nameHash) == table_.parameters.end())
            Fail(node, "there is no parameter " + std::string(name));
        return hash;
    }

    void ReadLayer(pugi::xml_node from, std::size_t index) {
        AnimatorTable::Layer& layer = table_.layers[index];
        // These go behind the ways from the `like` table, and an Animator takes the first one that
        // holds.
        for (const pugi::xml_node node : from.children("go")) layer.ways.push_back(ReadWay(node));
        std::size_t own = 0;  // where the table's own states end and those of its `like` table begin
        for (const pugi::xml_node node : from.children("state")) {
            AnimatorTable::State state = ReadState(node);
            // A state replaces the one of the same name from the `like` table, and the file's
            // states go to the front in their order. If that table has Idle and Hit and the file
            // has Hit and Gone, the result is Hit, Gone, Idle, and the layer starts in Hit.
            std::erase_if(layer.states, [&](const auto& other) { return other.clip.name == state.clip.name; });
            layer.states.insert(layer.states.begin() + static_cast<std::ptrdiff_t>(own++), std::move(state));
        }
    }

    AnimatorTable::State ReadState(pugi::xml_node node) {
        AnimatorTable::State state;
        AnimationClip& clip = state.clip;
        clip.name = node.attribute("name").value();
        clip.nameHash = GenerateNameHash(clip.name);
        clip.loops = Get(node, "loops", false);
        // What can't be read as a number is taken for the name of a parameter, which must then
        // exist.
        if (const std::string_view speed = node.attribute("speed").value(); !speed.empty())
            if (!FromText(speed, state.speed)) state.speedParameter = Parameter(node, speed);
        if (const std::string_view time = node.attribute("time").value(); !time.empty())
            state.timeParameter = Parameter(node, time);
        for (const pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view tag = child.name();
            if (tag == "move")
                ReadMove(child, clip);
            else if (tag == "call")
                ReadCall(child, clip);
            else if (tag == "go")
                state.ways.push_back(ReadWay(child));
            else
                state.hooks.push_back(ReadHook(child));
        }
        // ReadCall has already raised the length to the latest call. A move from 0.1 that takes
        // 0.2 seconds and a call at 0.5 give 0.5 seconds; `apart` adds nothing. A written
        // `seconds` overrides the result, even with a shorter time.
        for (const AnimationClip::Move& move : clip.moves)
            clip.seconds = std::max(clip.seconds, move.start + move.seconds);
        clip.seconds = Get(node, "seconds", clip.seconds);
        return state;
    }

    void ReadMove(pugi::xml_node node, AnimationClip& clip) const {
        constexpr std::string_view settings[] = {"start", "seconds", "apart", "ease", "each", "part"};
        AnimationClip::Move move;
        move.start = Get(node, "start", 0.0f);
        move.seconds = Get(node, "seconds", 0.0f);
        move.apart = Get(node, "apart", 0.0f);
        move.ease = Get(node, "ease", Ease::Out);
        move.each = !node.attribute("each").empty();
        ForWords(node.attribute(move.each ? "each" : "part").value(),
                 [&](auto name) { move.parts.emplace_back(name); });
        bool moves = false;
        // Each attribute that isn't a setting names a value to change and becomes a Move of its
        // own, so x and alpha in one element share their parts and timing.
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string name = attribute.name();
            if (std::ranges::find(settings, name) != std::end(settings)) continue;
            if (!ParseEnum(name, move.what)) Fail(node, "nothing can change " + name);
            Vec2 ends;
            // `move` is used again for the next attribute. With x="-8 8" alpha="1", alpha would
            // start at -8 if `from` weren't reset.
            if (FromText(attribute.value(), ends))
                move.from = ends.x, move.to = ends.y;
            else if (FromText(attribute.value(), move.to))
                move.from.reset();
            else
                Fail(node, name + " wants one or two numbers");
            clip.moves.push_back(move);
            moves = true;
        }
        if (!moves) Fail(node, "says nothing of what moves");
    }

    void ReadCall(pugi::xml_node node, AnimationClip& clip) const {
        AnimationClip::Call call;
        call.at = Get(node, "at", 0.0f);
        call.message = node.attribute("message").value();
        if (const auto with = node.attribute("with")) call.argument = Value(std::string(with.value()));
        if (call.message.empty()) Fail(node, "a call needs a message");
        clip.calls.push_back(std::move(call));
        clip.seconds = std::max(clip.seconds, clip.calls.back().at);
    }

    AnimatorTable::Way ReadWay(pugi::xml_node node) const {
        AnimatorTable::Way way;
        way.to = GenerateNameHash(node.attribute("to").value());
        way.atEnd = Get(node, "atEnd", false);
        // All words must hold together. "!lives<1" is taken apart from the left: the negation,
        // then the sign with its number, and what remains is the parameter's name.
        ForWords(node.attribute("when").value(), [&](std::string_view text) {
            AnimatorTable::Condition condition;
            if (text.starts_with('!')) {
                condition.negated = true;
                text.remove_prefix(1);
            }
            if (const std::size_t sign = text.find_first_of("<>="); sign != text.npos) {
                condition.compare = text[sign];
                if (!FromText(text.substr(sign + 1), condition.value))
                    Fail(node, std::string(text) + " needs a number");
                text = text.substr(0, sign);
            }
            condition.parameter = Parameter(node, text);
            way.when.push_back(condition);
        });
        // Without a condition and without `atEnd`, such a way would be taken at the first check.
        if (way.when.empty() && !way.atEnd) Fail(node, "says nothing of when to go");
        return way;
    }

    AnimatorTable::Hook ReadHook(pugi::xml_node node) const {
        const ElementKind* kind = ElementKind::ByName(node.name());
        // Animator::AddHooks relies on these checks and uses the kind and its values without
        // asking again.
        if (!kind || !kind->add) Fail(node, "there is no animator hook " + std::string(node.name()));
        AnimatorTable::Hook hook{kind->name, {}, document_.Place(node)};
        for (const pugi::xml_attribute attribute : node.attributes()) {
            if (!kind->Find(attribute.name())) Fail(node, kind->name + " has no value " + attribute.name());
            hook.values.push_back({attribute.name(), attribute.value()});
        }
        return hook;
    }

    // The `like` table's ways are checked too. A way keeps only the hash of its target, so the
    // message can't name the missing state.
    void CheckWays(const AnimatorTable::Layer& layer, pugi::xml_node root) const {
        const auto check = [&](const std::vector<AnimatorTable::Way>& ways) {
            for (const AnimatorTable::Way& way : ways)
                if (!layer.Find(way.to)) Fail(root, "a way leads to a state that isn't there");
        };
        check(layer.ways);
        for (const AnimatorTable::State& state : layer.states) check(state.ways);
    }

    const SceneDocument& document_;
    AnimatorTable& table_;
};

}  // namespace

// The result points into `states` and is good only as long as the table lives and its states
// aren't moved.
const AnimatorTable::State* AnimatorTable::Layer::Find(int nameHash) const {
    for (const State& state : states)
        if (state.clip.nameHash == nameHash) return &state;
    return nullptr;
}

std::shared_ptr<const AnimatorTable> AnimatorTable::Find(std::string_view name) {
    struct Known {
        std::shared_ptr<const SceneDocument> document;
        std::shared_ptr<const AnimatorTable> table;
    };
    static std::map<std::string, Known, std::less<>> known;
    const auto document = SceneDocuments::All().Animator(name);
    // Reading a `like` table comes back into this function and may add entries; references into a
    // std::map stay valid through that.
    Known& kept = known[std::string(name)];
    // The same document means that the kept table still fits; another one is read anew. An entry
    // with a document but no table is still being read further up the call stack, so a `like` has
    // led back to it.
    if (kept.document == document) {
        if (!kept.table) throw Error(document->path.filename().string() + ": its `like` leads back to itself");
        return kept.table;
    }
    kept = {document, nullptr};
    auto table = std::make_shared<AnimatorTable>();
    try {
        Reader(*document, *table).Read(document->xml.document_element());
    } catch (...) {
        // Without this, the next call would take the failed entry for one that is still being read
        // and report a wrong cause.
        kept = {};
        throw;
    }
    kept.table = table;
    return table;
}

std::vector<std::string> AnimatorTable::Names() {
    return SceneDocuments::All().AnimatorNames();
}

std::shared_ptr<const AnimationClip> AnimationClip::Find(std::string_view name) {
    // For "Lobby/collect" the slash is at 5, so the table is "Lobby" and the state starts at 6.
    // Without a slash the whole name is the table and the state's name is empty; the limits keep
    // substr within the text.
    const std::size_t slash = std::min(name.find('/'), name.size());
    try {
        const auto table = AnimatorTable::Find(name.substr(0, slash));
        const int hash = GenerateNameHash(name.substr(std::min(slash + 1, name.size())));
        // The first layer that has the state wins. The returned pointer shares ownership of the
        // whole table, so the clip stays valid even when Find later replaces the kept table.
        for (const AnimatorTable::Layer& layer : table->layers)
            if (const AnimatorTable::State* state = layer.Find(hash)) return {table, &state->clip};
        LOG_WARNING("there is no clip " + std::string(name));
    } catch (const Error& error) {
        DebugLogger::LogException(Error("clip " + std::string(name) + ": " + error.what()));
    }
    return nullptr;
}

}  // namespace Corvane
