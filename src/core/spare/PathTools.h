// What two paths share.
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class PathTools {
public:
    // The folders with which both begin: "a/b" of "a/b/c" and "a/b/d". Without a leading slash.
    static std::filesystem::path longestCommonPrefix(std::string_view path1, std::string_view path2);
};

}
