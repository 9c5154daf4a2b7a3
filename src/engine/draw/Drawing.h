// The drawing pass of the frame: finds all that is to be seen and lets each camera draw what it sees, in order.
#pragma once

#include "engine/draw/DrawOrder.h"

namespace engine {

class Painter;

class Drawing {
public:
    // Without a painter only the renderers that left the view are told.
    void frame(Painter* painter);

private:
    void tellInvisible() const;

    DrawOrder order_;
};

}
