/*
 * Collects links as they are constructed and passes their handlers only the listed parameters.
 */
#include "FirebaseWrapper.Runtime/LinkAttribute.h"

namespace Corvane {
namespace {

// A static inside a function exists at its first use, so links declared in other files can
// register during static initialization, whatever their order.
std::vector<const LinkAttribute*>& DeclaredLinks() {
    static std::vector<const LinkAttribute*> all;
    return all;
}

}  // namespace

LinkAttribute::LinkAttribute(std::string_view path, std::initializer_list<std::string_view> parameters, Handler handler)
    : path_(path), parameters_(parameters), handler_(handler) {
    DeclaredLinks().push_back(this);
}

void LinkAttribute::Call(const Params& parameters) const {
    Params known;
    for (const std::string_view name : parameters_)
        if (const Value* value = parameters.Find(name)) known.Set(name, *value);
    handler_(known);
}

const std::vector<const LinkAttribute*>& LinkAttribute::All() {
    return DeclaredLinks();
}

}  // namespace Corvane
