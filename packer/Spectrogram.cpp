/*
 * Draws a sound's frequencies over time, and measures how much of its power lies in a band. Both
 * work on windows of 4096 samples, whose two sides are transformed in one go and whose powers are
 * added. In the picture a column is a moment and a row a frequency, from 50 to 16000 Hz in equal
 * ratios.
 */
#include "packer/Spectrogram.h"

#include "engine/base/Maths.h"

namespace packer {

namespace {

// Must be a power of two, because transform() halves it down to single values.
constexpr size_t size = 4096;
constexpr int width = 1400, height = 480;
constexpr double lowest = 50, highest = 16000;

// A value on a circle's plane, as the transformation needs it.
struct Turn {
    double x = 0, y = 0;

    Turn operator+(Turn other) const { return {x + other.x, y + other.y}; }
    Turn operator-(Turn other) const { return {x - other.x, y - other.y}; }
    Turn operator*(Turn other) const { return {x * other.x - y * other.y, x * other.y + y * other.x}; }
    double power() const { return x * x + y * y; }
};

// From moments to frequencies.
void transform(std::vector<Turn>& values) {
    size_t count = values.size();
    // Brings the values into the order of their mirrored bits, which the steps below need: among 8
    // values, 1 (001) changes places with 4 (100). The comparison lets each pair be swapped once,
    // not back again.
    for (size_t i = 1, mirrored = 0; i < count; i++) {
        size_t bit = count / 2;
        for (; mirrored & bit; bit /= 2) mirrored ^= bit;
        mirrored ^= bit;
        if (i < mirrored) std::swap(values[i], values[mirrored]);
    }
    // Joins transformed halves into wholes of 2, 4, 8 values and so on, in place.
    for (size_t length = 2; length <= count; length *= 2) {
        double angle = -2 * double(engine::pi) / double(length);
        Turn turn{std::cos(angle), std::sin(angle)};
        for (size_t start = 0; start < count; start += length) {
            Turn factor{1, 0};
            for (size_t i = start; i < start + length / 2; i++, factor = factor * turn) {
                Turn even = values[i], odd = values[i + length / 2] * factor;
                values[i] = even + odd;
                values[i + length / 2] = even - odd;
            }
        }
    }
}

// The power of each frequency around a moment; `at` counts from the sound's beginning and may lie outside.
std::vector<double> powersAt(const StereoSound& sound, ptrdiff_t at, bool isLoop) {
    std::vector<Turn> values(size);
    auto count = ptrdiff_t(sound.left.size());
    for (size_t i = 0; i < size; i++) {
        ptrdiff_t place = at + ptrdiff_t(i) - ptrdiff_t(size / 2);
        // The second remainder is for places before the beginning: with a count of 100, -30
        // becomes 70.
        if (isLoop) place = (place % count + count) % count;
        if (place < 0 || place >= count) continue;
        // Fades the window in and out, so that its edges don't look like frequencies of their own.
        double window = 0.5 - 0.5 * std::cos(2 * double(engine::pi) * double(i) / size);
        // The left side is stored as x and the right as y, so one transformation serves both.
        values[i] = {window * sound.left[size_t(place)], window * sound.right[size_t(place)]};
    }
    transform(values);
    std::vector<double> powers(size / 2);
    // Adding the mirrored frequency separates the sides again: the sum is twice the power of left
    // and right together. Entry 0, a constant offset, stays at zero.
    for (size_t i = 1; i < size / 2; i++) powers[i] = values[i].power() + values[size - i].power();
    return powers;
}

engine::Pixel colour(double decibels) { // black, violet, orange, pale yellow
    constexpr double stops[][3] = {{8, 8, 20}, {90, 20, 110}, {230, 90, 60}, {255, 240, 190}};
    // From -80 dB to 0 the colour passes through the four stops; -40 gives 1.5, halfway from
    // violet to orange. The limit of 0.999 keeps stop + 1 inside the table.
    double place = std::clamp(decibels / 80 + 1, 0.0, 0.999) * 3;
    auto stop = size_t(place);
    auto part = [&](size_t i) {
        return uint8_t(stops[stop][i] + (stops[stop + 1][i] - stops[stop][i]) * (place - double(stop)));
    };
    return {part(0), part(1), part(2), 255};
}

// The reverse of the formula for hertz in draw(): 800 Hz lies in row 230.
double rowOf(double hertz) { return std::log(hertz / lowest) / std::log(highest / lowest) * height; }

}

double Spectrogram::tick(double seconds) {
    // Takes the finest step that gives at most 20 marks: 1.5 seconds are marked every 0.1.
    for (double tick : {0.01, 0.1, 1.0})
        if (seconds / tick <= 20) return tick;
    return 10;
}

engine::Picture Spectrogram::draw(const StereoSound& sound, bool isLoop) {
    engine::Picture picture(width, height);
    auto count = ptrdiff_t(sound.left.size());
    double seconds = double(count) / sampleRate, tick = Spectrogram::tick(seconds);
    for (int x = 0; x < width; x++) {
        auto at = count * x / width;
        // A loop is shown from its middle on, so that the seam lies in the centre of the picture
        // where a break would be seen.
        auto powers = powersAt(sound, isLoop ? at + count / 2 : at, isLoop);
        // A column is marked when a multiple of the tick lies between it and the one before.
        bool isTick = std::floor(seconds * x / width / tick) != std::floor(seconds * (x - 1) / width / tick);
        for (int y = 0; y < height; y++) {
            double hertz = lowest * std::pow(highest / lowest, double(y) / height);
            // The row's frequency mostly falls between two entries, so their powers are blended by
            // distance.
            double place = hertz * size / sampleRate, rest = place - std::floor(place);
            double power = powers[size_t(place)] * (1 - rest) + powers[size_t(place) + 1] * rest;
            auto& pixel = picture.pixels()[size_t(y * width + x)] =
                colour(10 * std::log10(power + 1e-12) - 45);
            bool isLine = isTick && y < 12;
            for (double line : {100, 1000, 10000}) isLine |= int(rowOf(line)) == y;
            // Half the colour plus 90 is at most 217, so it fits into a byte.
            if (isLine)
                pixel = {uint8_t(pixel.r / 2 + 90), uint8_t(pixel.g / 2 + 90), uint8_t(pixel.b / 2 + 90),
                         255};
        }
    }
    return picture;
}

double Spectrogram::share(const StereoSound& sound, double low, double high) {
    double part = 0, all = 0;
    // The windows overlap by half, so what one fades out at its edge is in the middle of another.
    for (size_t at = 0; at < sound.left.size(); at += size / 2) {
        auto powers = powersAt(sound, ptrdiff_t(at), false);
        for (size_t i = 0; i < powers.size(); i++) {
            double hertz = double(i) * sampleRate / size;
            all += powers[i];
            if (hertz >= low && hertz < high) part += powers[i];
        }
    }
    // In decibels, 0 for everything and about -3 for half of the power. The tiny addition keeps
    // the logarithm finite; silence gives 0.
    return 10 * std::log10((part + 1e-12) / (all + 1e-12));
}

}
