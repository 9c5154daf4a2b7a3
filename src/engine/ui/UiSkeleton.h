// A jointed figure on a canvas. See Skeletal.
//
// Its pictures are as large as in the world: a node between it and the bones brings them to the canvas's scale, 100.
// It is touched where its UiRect is.
#pragma once

#include "engine/motion/Skeletal.h"
#include "engine/ui/Graphic.h"

namespace engine {

class UiSkeleton : public Graphic, public virtual Skeletal {
public:
    SkeletonPlayer& player() override { return player_; }

    void onLoaded() override { player_.onLoaded(); }
    void onEnable() override { player_.onEnable(); }
    void onMotion() override { player_.onMotion(); }
    static void describe(Describe<UiSkeleton>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    SkeletonPlayer player_{*this};
};

// The same for a figure whose pictures lie in several sheets: any may.
class UiMultiSkeleton : public UiSkeleton {
public:
    static void describe(Describe<UiMultiSkeleton>&);
};

}
