// Files of the game: those that are shipped with it, which are only read, and the player's, in the sandbox folder.
//
// Reading and copying happen beside the main thread; the callback comes on it, in a later frame. What fails is logged
// and answered with nothing, or false.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

#include <filesystem>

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

    static Path getBundlePathToFile(const std::string& fileName);
    static Path getSandBoxPathToFile(const std::string& fileName);
    static Path getPathToFile(const std::string& fileName, StorageType storageType);

    // A file that the sandbox lacks is copied there from the shipped ones first.
    static void readFile(const FileUtilsOpArgs& args, Action<std::optional<std::string>> callback);
    // The shipped files can't be written: false.
    static void writeInFile(const FileUtilsOpArgs& args, Action<bool> callback, std::string data);
    // Answers the file's contents. Without `replace` one that is there already stays.
    static void copyFileToSandbox(const FileUtilsOpArgs& args, Action<std::optional<std::string>> callback,
                                  bool replace);

    // From any thread. A failure is also shown to the player.
    static bool copyFileFromBundleToSandBoxSync(const Path& source, const Path& destination);
    static void copyFileFromBundleToSandbox(const Path& source, const Path& destination,
                                            Action<bool> callback);

    // After a shipped file could not be copied, by trying it: the key of a text that tells the player the cause.
    static std::string whyNotCopied(const Path& source);

    static bool exist(const std::string& fileName, StorageType storageType);
    static bool deleteFile(const std::string& fileName, StorageType storageType); // false when there is none

    // The version that was last stored for a file; -1 when there was none. `save` writes the prefs at once.
    static int getFileVersion(const std::string& fileName);
    static void setFileVersion(const std::string& fileName, int version, bool save);

    static void writeAllText(const Path& path, std::string_view text); // throws an Error when it can't
    // These ignore every error.
    static void safeDelete(const Path& path);
    static void safeMove(const Path& source, const Path& destination);
    static void safeCopy(const Path& sourceFolder, const Path& destinationFolder,
                         const std::string& fileName);

    // By patterns such as "log*.txt", in their order.
    static std::vector<Path> getFiles(const Path& folder, const std::vector<std::string>& searchPatterns);

    // An absolute one starts anew.
    template<class... Paths> static Path pathCombine(const Paths&... paths) { return (Path() / ... / paths); }
    // With the letters that the disk has, where it takes small and capital ones for the same. A path to nothing stays.
    static Path getExactPathName(const Path& path);
};

}
