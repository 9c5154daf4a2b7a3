#include "net/reports/EMailHelper.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/settings/DeviceIDHelper.h"
#include "engine/base/PrivateTexts.h"
#include "engine/device/sdk/Sdk.h"
#include "net/reports/CrashReporter.h"

namespace game {

namespace {

// Without what logs in as the player.
void copyFile(const FileUtils::Path& source, const FileUtils::Path& target) {
    if (auto text = FileWriter::read(source)) FileWriter::writeNow(target, PrivateTexts::remove(*text));
}

void copyFiles(const FileUtils::Path& folder) {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    std::filesystem::create_directories(folder, ignored);
    for (const char* name : {"ud.json", CrashReporter::lastReportFileName, "userprofile.json"})
        copyFile(FileUtils::getSandBoxPathToFile(name), folder / name);
    int index = 0;
    for (auto& log : FileUtils::getFiles(folder.parent_path(), {"log*.txt"})) {
        copyFile(log, folder / ("log" + (index ? std::to_string(index) : "") + ".txt"));
        index++;
    }
}

}

void EMailHelper::sendEMail(const std::string& mailTo, const std::string& subject, const std::string& body) {
    if (mailTo.empty()) return;
    auto folder = FileUtils::getSandBoxPathToFile(defaultFolder);
    copyFiles(folder);
    Sdk::mail().send(mailTo, "(" + DeviceIDHelper::getAnonymous() + ") " + subject, body, folder);
}

}
