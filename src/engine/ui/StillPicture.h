// Shows what lay below it when it was first drawn after it was enabled: a still picture, blurred and darkened, before which
// something else happens. Once it is opaque, what goes on behind it isn't drawn any more.
//
// It is made bit by bit over the first frames, so that none takes long; until then only its shade is there. When the window
// changes its size it is made anew within one frame, and once more when what came into view has had time to load.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/draw/Cover.h"
#include "engine/ui/Graphic.h"

namespace engine {

class StillPicture : public Graphic, public virtual Cover {
public:
    Colour veil{0, 0, 0, 0.5f}, lowerVeil{0, 0, 0, 0.5f}; // over all of it, and growing to the lower edge

    static constexpr int framesToMake = 9;

    void onDisable() override { small_ = {}, strips_.clear(), framesToNext_ = 0; }
    bool hidesAll() const override { return isComplete() && colour.a >= 1 && framesToNext_ == 0; }
    static void describe(Describe<StillPicture>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    static constexpr int stripCount = framesToMake - 1, framesToLoad = 30;

    bool isComplete() const { return strips_.size() == stripCount && fitsScreen(); }
    bool fitsScreen() const;
    void take(const Brush& brush);
    Colour shade(float height) const;
    void darken(Picture& picture) const;
    void paintShade(Brush& brush, const Colour& shown) const;
    void addStrip();

    Picture small_;
    std::vector<Picture> strips_; // of the large picture, from the bottom
    int width_ = 0, height_ = 0;  // of the screen
    int framesToNext_ = 0;        // 0: this one stays
};

}
