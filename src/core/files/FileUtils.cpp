#include "core/files/FileUtils.h"

#include "engine/device/Device.h"
#include "engine/device/Prefs.h"

namespace game {

std::filesystem::path FileUtils::GetSandBoxPathToFile(const std::string& fileName) {
    return Device::dataFolder() / fileName;
}

int FileUtils::GetFileVersion(const std::string& fileName) {
    return Prefs::getInt(fileName + "_version", -1);
}

void FileUtils::SetFileVersion(const std::string& fileName, int version, bool save) {
    Prefs::setInt(fileName + "_version", version);
    if (save) Prefs::save();
}

void FileUtils::SafeDelete(const std::filesystem::path& path) {
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
}

}
