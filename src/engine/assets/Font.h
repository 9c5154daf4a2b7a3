// The letters that labels are written with. engine/draw/TextLayout.h puts them in lines.
#pragma once

#include "engine/assets/FileAsset.h"

namespace engine {

class Letters;

class Font : public Asset {
public:
    // TrueType. What a file is drawn with makes its letters look like those of the first one.
    struct File {
        Ref<FileAsset> data;
        std::string letters; // only these, before all other files: "A-Z!"; empty: what those before it lack
        float size = 1;
        float thicken = 0; // how much thicker the strokes are drawn, as a part of the letters' size

        static void describe(Describe<File>&);
    };

    std::vector<File> files;

    std::shared_ptr<Letters> letters; // made from these by whoever first writes with the font

    static void describe(Describe<Font>&);
};

}
