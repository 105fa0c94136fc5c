#pragma once

#include <type_traits>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

class BaseView;

void AddViewParts(SceneObject& object);  // adds the components that every view needs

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

// Makes a view class known to scene files, with its canvas and canvas group. It stands in the view's header, so that a
// view without code needs no source file.
#define VIEW(Class) [[maybe_unused]] inline const auto view##Class = ::Corvane::MakeView<Class>(#Class)

// The same for a part of a view that needs no canvas: a row, a tile.
#define PART(Class) [[maybe_unused]] inline const auto part##Class = ::Corvane::MakeElement<Class>(#Class)

}  // namespace Corvane
