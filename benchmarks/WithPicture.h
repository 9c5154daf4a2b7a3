// The game's own content, drawn without a graphics card at 1280 x 720.
#pragma once

#include "core/game.h"
#include "engine/Engine.h"

#include <filesystem>

namespace game {

inline Options withPicture() {
    Options options = Options::test();
    options.display = Display::Picture;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    return options;
}

}
