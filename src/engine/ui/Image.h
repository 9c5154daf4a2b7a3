// A sprite on a canvas, stretched to its rectangle; without a sprite a plain colour.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

// How an image that is filled in part grows.
enum class FillKind { None, Right, Left, Up, Down, Clock };

class Image : public Graphic {
public:
    Ref<Sprite> sprite;
    bool sliced = false; // the sprite's border keeps its size
    float fillAmount = 1;
    FillKind fillKind = FillKind::None;

    static void describe(Describe<Image>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
    Vec2 ownSize() const override { return sprite ? sprite->size() : Vec2(); }

private:
    void paintSliced(Brush& brush, const Rect& area, const Colour& shown) const;
    void paintClock(Brush& brush, const Rect& area, const Colour& shown) const;
};

}
