// One number for each win condition of a level, in their order. It lives inside the board, so that copying a board
// allocates nothing.
#pragma once

namespace game::simulation {

class ConditionValues {
public:
    static constexpr int max = 16;

    ConditionValues() = default;
    ConditionValues(std::initializer_list<float> values) : ConditionValues(static_cast<int>(values.size())) {
        std::copy(values.begin(), values.end(), begin());
    }
    explicit ConditionValues(int size, float value = 0) : size_(size) {
        if (size > max) throw std::length_error("Too many win conditions");
        std::fill(begin(), end(), value);
    }

    int size() const { return size_; }
    float& operator[](int k) { return values_[k]; }
    float operator[](int k) const { return values_[k]; }
    float* begin() { return values_.data(); }
    float* end() { return begin() + size_; }
    const float* begin() const { return values_.data(); }
    const float* end() const { return begin() + size_; }

private:
    int size_ = 0;
    std::array<float, max> values_{};
};

}
