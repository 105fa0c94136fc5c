#pragma once

#include <memory>
#include <typeindex>

namespace Korrund {

namespace detail {
std::shared_ptr<void>& KeptByTheApplication(std::type_index type);
}

// What a feature remembers as long as the game runs, whoever is logged in. The application object keeps one record of
// each type, made when it is first asked for; so features need no statics.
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
