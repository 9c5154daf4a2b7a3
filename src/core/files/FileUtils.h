// The player's files: those in the writable data folder, named relative to it.
#pragma once

#include "core/game.h"

namespace game {

class FileUtils {
public:
    static std::filesystem::path GetSandBoxPathToFile(const std::string& fileName);

    // The version that was last stored for a file; -1 when there was none. `save` writes the prefs at once.
    static int GetFileVersion(const std::string& fileName);
    static void SetFileVersion(const std::string& fileName, int version, bool save);

    static void SafeDelete(const std::filesystem::path& path); // ignores every error
};

}
