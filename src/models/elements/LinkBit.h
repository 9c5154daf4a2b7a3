// The colours of blocks, as bits. Blocks match through those that they share.
#pragma once

namespace game {

struct LinkBit {
    static constexpr int nobody = 0, blue = 1 << 5, green = 1 << 6, purple = 1 << 7, red = 1 << 8,
                         yellow = 1 << 9, cyan = 1 << 10, color7 = 1 << 11, black = 1 << 12,
                         everybody = (1 << 15) - 1;
};

}
