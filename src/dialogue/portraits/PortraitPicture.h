// A part of a portrait: a picture about the node's place; a head also has the mouths and eyes that lie on it.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"
#include "engine/ui/Graphic.h"

namespace game {

class PortraitPicture : public Graphic {
public:
    Ref<Sprite> picture;
    std::vector<Ref<Sprite>> mouths; // shut, half open, open
    std::vector<Ref<Sprite>> eyes;   // open, half shut, shut
    int mouth = 0, eyelids = 0;      // which of these

    PortraitPicture() { takesTouches = false; }
    // Becomes a copy of what the other one shows.
    void showAs(const PortraitPicture& other);
    static void describe(Describe<PortraitPicture>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
};

}
