/*
 * Works out which part of the screen is free, from the cutouts that the system or the phone's
 * manufacturer reports. GetScreenSafeArea asks GetAndroidInsets once and stores the answer with
 * its orientation; later calls reuse it and only exchange edges after a half turn. ToSafeArea then
 * turns the insets into a rectangle with the current screen size. The stored pair is shared by the
 * whole process and lasts until ForgetKnown.
 */
#include "Corvane.Runtime/foundation/ScreenInset.h"

#include <optional>
#include <utility>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Platform.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Corvane {
namespace {

// The insets of the first query, and the orientation that they belong to.
std::optional<ScreenInset> knownInsets;
// Has a meaning only while knownInsets is set.
ScreenOrientation knownOrientation{};

// Throws when the question has no answer; GetAndroidInsets catches that and goes on as if there
// were no notch.
const std::string& AskMaker(const std::string& question) {
    const auto& answers = Platform::Facts().makerAnswers;
    const auto answer = answers.find(question);
    if (answer == answers.end()) throw Error("the phone's manufacturer class has no " + question);
    return answer->second;
}

// For systems without a query for cutouts: each manufacturer has a way of its own.
bool HasNotchByMaker(const std::string& maker) {
    if (maker == "huawei") return AskMaker("com.huawei.android.util.HwNotchSizeUtil.hasNotchInScreen") == "true";
    if (maker == "oppo") return Platform::Facts().features.contains("com.oppo.feature.screen.heteromorphism");
    if (maker == "vivo") return AskMaker("android.util.FtFeature.isFeatureSupport(32)") == "true";
    if (maker == "xiaomi") return AskMaker("ro.miui.notch") == "1";
    // Other manufacturers count as having no notch. The name must arrive in lower case to match
    // above.
    return false;
}

bool IsPortrait(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
}

}  // namespace

// On a screen of 1080 by 2400 with a top inset of 80 and no others, this gives (0, 80, 1080,
// 2320).
Rect ScreenInset::ToSafeArea() const {
    return {left, top, static_cast<float>(System::ScreenWidth()) - right - left,
            static_cast<float>(System::ScreenHeight()) - top - bottom};
}

ScreenInset ScreenInset::FromString(std::string_view data) {
    try {
        return FromJson<ScreenInset>(data);
    } catch (const Error&) {
        return {};
    }
}

std::string ScreenInset::ToString() const {
    return Format("top {0}, left {1}, right {2}, bottom {3}", top, left, right, bottom);
}

void ScreenInset::ForgetKnown() {
    knownInsets.reset();
}

ScreenOrientation System::GetOrientation() {
    switch (GetDeviceRotation()) {
        case 0:
            return ScreenOrientation::Portrait;
        case 1:
            return ScreenOrientation::LandscapeLeft;
        case 2:
            return ScreenOrientation::PortraitUpsideDown;
        case 3:
            return ScreenOrientation::LandscapeRight;
        default:
            return ScreenOrientation::Unknown;
    }
}

Rect System::GetScreenSafeArea() {
    const ScreenOrientation orientation = GetOrientation();
    if (!knownInsets) {
        ScreenInset insets = GetAndroidInsets();
        const auto bar = static_cast<float>(GetNavigationBarHeight());
        // A bottom inset of 120 with a bar of 48 becomes 72. An inset smaller than the bar stays
        // as it is, so the value can't turn negative.
        if (insets.bottom >= bar) insets.bottom -= bar;
        knownInsets = insets;
        knownOrientation = orientation;
    } else if (orientation != knownOrientation) {
        // After a half turn each edge lies opposite: a top inset of 80 becomes a bottom inset of
        // 80. The stored orientation moves along, so turning back exchanges them again.
        if (IsPortrait(orientation) && IsPortrait(knownOrientation)) {
            std::swap(knownInsets->top, knownInsets->bottom);
            std::swap(knownInsets->left, knownInsets->right);
            knownOrientation = orientation;
        } else {
            // The stored insets and their orientation both stay, so they match again once the
            // device returns to that orientation. Until then each call warns and uses the old
            // insets.
            LOG_WARNING("Unsupported rotation from " + std::string(EnumName(knownOrientation)) + " to " +
                        std::string(EnumName(orientation)));
        }
    }
    return knownInsets->ToSafeArea();
}

ScreenInset System::GetAndroidInsets() {
    const PlatformFacts& facts = Platform::Facts();
    // Android has its own query for cutouts from API level 28 on; older systems need the
    // manufacturer's way.
    if (GetSDKInt() >= 28) {
        LOG("Getting insets from cutout");
        const ScreenEdges edges = facts.cutout.value_or(ScreenEdges());
        // The order must follow the fields of ScreenInset: top, bottom, left, right. Without a
        // cutout all four are zero.
        return {static_cast<float>(edges.top), static_cast<float>(edges.bottom), static_cast<float>(edges.left),
                static_cast<float>(edges.right)};
    }
    LOG("Getting cutouts on: " + facts.model);
    const std::string maker = LowerCase(facts.manufacturer);
    LOG("Manufacturer: " + maker);
    try {
        // The manufacturers only tell whether there is a notch, so the status bar's height stands
        // in for its size.
        if (HasNotchByMaker(maker)) return GetDefaultInset();
    } catch (const Error& error) {
        LOG_ERROR("Failed to get cutouts on " + maker + ": " + facts.model + ": " + error.what());
    }
    return {};
}

ScreenInset System::GetDefaultInset() {
    const auto height = static_cast<float>(GetStatusBarHeight());
    ScreenInset inset;
    // The inset goes to the edge where the phone's own upper end lies after turning: rotation 1 is
    // LandscapeLeft and sets the left edge. An unknown orientation leaves all insets at zero.
    switch (GetOrientation()) {
        case ScreenOrientation::Portrait:
            inset.top = height;
            break;
        case ScreenOrientation::PortraitUpsideDown:
            inset.bottom = height;
            break;
        case ScreenOrientation::LandscapeLeft:
            inset.left = height;
            break;
        case ScreenOrientation::LandscapeRight:
            inset.right = height;
            break;
        default:
            break;
    }
    return inset;
}

int System::GetStatusBarHeight() {
    return Platform::Facts().statusBarHeight;
}
int System::GetNavigationBarHeight() {
    // A device with a permanent menu key is treated as having no navigation bar.
    return Platform::Facts().hasPermanentMenuKey ? 0 : Platform::Facts().navigationBarHeight;
}

void System::HideSystemUI() {
    Platform::Actions().hideSystemBars(GetSDKInt() >= 19);
}

RECORD(ScreenInset)

}  // namespace Corvane
