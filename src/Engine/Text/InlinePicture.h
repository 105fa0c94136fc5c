#pragma once

#include <string>

namespace Corvane {

// What <sprite=N> shows in a line of text.
struct InlinePicture {
    std::string name;  // in Pictures
    float aspect = 1;  // width by height

    static InlinePicture Find(int index);
};

}  // namespace Corvane
