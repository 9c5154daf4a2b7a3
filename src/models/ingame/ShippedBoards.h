// The boards of the levels that ship with the game, without the catalogue around them: for whatever plays a level alone.
#pragma once

#include "models/ingame/InGameModel.h"

#include <filesystem>

namespace game {

class ShippedBoards {
public:
    // Mended, as always when a level is loaded. Null when there is no such level.
    // By the name of its selector: "7", or "night/7".
    static std::shared_ptr<InGameModel> read(const std::filesystem::path& shippedFolder,
                                             const std::string& name);
    static std::shared_ptr<InGameModel> read(const std::filesystem::path& shippedFolder, int level) {
        return read(shippedFolder, std::to_string(level));
    }
};

}
