// A filter of second order. Run twice it is as steep as most instruments need.
#pragma once

namespace packer {

// One channel of a sound: 44,100 samples a second.
using Samples = std::vector<float>;
constexpr int sampleRate = 44100;

class Filter {
public:
    // `width`: 0.5 for a soft bend, 0.71 for a sharp one.
    static Filter lowPass(double hertz, double width) { return Filter(hertz, width, 1, -1); }
    static Filter highPass(double hertz, double width) { return Filter(hertz, width, -1, 1); }
    // What lies above or below changes by so many decibels.
    static Filter highShelf(double hertz, double decibels) { return shelf(hertz, decibels, 1); }
    static Filter lowShelf(double hertz, double decibels) { return shelf(hertz, decibels, -1); }
    Filter(std::array<double, 3> forward, std::array<double, 3> back);

    void run(Samples& samples) const;

private:
    Filter(double hertz, double width, double side, double sign);
    static Filter shelf(double hertz, double decibels, double side);

    std::array<double, 3> forward_, back_;
};

}
