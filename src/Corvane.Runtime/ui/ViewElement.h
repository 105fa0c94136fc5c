#pragma once

#include <type_traits>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

class BaseView;

void AddViewParts(SceneObject& object);  // what every view needs on its object

template <class T>
Element<T> MakeView(std::string name) {
    static_assert(std::is_base_of_v<BaseView, T>, "a row or tile is a PART: as a VIEW it would lie behind its view");
    return Element<T>(detail::AddElementKind(std::move(name),
                                             [](SceneObject& object) -> Component& {
                                                 AddViewParts(object);
                                                 return object.Add<T>();
                                             }))
        .Like("BaseView");
}

// Makes a view class known to scene files; it comes with its canvas and canvas group. In the view's header, so that a
// view without code of its own needs no more than that.
#define VIEW(Class) [[maybe_unused]] inline const auto view##Class = ::Corvane::MakeView<Class>(#Class)

// The same for a part of a view that needs no canvas: a row, a tile.
#define PART(Class) [[maybe_unused]] inline const auto part##Class = ::Corvane::MakeElement<Class>(#Class)

}  // namespace Corvane
