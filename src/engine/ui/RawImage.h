// A texture on a canvas.
#pragma once

#include "engine/assets/Texture.h"
#include "engine/ui/Graphic.h"

namespace engine {

class RawImage : public Graphic {
public:
    // While this is empty, paint returns at once and nothing is drawn.
    Ref<Texture> texture;
    static void describe(Describe<RawImage>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
};

}
