#include "base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Corvane {

std::string FullTypeName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           std::free);
    return status == 0 ? name.get() : type.name();
}

std::string TypeName(const std::type_info& type) {
    return std::string(detail::SimpleName(FullTypeName(type)));
}

}  // namespace Corvane
