// A number that changes over time. Keys are joined by smooth lines through their tangents; where a tangent is
// left out, the line leaves or arrives straight. An empty curve is 0 everywhere.
#pragma once

namespace engine {

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        std::optional<float> in = {}, out = {}; // slopes before and after the key
        friend bool operator==(const Key&, const Key&) = default;
    };
    enum class Outside { Keep, Repeat, PingPong }; // Keep: the value of the first or last key

    Curve() = default;
    Curve(std::initializer_list<Key> keys) : Curve(std::vector<Key>(keys)) {}
    explicit Curve(const std::vector<Key>& keys);
    static Curve linear(float time0, float value0, float time1, float value1);

    int add(Key); // its index, or -1 when there is a key at that time
    int add(float time, float value) { return add({time, value}); }
    const std::vector<Key>& keys() const { return keys_; } // by time

    float operator()(float time) const;

    Outside before = Outside::Keep, after = Outside::Keep;

    friend bool operator==(const Curve&, const Curve&) = default;

private:
    std::vector<Key> keys_;
};

}
