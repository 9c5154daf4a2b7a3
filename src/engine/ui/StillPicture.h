// Shows what lay below it when it was first drawn after it was enabled: a still picture, blurred and darkened, before which
// something else happens. Once it is opaque, what goes on behind it isn't drawn any more.
#pragma once

#include "engine/draw/Cover.h"
#include "engine/ui/Graphic.h"

namespace engine {

class StillPicture : public Graphic, public virtual Cover {
public:
    Colour veil{0, 0, 0, 0.5f}, lowerVeil{0, 0, 0, 0.5f}; // over all of it, and growing to the lower edge

    void onDisable() override { picture_ = {}; }
    bool hidesAll() const override { return picture_.width > 0 && colour.a >= 1; }
    static void describe(Describe<StillPicture>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    Picture blurred(const Picture& screen) const;

    Picture picture_;
};

}
