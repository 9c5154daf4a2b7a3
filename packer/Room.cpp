#include "packer/Room.h"

namespace packer {

namespace {

// out(n) = through * in(n) + in(n - delay) + back * out(n - delay)
class Echo {
public:
    Echo(size_t delay, double back, double through) : line_(delay), back_(back), through_(through) {}

    double pass(double in) {
        double out = through_ * in + line_[at_];
        line_[at_] = in + back_ * out;
        at_ = at_ + 1 < line_.size() ? at_ + 1 : 0;
        return out;
    }

private:
    Samples line_;
    size_t at_ = 0;
    double back_, through_;
};

Samples throwBack(const Samples& sent, size_t wider) {
    std::vector<Echo> walls, smears;
    for (size_t delay : {1327, 1409, 1481, 1553, 1627, 1709, 1801, 1949}) // 30 to 45 ms
        walls.emplace_back(delay + wider, 0.72, 0);
    for (size_t delay : {556, 225}) smears.emplace_back(delay + wider, 0.5, -0.5);
    Samples sound;
    sound.reserve(sent.size());
    for (double sample : sent) {
        double back = 0;
        for (Echo& wall : walls) back += wall.pass(sample) / double(walls.size());
        for (Echo& smear : smears) back = smear.pass(back) * 0.87;
        sound.push_back(back);
    }
    return sound;
}

}

StereoSound echoOf(Samples sent) {
    Filter::lowPass(4000, 0.5).run(sent);
    Filter::highPass(150, 0.5).run(sent);
    return {throwBack(sent, 0), throwBack(sent, 61)}; // left and right differ
}

}
