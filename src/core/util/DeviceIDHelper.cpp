/*
 * Keeps the device id both in the preferences and in a sandbox file, so that the file can restore
 * lost preferences. Get asks the preferences first, then the file, and makes a new id only when
 * neither has one.
 */
#include "core/util/DeviceIDHelper.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/util/Guid.h"
#include "engine/base/Text.h"
#include "engine/device/Prefs.h"

namespace game {

namespace {

constexpr const char* prefKey = "DeviceID";
std::filesystem::path idFile() { return FileUtils::GetSandBoxPathToFile("device_id"); }
bool isId(const std::string& text) { return !text.empty() && text != "null"; }

}

std::string DeviceIDHelper::Get() {
    if (std::string id = Prefs::getText(prefKey); isId(id)) return id;
    std::string id = Text::trim(FileWriter::Read(idFile()).value_or(""));
    if (!isId(id)) return Reset();
    // Copies the id found in the file back to the preferences.
    Set(id);
    return id;
}

std::string DeviceIDHelper::Reset() {
    std::string id = newGuid();
    Set(id);
    return id;
}

void DeviceIDHelper::Set(const std::string& newDeviceID) {
    Prefs::setText(prefKey, newDeviceID);
    Prefs::save();
    FileWriter::Write(idFile(), newDeviceID);
}

}
