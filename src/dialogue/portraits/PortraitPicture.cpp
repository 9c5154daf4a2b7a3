/*
 * Paints a face in layers at the node's place: the picture first, then one mouth and one pair of
 * eyes over it, chosen by index.
 */
#include "dialogue/portraits/PortraitPicture.h"

#include "engine/draw/Brush.h"

namespace game {

DESCRIBE(PortraitPicture) {
    d.base<Graphic>();
    d.field("picture", &PortraitPicture::picture);
    d.field("mouths", &PortraitPicture::mouths);
    d.field("eyes", &PortraitPicture::eyes);
}

// The node's transform isn't copied, so the copy appears at its own place.
void PortraitPicture::showAs(const PortraitPicture& other) {
    picture = other.picture;
    mouths = other.mouths;
    eyes = other.eyes;
    mouth = other.mouth;
    eyelids = other.eyelids;
    colour = other.colour;
}

void PortraitPicture::paint(Brush& brush, const Colour& shown) {
    auto draw = [&](const Ref<Sprite>& sprite) {
        if (sprite) brush.draw(*sprite, node()->world(), shown);
    };
    auto drawOneOf = [&](const std::vector<Ref<Sprite>>& sprites, int index) {
        // An index past the end takes the last sprite: with two sprites, 2 draws the second. An
        // empty list must be skipped, as there is no last one.
        if (!sprites.empty()) draw(sprites[size_t(std::clamp(index, 0, int(sprites.size()) - 1))]);
    };
    draw(picture);
    drawOneOf(mouths, mouth);
    drawOneOf(eyes, eyelids);
}

}
