#pragma once

#include <random>
#include <vector>

#include "Engine/Drawing/Image.h"

namespace Corvane {

// Fireflies that drift over the area of its object and blink now and then.
class Fireflies : public Component {
public:
    int count = 28;

    void Created();
    void Update();

private:
    struct Fly {
        Ref<Image> light;
        Vec2 pace, phase;  // speed and phase of its path around its place
        float blinkStart;  // when it blinks next
    };
    void Move(Fly& fly);
    float Pick(float least, float most) { return std::uniform_real_distribution<float>(least, most)(random_); }

    std::vector<Fly> flies_;
    std::minstd_rand random_{7};  // a fixed seed, so that screenshots can be compared
    float time_ = 0;
    std::size_t turn_ = 0;
};

}  // namespace Corvane
