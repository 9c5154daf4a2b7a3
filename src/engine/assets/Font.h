// The letters that labels are written with. engine/draw/TextLayout.h puts them in lines.
#pragma once

#include "engine/assets/FileAsset.h"

namespace engine {

class Letters;

class Font : public Asset {
public:
    std::vector<Ref<FileAsset>> files; // TrueType; each is asked for the letters that those before it lack
    float thicken = 0; // how much thicker the strokes are drawn, as a part of the letters' size

    std::shared_ptr<Letters> letters; // made from these by whoever first writes with the font

    static void describe(Describe<Font>&);
};

}
