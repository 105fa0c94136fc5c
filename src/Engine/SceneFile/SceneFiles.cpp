/*
 * Turns the XML elements of scenes and templates into trees of objects with components. A Source
 * pairs a node with the parameters valid there, and a Builder walks it recursively: it adds the
 * component, applies attributes and makes the children. What refers to other elements is merely
 * noted on the way, because the target may not exist yet. Finish then binds ids to parts, resolves
 * references and checks for missing parts, so it has to follow Make before a branch is switched
 * on. Recipes keep a Source and run the same two steps on each copy.
 */
#include "Engine/SceneFile/SceneFiles.h"

#include <charconv>
#include <map>

#include "Engine/Animation/AnimatorTable.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/ElementAttributes.h"
#include "Engine/SceneFile/Mirroring.h"
#include "Engine/SceneFile/Placement.h"
#include "Engine/SceneFile/SceneDocuments.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Fonts.h"
#include "base/Error.h"

namespace Corvane {
namespace {

SceneDocuments& documents = SceneDocuments::All();
// Shared by all builders; while it is empty, Say skips the check.
SceneFiles::AttributeCheck attributeCheck;

constexpr int mostTemplates = 50;  // limit of templates within each other

using Parameters = std::map<std::string, std::string, std::less<>>;

// The file and node that an element comes from, and the values of {name} there.
struct Source {
    // Keeps the node valid, which is a mere handle into this document. Recipes rely on it, as they
    // hold a copy of the Source.
    std::shared_ptr<const SceneDocument> document;
    pugi::xml_node node;
    // Null where no template surrounds the text; braces then stay as written.
    std::shared_ptr<const Parameters> parameters;
    bool mirrors = true;  // left and right are exchanged where text runs from right to left

    [[noreturn]] void Fail(const std::string& what) const { throw Error(document->Place(node) + ": " + what); }

    // With w = 24, "{w}-{0}" becomes "24-{0}": the search goes on behind the inserted 24, finds no
    // parameter 0 and steps over that brace. Inserted values aren't searched again, so a value
    // that contains its own name can't cause an endless loop.
    std::string Text(const char* raw) const {
        std::string text = raw;
        for (std::size_t open = text.find('{'); open != std::string::npos; open = text.find('{', open)) {
            const std::size_t close = text.find('}', open);
            const auto found = close == std::string::npos || !parameters
                                   ? Parameters::const_iterator()
                                   : parameters->find(std::string_view(text).substr(open + 1, close - open - 1));
            // The order of the tests matters: `found` may be compared with end() only if it came
            // from `parameters`.
            if (close == std::string::npos || !parameters || found == parameters->end()) {
                open++;  // "{0}" of a text is no parameter
                continue;
            }
            text.replace(open, close - open + 1, found->second);
            open += found->second.size();
        }
        return text;
    }

    // Concerns the children, not the element itself. Once off, it stays off for everything below.
    bool MirrorsChildren() const { return mirrors && std::string_view(node.attribute("mirrors").value()) != "false"; }

    // Asks whether a parameter has a value, not whether it is true. For if="hint", Text gets
    // "{hint}": an unknown parameter comes back unchanged and an empty one as "", and both leave
    // the child out, while even the value "false" lets it in.
    bool Wants(pugi::xml_node child) const {
        const auto given = [&](const char* name) {
            const std::string parameter = "{" + std::string(child.attribute(name).value()) + "}";
            const std::string text = Text(parameter.c_str());
            return !text.empty() && text != parameter;
        };
        return (!child.attribute("if") || given("if")) && (!child.attribute("unless") || !given("unless"));
    }
};

// Builds one branch of objects while it is inactive, then connects references and parts.
class Builder {
public:
    // Fill makes the children too, so they are placed before their parent. One Placement passes
    // through all levels of templates, and the last value set in it wins.
    void Make(SceneObject& object, const Source& source) {
        Placement placement;
        Fill(object, source, placement);
        placement.Apply(object, Fonts::RightToLeft() && source.mirrors);
        if (source.mirrors) Mirroring::Follow(object);
    }
    void Finish(SceneObject& root);

private:
    struct Pending {  // a reference to another element
        SceneObject* from;
        Component* component;
        const ElementValue* value;
        // `place` is text made in advance, so that Finish can report a mistake without the Source.
        std::string id, place;
    };
    struct Named {
        SceneObject* object;
        std::string id, place;
    };

    SceneObject& Add(SceneObject& parent, const Source& source);
    // Applies an element's attributes. Its placement is applied last, because the user of a template may override it.
    // Returns the kind of the element; null for a plain object.
    const ElementKind* Fill(SceneObject& object, const Source& source, Placement& placement);
    const ElementKind* FillFromTemplate(SceneObject& object, const Source& source, const SceneTemplate& found,
                                        Placement& placement);
    const ElementKind* FillFromScene(SceneObject& object, const Source& source, Placement& placement);
    // `main` is the kind that plain attribute names are tried on first. `taken` holds the names
    // that were already used up as parameters and are skipped; null skips none.
    void Say(SceneObject& object, const ElementKind* main, const Source& source, const Parameters* taken,
             Placement& placement);
    void SayOne(SceneObject& object, const ElementKind* main, const Source& source, std::string_view name,
                const std::string& text);
    void SetValue(SceneObject& object, const ElementKind& kind, const ElementValue& value, const Source& source,
                  const std::string& text);
    void AddChildren(SceneObject& object, const Source& source);
    static void BindPart(const Named& named);
    static void CheckParts(SceneObject& object);

    // Neither list is ever emptied, so a Builder serves a single branch.
    std::vector<Pending> references_;
    std::vector<Named> named_;
    SceneObject* slot_ = nullptr;
    int templates_ = 0;  // number of templates around the current element
};

// Each run has a Builder of its own and treats the copy as the root. It calls Make rather than
// Add, so the prototype attribute doesn't give the copy a recipe in turn.
Recipe RecipeOf(const Source& source) {
    return [source](SceneObject& copy) {
        Builder builder;
        builder.Make(copy, source);
        builder.Finish(copy);
    };
}

// An attribute of the element itself, or else of its template's own element.
std::string OwnAttribute(const Source& source, const char* name) {
    // What is written at the place of use wins, even when it is empty.
    if (const pugi::xml_attribute given = source.node.attribute(name)) return source.Text(given.value());
    const SceneTemplate* found = documents.FindTemplate(source.node.name());
    return found ? found->node.first_child().attribute(name).value() : "";
}

SceneObject& Builder::Add(SceneObject& parent, const Source& source) {
    const std::string id = source.Text(source.node.attribute("id").value());
    const std::string name = OwnAttribute(source, "name");
    // The id comes first because Finish looks for references by the name of an object.
    SceneObject& object = parent.AddChild(!id.empty() ? id : !name.empty() ? name : source.node.name());
    object.SetActive(false);
    Make(object, source);
    // Noted after Make, so ids further down are bound before this one.
    if (!id.empty()) named_.push_back({&object, id, source.document->Place(source.node)});
    // A prototype is built and checked like its neighbours but stays inactive, whatever its active
    // attribute says.
    if (source.node.attribute("prototype").as_bool()) {
        object.SetRecipe(RecipeOf(source));
    } else if (OwnAttribute(source, "active") != "false") {
        object.SetActive(true);
    }
    return object;
}

const ElementKind* Builder::Fill(SceneObject& object, const Source& source, Placement& placement) {
    object.Place().AddRect();
    const std::string_view tag = source.node.name();
    // Looked up before the element kinds, so a template hides a kind of the same name.
    if (const SceneTemplate* found = documents.FindTemplate(tag))
        return FillFromTemplate(object, source, *found, placement);
    if (tag == "Scene") return FillFromScene(object, source, placement);
    const ElementKind* kind = ElementKind::ByName(tag);
    // A kind that can't be added is no element either. "Object" is the one tag that needs no kind.
    if (kind ? !kind->add : tag != "Object") source.Fail("there is no element " + std::string(tag));
    if (kind) kind->add(object);
    Say(object, kind, source, nullptr, placement);
    // Set before the children are made, so a slot further down replaces this one.
    if (source.node.attribute("slot").as_bool()) slot_ = &object;
    AddChildren(object, source);
    return kind;
}

const ElementKind* Builder::FillFromTemplate(SceneObject& object, const Source& source, const SceneTemplate& found,
                                             Placement& placement) {
    // Without this limit a template that contains itself would recurse until the stack runs out.
    // Fifty levels pass, the next one fails.
    if (templates_ == mostTemplates) source.Fail("the template " + std::string(source.node.name()) + " holds itself");
    templates_++;
    auto parameters = std::make_shared<Parameters>();
    // The attributes of the template declare its parameters and their defaults. With size="24"
    // there, <Tile size="{w}"/> where w is 32 gives size 32, and a plain <Tile/> gives 24. The
    // given text is resolved with the parameters of the user, not of the template.
    for (const pugi::xml_attribute attribute : found.node.attributes())
        if (std::string_view(attribute.name()) != "name") {
            const pugi::xml_attribute given = source.node.attribute(attribute.name());
            (*parameters)[attribute.name()] = given ? source.Text(given.value()) : attribute.value();
        }
    // Put aside so that a slot inside this template isn't taken for one of the surrounding
    // template. It is restored before the user's children are made, since one of these may be the
    // slot of the surrounding template.
    SceneObject* const outerSlot = std::exchange(slot_, nullptr);
    const Source inner{found.document, found.node.first_child(), parameters, source.mirrors};
    const ElementKind* const main = Fill(object, inner, placement);
    SceneObject& slot = slot_ ? *slot_ : object;
    slot_ = outerSlot;
    // Comes after the template's own attributes and so overrides them. `main` is the kind at the
    // innermost level, which lets the user set its values through several templates.
    Say(object, main, source, parameters.get(), placement);
    // These children belong to the user's file and use its parameters. Without a slot they go into
    // the element itself.
    AddChildren(slot, source);
    templates_--;
    return main;
}

// <Scene of="BattleView" isTutorial="true"/>: uses the first element of another scene like a template.
const ElementKind* Builder::FillFromScene(SceneObject& object, const Source& source, Placement& placement) {
    if (templates_ == mostTemplates) source.Fail("the scene holds itself");
    templates_++;
    const auto other = documents.Scene(source.node.attribute("of").value());
    const pugi::xml_node root = other->xml.document_element();
    object.SetName(root.name());
    // The other scene gets no parameters, so {name} stays literal in it.
    const ElementKind* const main = Fill(object, {other, root, nullptr, source.mirrors}, placement);
    const Parameters taken{{"of", ""}};
    Say(object, main, source, &taken, placement);
    templates_--;
    return main;
}

void Builder::AddChildren(SceneObject& object, const Source& source) {
    // Comments and text between elements are nodes too and are passed over.
    for (const pugi::xml_node child : source.node.children())
        if (child.type() == pugi::node_element && source.Wants(child))
            Add(object, {source.document, child, source.parameters, source.MirrorsChildren()});
}

void Builder::Say(SceneObject& object, const ElementKind* main, const Source& source, const Parameters* taken,
                  Placement& placement) {
    // Components are added before the attributes are read, so an attribute can set a value of an
    // added component wherever it stands in the element.
    if (const pugi::xml_attribute more = source.node.attribute("add")) {
        const std::string names = source.Text(more.value());
        for (std::size_t from = 0; from < names.size();) {
            // The last name ends at the end of the text. "A  B" gives "A", an empty name that is
            // skipped, and "B"; then `from` is 5, past the size of 4, and the loop ends.
            const std::size_t end = std::min(names.find(' ', from), names.size());
            const std::string name = names.substr(from, end - from);
            from = end + 1;
            if (name.empty()) continue;
            const ElementKind* kind = ElementKind::ByName(name);
            if (!kind || !kind->add) source.Fail("there is no component " + name);
            kind->add(object);
        }
    }
    for (const pugi::xml_attribute attribute : source.node.attributes()) {
        const std::string_view name = attribute.name();
        if (taken && taken->contains(name)) continue;
        const std::string text = source.Text(attribute.value());
        // icon="{icon}" with an empty parameter leaves the value as it is, while icon="" written
        // out sets an empty text.
        if (text.empty() && *attribute.value()) continue;  // a parameter without a value
        try {
            if (name == "scale" || name == "rotate" || name == "z") continue;  // these are applied below
            if (attributeCheck) attributeCheck(object, name, text);
            // Placement comes first: a component's own "width" can be reached only with its kind
            // in front, as in "Kind.width".
            if (!placement.Set(name, text)) SayOne(object, main, source, name, text);
        } catch (const Error& error) {
            source.Fail(std::string(name) + ": " + error.what());
        }
    }
    Transform& place = object.Place();
    float number = 0;
    const auto read = [&](const char* name) {
        const auto given = source.node.attribute(name);
        if (given && !FromText(source.Text(given.value()), number)) source.Fail(std::string(name) + " wants a number");
        // empty() is true for an attribute that is absent, not for one with an empty text.
        return !given.empty();
    };
    if (read("scale")) place.SetLocalScale({number, number, number});
    if (read("rotate")) place.SetLocalRotation(Rotation::FromAngles({0, 0, number}));
    if (read("z")) place.SetLocalPosition({place.LocalPosition().x, place.LocalPosition().y, number});
}

void Builder::SayOne(SceneObject& object, const ElementKind* main, const Source& source, std::string_view name,
                     const std::string& text) {
    // Other steps read these, so they must not end as unknown attributes.
    for (const std::string_view known : {"id", "name", "active", "prototype", "slot", "add", "if", "unless", "mirrors"})
        if (name == known) return;
    // "Button.onClick" asks the kind Button for onClick and looks nowhere else. Without a dot the
    // main kind is tried first, then the kinds of the components in their order, and last the
    // attributes that fit any element.
    if (const std::size_t dot = name.find('.'); dot != std::string_view::npos) {
        const ElementKind* kind = ElementKind::ByName(name.substr(0, dot));
        const ElementValue* value = kind ? kind->Find(name.substr(dot + 1)) : nullptr;
        if (!value) source.Fail("there is no value " + std::string(name));
        return SetValue(object, *kind, *value, source, text);
    }
    if (const ElementValue* value = main ? main->Find(name) : nullptr)
        return SetValue(object, *main, *value, source, text);
    for (const auto& component : object.Components())
        if (const ElementKind* kind = ElementKind::ByName(component->Class().name))
            if (const ElementValue* value = kind->Find(name)) return SetValue(object, *kind, *value, source, text);
    const auto* attribute = FindElementAttribute(name);
    if (!attribute) source.Fail(std::string(source.node.name()) + " has no attribute " + std::string(name));
    if (!(*attribute)(object, text)) source.Fail(std::string(name) + ": \"" + text + "\" is no value for it");
}

void Builder::SetValue(SceneObject& object, const ElementKind& kind, const ElementValue& value, const Source& source,
                       const std::string& text) {
    // Runs backwards, so of two components of one kind the one added last gets the value. The
    // names must be equal: a derived class doesn't count as its base.
    for (std::size_t i = object.Components().size(); i-- > 0;) {
        Component& component = *object.Components()[i];
        if (component.Class().name != kind.name) continue;
        // The target may stand further down in the file, so Finish sets this value.
        if (value.isReference)
            references_.push_back({&object, &component, &value, text, source.document->Place(source.node)});
        else if (!value.set(component, text, nullptr))
            source.Fail(value.name + ": \"" + text + "\" is no value for it");
        return;
    }
    source.Fail("the element has no " + kind.name);
}

// An id belongs to the nearest component above that has a part of that name.
void Builder::BindPart(const Named& named) {
    // "rows[2]" gives the name "rows" and index 2, as from_chars stops at the closing bracket.
    // Without a bracket the whole id is the name.
    const std::size_t bracket = named.id.find('[');
    const std::string_view name = std::string_view(named.id).substr(0, bracket);
    std::size_t index = 0;
    if (bracket != std::string::npos)
        std::from_chars(named.id.data() + bracket + 1, named.id.data() + named.id.size(), index);
    // Starts at the parent, so an element is never a part of its own component. The walk may leave
    // the branch being built: a template can fill a part of a component above it.
    for (SceneObject* at = named.object->Parent(); at; at = at->Parent())
        for (const auto& owner : at->Components()) {
            const ViewPart* part = owner->Class().parts ? owner->Class().parts->Find(name) : nullptr;
            if (!part) continue;
            // True for a list without a number and for a single part with one.
            if (part->isList == (bracket == std::string::npos))
                throw Error(named.place + ": " + named.id + (part->isList ? " needs a number" : " is no list"));
            if (!part->bind(*owner, *named.object, index))
                throw Error(named.place + ": " + named.id + " has to be a " + std::string(part->wanted));
            // The first component with a part of that name decides; a wrong kind of element is an
            // error and doesn't send the search further up.
            return;
        }
    throw Error(named.place + ": no field takes the id " + named.id);
}

void Builder::CheckParts(SceneObject& object) {
    for (const auto& owner : object.Components())
        for (const PartList* list = owner->Class().parts; list; list = list->base)
            for (const ViewPart& part : list->own)
                if (!part.mayLack && !part.isBound(*owner))
                    throw Error(object.Name() + ": " + std::string(owner->Class().name) +
                                " needs an element with the id " + std::string(part.name));
    for (std::size_t i = 0; i < object.ChildCount(); i++) CheckParts(object.Child(i));
}

// Parts are bound before CheckParts, which would otherwise miss them all.
void Builder::Finish(SceneObject& root) {
    for (const Named& named : named_) BindPart(named);
    for (const Pending& pending : references_) {
        SceneObject* found = nullptr;
        // Searches the element and what is below it, then the same from each parent up to the
        // root. Of several equal ids the nearest wins, so a row of a list finds its own label
        // before that of another row.
        for (SceneObject* at = pending.from; at && !found; at = at == &root ? nullptr : at->Parent())
            found = at->Name() == pending.id ? at : at->FindBelow(pending.id);
        if (!found || !pending.value->set(*pending.component, pending.id, found))
            throw Error(pending.place + ": " + pending.value->name + ": no fitting element has the id " + pending.id);
    }
    CheckParts(root);
}

void BuildRoots(Scene& scene, bool switchOn) {
    const auto document = documents.Scene(scene.Name());
    // Each root has its own Builder, and references can't reach from one root into another. The
    // first mistake ends the whole scene.
    for (const pugi::xml_node node : document->xml.children()) {
        if (node.type() != pugi::node_element) continue;
        SceneObject& root = scene.AddObject(node.name());
        root.SetActive(false);
        Builder builder;
        builder.Make(root, {document, node, nullptr});
        builder.Finish(root);
        if (switchOn && std::string_view(node.attribute("active").value()) != "false") root.SetActive(true);
    }
}

// Checks the templates without parameters that no scene uses: code builds some of them. Their ids aren't checked.
void CheckPlainTemplates(std::vector<std::string>& faults) {
    for (const std::string& name : documents.TemplateNames()) {
        const SceneTemplate& found = *documents.FindTemplate(name);
        // A second attribute means a parameter besides the name, and its default may not be enough
        // to build with.
        if (found.node.first_attribute().next_attribute()) continue;
        Scene scene(name);
        SceneObject& root = scene.AddObject(name);
        root.SetActive(false);
        try {
            Builder().Make(root, {found.document, found.node.first_child(), nullptr});
        } catch (const std::exception& exception) {
            faults.push_back(exception.what());
        }
    }
}

}  // namespace

void SceneFiles::SetFolder(std::filesystem::path folder) {
    documents.SetFolder(std::move(folder));
}

void SceneFiles::Build(Scene& scene) {
    BuildRoots(scene, true);
}

SceneObject& SceneFiles::BuildTemplate(std::string_view name, SceneObject& parent) {
    const SceneTemplate* found = documents.FindTemplate(name);
    if (!found) throw Error("there is no template " + std::string(name));
    auto parameters = std::make_shared<Parameters>();
    // Nobody gives values here, so the defaults apply. The name is included, unlike in
    // FillFromTemplate.
    for (const pugi::xml_attribute attribute : found->node.attributes())
        (*parameters)[attribute.name()] = attribute.value();
    SceneObject& object = parent.AddChild(std::string(name));
    object.SetActive(false);
    try {
        Builder builder;
        builder.Make(object, {found->document, found->node.first_child(), parameters});
        builder.Finish(object);
    } catch (...) {
        // Removes the half-built object from its parent before the error goes on to the caller.
        object.Destroy();
        throw;
    }
    // Switched on after Finish, when references and parts are connected, even if the template says
    // active="false".
    object.SetActive(true);
    return object;
}

Recipe SceneFiles::RecipeOf(std::shared_ptr<const SceneDocument> document) {
    const pugi::xml_node node = document->xml.document_element();
    // The node was fetched first because the pointer is moved away here. The qualified name is
    // needed: a plain RecipeOf would mean this method itself.
    return Corvane::RecipeOf({std::move(document), node, nullptr});
}

std::vector<std::string> SceneFiles::Names() {
    return documents.SceneNames();
}

std::vector<std::string> SceneFiles::CheckAll() {
    std::vector<std::string> faults;
    for (const std::string& name : documents.SceneNames()) {
        Scene scene(name);
        try {
            // Leaves the roots inactive, as the scene is built just to find mistakes.
            BuildRoots(scene, false);
        } catch (const std::exception& exception) {
            const std::string fault = exception.what();  // the fault may stand in a template that several scenes use
            // A fault in "Shop.xml:12" names the scene Shop already. One in "Tiles.xml:8" gets "
            // (in Shop.xml)" added.
            faults.push_back(fault.starts_with(name) ? fault : fault + " (in " + name + ".xml)");
        }
    }
    if (faults.empty()) CheckPlainTemplates(faults);  // otherwise their faults would be listed twice
    for (const std::string& name : AnimatorTable::Names()) try {
            // Called for the Error it may throw; the result isn't needed.
            AnimatorTable::Find(name);
        } catch (const Error& error) {
            faults.push_back(error.what());
        }
    return faults;
}

void SceneFiles::SetAttributeCheck(AttributeCheck check) {
    attributeCheck = std::move(check);
}

bool SceneFiles::HaveChanged() {
    return documents.HaveChanged();
}

}  // namespace Corvane
