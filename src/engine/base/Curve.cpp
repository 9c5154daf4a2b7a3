/*
 * Keeps the keys sorted, no two at the same time, and joins neighbours by cubic pieces. A time
 * outside the keys is first brought between them by the rule for its side, then the piece around
 * it is looked up.
 */
#include "engine/base/Curve.h"

namespace engine {

namespace {

float brought(float time, float first, float last, Curve::Outside outside) {
    float length = last - first;
    if (outside == Curve::Outside::Keep || length <= 0) return std::clamp(time, first, last);
    // Negative before the first key. With keys from 0 to 2, time -0.5 gives -1 turns and a rest of
    // 1.5; PingPong makes that 0.5.
    float turns = std::floor((time - first) / length);
    float rest = std::clamp(time - first - turns * length, 0.f, length);
    bool isBackwards = outside == Curve::Outside::PingPong && std::fmod(turns, 2) != 0;
    return isBackwards ? last - rest : first + rest;
}

}

Curve::Curve(const std::vector<Key>& keys) {
    // Of several keys at one time the first stays.
    for (const Key& key : keys) add(key);
}

Curve Curve::linear(float time0, float value0, float time1, float value1) {
    return {{time0, value0}, {time1, value1}};
}

int Curve::add(Key key) {
    auto place = std::lower_bound(keys_.begin(), keys_.end(), key.time,
                                  [](const Key& k, float time) { return k.time < time; });
    if (place != keys_.end() && place->time == key.time) return -1;
    place = keys_.insert(place, key);
    return static_cast<int>(place - keys_.begin());
}

float Curve::operator()(float time) const {
    if (keys_.empty()) return 0;
    float first = keys_.front().time, last = keys_.back().time;
    if (time < first) time = brought(time, first, last, before);
    if (time > last) time = brought(time, first, last, after);

    auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                                 [](float time, const Key& k) { return time < k.time; });
    if (next == keys_.begin()) return keys_.front().value;
    if (next == keys_.end()) return keys_.back().value;

    const Key &a = next[-1], &b = *next;
    float length = b.time - a.time, t = (time - a.time) / length;
    float rise = b.value - a.value;
    // Slopes are scaled to a piece of length 1. Without tangents both equal the rise, and the
    // higher terms below cancel to a straight line.
    float out = a.out ? *a.out * length : rise, in = b.in ? *b.in * length : rise;
    return a.value + t * (out + t * (3 * rise - 2 * out - in + t * (out + in - 2 * rise)));
}

}
