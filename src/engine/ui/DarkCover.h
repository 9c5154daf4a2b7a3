// A plain colour over its rectangle with a round hole, as large as the rectangle of the node `hole`.
#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

class DarkCover : public Graphic {
public:
    Ref<SceneNode> hole;
    static void describe(Describe<DarkCover>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
};

}
