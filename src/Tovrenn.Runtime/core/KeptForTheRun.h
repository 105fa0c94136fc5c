#pragma once

#include <memory>
#include <typeindex>

namespace Korrund {

namespace detail {
std::shared_ptr<void>& KeptByTheApplication(std::type_index type);
}

// A feature's data that lasts for the whole run, whoever is logged in. The application object owns one record of each
// type, created on first use, so that features need no statics.
//
//     struct OffersSeen { bool starterPack = false; };
//     KeptForTheRun<OffersSeen>().starterPack = true;
template <class T>
T& KeptForTheRun() {
    std::shared_ptr<void>& kept = detail::KeptByTheApplication(typeid(T));
    if (!kept) kept = std::make_shared<T>();
    return *static_cast<T*>(kept.get());
}

}  // namespace Korrund
