// The letters that labels are written with. engine/draw/Text… lays them out and draws them.
#pragma once

#include "engine/assets/FileAsset.h"

namespace engine {

class Font : public Asset {
public:
    std::vector<Ref<FileAsset>> files; // TrueType; each is asked for the letters that those before it lack
    float thicken = 0; // how much thicker the strokes are drawn, as a part of the letters' size

    static void describe(Describe<Font>&);
};

}
