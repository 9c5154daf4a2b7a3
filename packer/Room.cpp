#include "packer/Room.h"

namespace packer {

namespace {

// out(n) = through * in(n) + in(n - delay) + back * out(n - delay)
Samples echo(const Samples& sound, size_t delay, double back, double through) {
    Samples out(sound.size());
    for (size_t i = 0; i < sound.size(); i++)
        out[i] = through * sound[i] + (i < delay ? 0 : sound[i - delay] + back * out[i - delay]);
    return out;
}

}

StereoSound echoOf(Samples sent) {
    Filter::lowPass(1500, 0.5).run(sent);
    Filter::highPass(150, 0.5).run(sent);
    auto side = [&](size_t wider) { // left and right differ a little
        Samples sound(sent.size());
        for (size_t delay : {1116, 1277, 1422, 1617}) {
            Samples wall = echo(sent, delay + wider, 0.72, 0);
            for (size_t i = 0; i < sound.size(); i++) sound[i] += wall[i] / 4;
        }
        for (size_t delay : {556, 225}) { // these two only smear
            sound = echo(sound, delay + wider, 0.5, -0.5);
            for (double& sample : sound) sample *= 0.87;
        }
        return sound;
    };
    return {side(0), side(23)};
}

}
