/*
 * Supplies the bend functions behind the named curves. Each factory pairs a function with a rate,
 * and at() calls it only for parts strictly between 0 and 1, so no bend has to care about its
 * ends. Ways out and in-out are mostly built from the way in through the templates backwards and
 * halves.
 */
#include "engine/scene/EaseCurve.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace engine {
namespace {

constexpr float kPi = 3.14159265f;
constexpr float kOvershoot = 1.70158f;

float sine(float t, float) {
    return 1 - std::cos(t * kPi / 2);
}

float back(float t, float overshoot) {
    // Negative while (overshoot + 1) * t is below overshoot: with 1.70158 it dips to about -0.1
    // near t = 0.42, then climbs to 1.
    return t * t * ((overshoot + 1) * t - overshoot);
}

float power(float t, float rate) {
    return std::pow(t, rate);
}

/// The same course backwards.
template <float (*in)(float, float)>
float backwards(float t, float rate) {
    return 1 - in(1 - t, rate);
}

/// One half forwards, one half backwards.
template <float (*in)(float, float)>
float halves(float t, float rate) {
    // For power with a rate of 2, t = 0.25 gives 0.5 * 0.5 / 2 = 0.125 and t = 0.75 gives 1 -
    // 0.125 = 0.875.
    return t < 0.5f ? in(2 * t, rate) / 2 : 1 - in(2 - 2 * t, rate) / 2;
}

}  // namespace

EaseCurve EaseCurve::sineIn() {
    return {sine, 0};
}
EaseCurve EaseCurve::sineOut() {
    return {backwards<sine>, 0};
}
EaseCurve EaseCurve::sineInOut() {
    return {[](float t, float) { return (1 - std::cos(t * kPi)) / 2; }, 0};
}
EaseCurve EaseCurve::backIn() {
    return {back, kOvershoot};
}
EaseCurve EaseCurve::backOut() {
    return {backwards<back>, kOvershoot};
}
EaseCurve EaseCurve::backInOut() {
    return {halves<back>, kOvershoot * 1.525f};
}
EaseCurve EaseCurve::in(float rate) {
    return {power, rate};
}
EaseCurve EaseCurve::out(float rate) {
    // Not the way in backwards: it starts faster and comes in sharper.
    return {power, 1 / std::max(rate, 1e-3f)};
}
EaseCurve EaseCurve::inOut(float rate) {
    return {halves<power>, rate};
}
EaseCurve EaseCurve::step() {
    // The jump to the end comes from at(), which returns 1 for a part of 1 without calling the
    // bend.
    return {[](float, float) { return 0.0f; }, 0};
}

bool EaseCurve::find(const std::string& name, EaseCurve& curve) {
    static const std::pair<const char*, EaseCurve> all[] = {
        {"line", {}},
        {"step", step()},
        {"sine in", sineIn()},
        {"sine out", sineOut()},
        {"back in", backIn()},
        {"back out", backOut()},
        {"sine in-out", sineInOut()},
        {"back in-out", backInOut()},
        {"in", in(2)},
        {"out", out(2)},
        {"in-out", inOut(2)},
    };
    auto found = std::find_if(std::begin(all), std::end(all), [&](auto& each) { return name == each.first; });
    if (found == std::end(all)) return false;
    // Written only on success, so the caller's curve keeps its value when the name is unknown.
    curve = found->second;
    return true;
}

}  // namespace engine
