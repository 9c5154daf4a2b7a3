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
    Contents contents = FileWriter::Read(path, &error);
    if (!contents) DebugConsole::Log(path.string() + " can't be read: " + Text::error(error), LogType::Error);
    return contents;
}

Contents copyFile(const FileUtils::Path& source, const FileUtils::Path& destination) {
    Contents contents = read(source);
    if (!contents) return {};
    std::error_code error = Files::replace(destination, *contents);
    if (!error) return contents;
    DebugConsole::Log(destination.string() + " can't be written: " + Text::error(error), LogType::Error);
    return {};
}

void answer(std::function<Contents()> job, Action<Contents> callback) {
    Workers::run(std::move(job), [callback = std::move(callback)](const JobResult<Contents>& result) {
        callback(result.error() ? Contents() : *result);
    });
}

}

FileUtils::Path FileUtils::GetBundlePathToFile(const std::string& fileName) {
    return Device::shippedFolder() / fileName;
}
FileUtils::Path FileUtils::GetSandBoxPathToFile(const std::string& fileName) {
    return Device::dataFolder() / fileName;
}
FileUtils::Path FileUtils::GetPathToFile(const std::string& fileName, StorageType storageType) {
    return storageType == StorageType::sandbox ? GetSandBoxPathToFile(fileName)
                                               : GetBundlePathToFile(fileName);
}

void FileUtils::ReadFile(const FileUtilsOpArgs& args, Action<Contents> callback) {
    if (args.storageType == StorageType::sandbox) return copyFileToSandbox(args, std::move(callback), false);
    answer([path = GetBundlePathToFile(args.fileName)] { return read(path); }, std::move(callback));
}

void FileUtils::copyFileToSandbox(const FileUtilsOpArgs& args, Action<Contents> callback, bool replace) {
    Path source = GetBundlePathToFile(args.fileName), own = GetSandBoxPathToFile(args.sandBoxFileName);
    answer(
        [=] {
            if (!replace)
                if (Contents contents = FileWriter::Read(own)) return contents;
            return copyFile(source, own);
        },
        std::move(callback));
}

void FileUtils::WriteInFile(const FileUtilsOpArgs& args, Action<bool> callback, std::string data) {
    if (args.storageType != StorageType::sandbox) return callback(false);
    FileWriter::Write(GetSandBoxPathToFile(args.sandBoxFileName), std::move(data),
                      [callback = std::move(callback)](std::error_code error) { callback(!error); });
}

bool FileUtils::CopyFileFromBundleToSandBoxSync(const Path& source, const Path& destination) {
    if (copyFile(source, destination)) return true;
    Workers::post([] { Toast::Log(Localization::Get("error_db_copying"), Toast::LogLevel::Error, 10); });
    return false;
}

void FileUtils::CopyFileFromBundleToSandbox(const Path& source, const Path& destination,
                                            Action<bool> callback) {
    Workers::run([=] { return copyFile(source, destination).has_value(); },
                 [callback = std::move(callback)](const JobResult<bool>& copied) {
                     if (!*copied)
                         Toast::Log(Localization::Get("error_db_copying"), Toast::LogLevel::Error, 10);
                     callback(*copied);
                 });
}

bool FileUtils::Exist(const std::string& fileName, StorageType storageType) {
    std::error_code ignored;
    return std::filesystem::is_regular_file(GetPathToFile(fileName, storageType), ignored);
}

bool FileUtils::Delete(const std::string& fileName, StorageType storageType) {
    if (storageType != StorageType::sandbox || !Exist(fileName, storageType)) return false;
    FileWriter::Delete(GetSandBoxPathToFile(fileName));
    return true;
}

int FileUtils::GetFileVersion(const std::string& fileName) {
    return Prefs::getInt(fileName + "_version", -1);
}

void FileUtils::SetFileVersion(const std::string& fileName, int version, bool save) {
    Prefs::setInt(fileName + "_version", version);
    if (save) Prefs::save();
}

void FileUtils::SafeDelete(const Path& path) {
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
}

void FileUtils::SafeMove(const Path& source, const Path& destination) {
    std::error_code ignored;
    std::filesystem::rename(source, destination, ignored);
}

void FileUtils::SafeCopy(const Path& sourceFolder, const Path& destinationFolder,
                         const std::string& fileName) {
    std::error_code ignored;
    std::filesystem::copy_file(sourceFolder / fileName, destinationFolder / fileName,
                               std::filesystem::copy_options::overwrite_existing, ignored);
}

std::vector<FileUtils::Path> FileUtils::GetFiles(const Path& folder,
                                                 const std::vector<std::string>& searchPatterns) {
    std::vector<Path> files;
    for (const std::string& pattern : searchPatterns) {
        size_t first = files.size();
        std::error_code error;
        for (auto& entry : std::filesystem::directory_iterator(folder, error))
            if (entry.is_regular_file(error) &&
                ::fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
                files.push_back(entry.path());
        std::sort(files.begin() + first, files.end());
    }
    return files;
}

}
