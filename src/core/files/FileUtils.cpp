/*
 * Copies, reads and writes files by way of FileWriter, with the callback forms handing their work
 * to Workers or FileWriter. copyFile() is the core of the copying functions: it reads the whole
 * source into memory, writes it, and hands back the contents, so that copyFileToSandbox() can
 * answer with them without a second read. When one of the two bundle copies fails, tellPlayer()
 * shows the text that whyNotCopied() finds by a trial write.
 */
#include "core/files/FileUtils.h"

#include "core/files/FileWriter.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

#include <fnmatch.h>

namespace game {

namespace {

using Contents = std::optional<std::string>;

Contents read(const FileUtils::Path& path) {
    std::error_code error;
    Contents contents = FileWriter::read(path, &error);
    if (!contents) DebugConsole::log(path.string() + " can't be read: " + Text::error(error), LogType::Error);
    return contents;
}

Contents copyFile(const FileUtils::Path& source, const FileUtils::Path& destination) {
    Contents contents = read(source);
    // writeNow() returns an error code, so `!` means success. An empty file still counts as
    // copied, because the optional then holds an empty string.
    return contents && !FileWriter::writeNow(destination, *contents) ? contents : std::nullopt;
}

void tellPlayer(const FileUtils::Path& source) {
    Toast::log(Localization::get(FileUtils::whyNotCopied(source)), Toast::LogLevel::Error, 10);
}

void answer(std::function<Contents()> job, Action<Contents> callback) {
    Workers::run(std::move(job), [callback = std::move(callback)](const JobResult<Contents>& result) {
        // A job that threw answers with nothing, like a file that can't be read.
        callback(result.error() ? Contents() : *result);
    });
}

}

FileUtils::Path FileUtils::getBundlePathToFile(const std::string& fileName) {
    return Device::shippedFolder() / fileName;
}
FileUtils::Path FileUtils::getSandBoxPathToFile(const std::string& fileName) {
    return Device::dataFolder() / fileName;
}
FileUtils::Path FileUtils::getPathToFile(const std::string& fileName, StorageType storageType) {
    return storageType == StorageType::sandbox ? getSandBoxPathToFile(fileName)
                                               : getBundlePathToFile(fileName);
}

void FileUtils::readFile(const FileUtilsOpArgs& args, Action<Contents> callback) {
    if (args.storageType == StorageType::sandbox) return copyFileToSandbox(args, std::move(callback), false);
    answer([path = getBundlePathToFile(args.fileName)] { return read(path); }, std::move(callback));
}

void FileUtils::copyFileToSandbox(const FileUtilsOpArgs& args, Action<Contents> callback, bool replace) {
    Path source = getBundlePathToFile(args.fileName), own = getSandBoxPathToFile(args.sandBoxFileName);
    answer(
        [=] {
            // Read without the log entry of read() above, because a file that the sandbox lacks is
            // an expected case here: the copy below provides it.
            if (!replace)
                if (Contents contents = FileWriter::read(own)) return contents;
            return copyFile(source, own);
        },
        std::move(callback));
}

void FileUtils::writeInFile(const FileUtilsOpArgs& args, Action<bool> callback, std::string data) {
    // This answer comes within the call, before writeInFile() returns.
    if (args.storageType != StorageType::sandbox) return callback(false);
    FileWriter::write(getSandBoxPathToFile(args.sandBoxFileName), std::move(data),
                      [callback = std::move(callback)](std::error_code error) { callback(!error); });
}

bool FileUtils::copyFileFromBundleToSandBoxSync(const Path& source, const Path& destination) {
    if (copyFile(source, destination)) return true;
    Workers::post([source] { tellPlayer(source); });
    return false;
}

void FileUtils::copyFileFromBundleToSandbox(const Path& source, const Path& destination,
                                            Action<bool> callback) {
    Workers::run([=] { return copyFile(source, destination).has_value(); },
                 [source, callback = std::move(callback)](const JobResult<bool>& copied) {
                     if (!*copied) tellPlayer(source);
                     callback(*copied);
                 });
}

std::string FileUtils::whyNotCopied(const Path& source) {
    std::error_code error;
    auto size = std::filesystem::file_size(source, error);
    if (error) return "game_damaged";
    Path trial = getSandBoxPathToFile("trial");
    // A file of the same size shows whether the storage is at fault. For a source of 5000 bytes,
    // 5000 spaces are written: a full disk gives "no_room_on_device", another failure
    // "error_db_readonly". If the write succeeds, the source is blamed.
    error = FileWriter::writeNow(trial, std::string(size, ' '));
    FileWriter::deleteFile(trial);
    if (error == std::errc::no_space_on_device) return "no_room_on_device";
    return error ? "error_db_readonly" : "game_damaged";
}

bool FileUtils::exist(const std::string& fileName, StorageType storageType) {
    return FileWriter::exists(getPathToFile(fileName, storageType));
}

bool FileUtils::deleteFile(const std::string& fileName, StorageType storageType) {
    return storageType == StorageType::sandbox && FileWriter::deleteFile(getSandBoxPathToFile(fileName));
}

int FileUtils::getFileVersion(const std::string& fileName) {
    // For "levels.db" the key is "levels.db_version"; setFileVersion() must build the same one.
    return Prefs::getInt(fileName + "_version", -1);
}

void FileUtils::setFileVersion(const std::string& fileName, int version, bool save) {
    Prefs::setInt(fileName + "_version", version);
    if (save) Prefs::save();
}

void FileUtils::writeAllText(const Path& path, std::string_view text) {
    if (auto error = FileWriter::writeNow(path, text))
        throw Error(path.string() + " can't be written: " + Text::error(error));
}

void FileUtils::safeDelete(const Path& path) { FileWriter::deleteFile(path); }

void FileUtils::safeMove(const Path& source, const Path& destination) {
    // Equal paths are left alone, since the copy would succeed and the delete would then remove
    // the file itself. The source goes only after a successful copy.
    if (source != destination && copyFile(source, destination)) FileWriter::deleteFile(source);
}

void FileUtils::safeCopy(const Path& sourceFolder, const Path& destinationFolder,
                         const std::string& fileName) {
    copyFile(sourceFolder / fileName, destinationFolder / fileName);
}

std::vector<FileUtils::Path> FileUtils::getFiles(const Path& folder,
                                                 const std::vector<std::string>& searchPatterns) {
    std::vector<Path> files;
    for (const std::string& pattern : searchPatterns) {
        // Marks where this pattern's matches begin, so that only they are sorted: {"b*", "a*"}
        // gives b1, b2, a1. A file that fits two patterns is listed twice.
        size_t first = files.size();
        std::error_code error;
        // With the error argument, a folder that can't be opened yields no entries instead of an
        // exception.
        for (auto& entry : std::filesystem::directory_iterator(folder, error))
            if (entry.is_regular_file(error) &&
                ::fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
                files.push_back(entry.path());
        std::sort(files.begin() + first, files.end());
    }
    return files;
}

FileUtils::Path FileUtils::getExactPathName(const Path& path) {
    Path folder = path.parent_path(), name = path.filename();
    std::error_code error;
    // The recursion ends here. "Data/Levels.txt" finds "levels.txt", then asks for the exact name
    // of "Data", whose parent is empty and comes back as it is; the result is "data/levels.txt" if
    // the disk has it so.
    if (name.empty() || !std::filesystem::exists(path, error)) return path;
    for (auto& entry : std::filesystem::directory_iterator(folder.empty() ? "." : folder, error)) {
        Path stored = entry.path().filename();
        bool isSameName = Text::lower(stored.string()) == Text::lower(name.string());
        // Where the disk tells capitals apart, "A" and "a" can both be there; equivalent() picks
        // the one that the path means.
        if (isSameName && std::filesystem::equivalent(entry.path(), path, error))
            return getExactPathName(folder) / stored;
    }
    return path;
}

}
