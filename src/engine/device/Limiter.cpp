#include "engine/device/Limiter.h"

namespace engine {

void Limiter::pass(Block& block) {
    float peak = 0;
    for (auto& frame : block) peak = std::max({peak, std::abs(frame.left), std::abs(frame.right)});
    float room = peak > ceiling ? ceiling / peak : 1;
    // The gain runs evenly between the edges of blocks, and at each edge it suits both neighbours.
    float end = std::min({room_, room, gain_ + (1 - gain_) * recovery});
    float step = (end - gain_) / float(block.size());
    for (auto& frame : held_) {
        frame.left *= gain_;
        frame.right *= gain_;
        gain_ += step;
    }
    gain_ = end;
    room_ = room;
    std::swap(block, held_);
}

}
