// Files of the game: those that are shipped with it, which are only read, and the player's, in the sandbox folder.
//
// Reading and copying happen beside the main thread; the callback comes on it, in a later frame. What fails is logged
// and answered with nothing, or false.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class FileUtils {
public:
    using Path = std::filesystem::path;
    enum class StorageType { bundle, sandbox };

    struct FileUtilsOpArgs {
        StorageType storageType;
        std::string fileName; // among the shipped files
        std::string sandBoxFileName = fileName;
    };

    static Path GetBundlePathToFile(const std::string& fileName);
    static Path GetSandBoxPathToFile(const std::string& fileName);
    static Path GetPathToFile(const std::string& fileName, StorageType storageType);

    // A file that the sandbox lacks is copied there from the shipped ones first.
    static void ReadFile(const FileUtilsOpArgs& args, Action<std::optional<std::string>> callback);
    // The shipped files can't be written: false.
    static void WriteInFile(const FileUtilsOpArgs& args, Action<bool> callback, std::string data);
    // Answers the file's contents. Without `replace` one that is there already stays.
    static void copyFileToSandbox(const FileUtilsOpArgs& args, Action<std::optional<std::string>> callback,
                                  bool replace);

    // From any thread. A failure is also shown to the player.
    static bool CopyFileFromBundleToSandBoxSync(const Path& source, const Path& destination);
    static void CopyFileFromBundleToSandbox(const Path& source, const Path& destination,
                                            Action<bool> callback);

    static bool Exist(const std::string& fileName, StorageType storageType);
    static bool Delete(const std::string& fileName, StorageType storageType); // false when there is none

    // The version that was last stored for a file; -1 when there was none. `save` writes the prefs at once.
    static int GetFileVersion(const std::string& fileName);
    static void SetFileVersion(const std::string& fileName, int version, bool save);

    // These ignore every error.
    static void SafeDelete(const Path& path);
    static void SafeMove(const Path& source, const Path& destination);
    static void SafeCopy(const Path& sourceFolder, const Path& destinationFolder,
                         const std::string& fileName);

    // By patterns such as "log*.txt", in their order.
    static std::vector<Path> GetFiles(const Path& folder, const std::vector<std::string>& searchPatterns);
};

}
