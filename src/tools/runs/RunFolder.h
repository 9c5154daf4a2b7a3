// A folder in which the bot keeps how far a run is. The same command goes on there; another one begins anew.
//
//   if (!RunFolder::isOf(folder, command)) { removeWhatOthersLeft(); RunFolder::claim(folder, command); }
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class RunFolder {
public:
    static bool isOf(const std::filesystem::path& folder, const std::string& command);
    static void claim(const std::filesystem::path& folder, const std::string& command);

private:
    static constexpr const char* fileName = "bot_command.txt";
};

}
