/*
 * Computes the gusts of the wind and publishes its bend to the shaders as two global matrices. The
 * controller created last is the current wind: the static queries go through it, and an older one
 * leaves the matrices alone when it is destroyed. A gust is a product of cosines over time. Places
 * downwind see the same curve later, by the offset that GetTimeOfffset gives.
 */
#include "Corvane.Runtime/rendering/trees/WindController.h"

#include <numbers>
#include <sstream>

#include "Engine/Drawing/Material.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "base/Error.h"

namespace Corvane {
namespace {

Ref<WindController> newestWind;

void PublishBend(const Matrix& bend, const Matrix& counterBend) {
    Material::Globals().Set("_WindBendMatrix", bend);
    Material::Globals().Set("_WindCounterBendMatrix", counterBend);
}

}  // namespace

Matrix TurnAboutRight(const SceneObject& object, float degrees) {
    // A quaternion holds the sine and cosine of half the angle, hence 360 and not 180: 90 degrees
    // give pi / 4.
    const float half = degrees * std::numbers::pi_v<float> / 360;
    const Vec3 axis = Normalized(object.Place().World().x) * std::sin(half);
    return Place({}, {axis.x, axis.y, axis.z, std::cos(half)}, {1, 1, 1});
}

WindController* WindController::Instance() {
    return newestWind.Get();
}

void WindController::Created() {
    newestWind = this;
    UpdateMatrix();
}

// Another scene's controller may have taken over already.
void WindController::Destroyed() {
    if (Instance() == this) PublishBend({}, {});
}

// The matrices are computed at the time of the call, so a new bend or a turn of the object needs
// another call to reach the shaders.
void WindController::UpdateMatrix() const {
    PublishBend(TurnAboutRight(Object(), bend), TurnAboutRight(Object(), -bend));
}

float WindController::GetTimeOfffset(Vec3 world) const {
    const Matrix& place = Object().Place().World();
    // 10 units downwind at a speed of 5 give -2 seconds. The axis is normalized so that the
    // object's scale doesn't change the result.
    return windSpeed == 0 ? 0 : -Dot(world - place.origin, Normalized(place.z)) / windSpeed;
}

float WindController::GetEffectAtTime(double time) {
    return newestWind ? newestWind->ComputeNoise(newestWind->windFrequency * time) : 1;
}

float WindController::ComputeNoise(double x) const {
    double product = 1;
    for (const float frequency : noiseParam) product *= std::cos(frequency * x);
    return static_cast<float>(product);
}

ELEMENT(WindController)
    .Value("bend", &WindController::bend)
    .Value("windSpeed", &WindController::windSpeed)
    .Value("windFrequency", &WindController::windFrequency)
    .Value("noiseParam", [](WindController& wind, const std::string& text) {
        std::istringstream words(text);
        // An empty text leaves no frequencies, and so a constant effect of 1.
        wind.noiseParam.clear();
        for (std::string word; words >> word;)
            if (!FromText(word, wind.noiseParam.emplace_back())) throw Error("needs a list of numbers");
    });

}  // namespace Corvane
