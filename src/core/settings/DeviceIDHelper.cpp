/*
 * Reads the id from the settings, else from its file, else makes a new one. An id from the file or
 * a new one is written to both places.
 */
#include "core/settings/DeviceIDHelper.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/util/Guid.h"
#include "core/util/Sha256.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/Text.h"
#include "engine/device/Prefs.h"

namespace game {

namespace {

constexpr const char* prefKey = "DeviceID";
std::filesystem::path idFile() { return FileUtils::getSandBoxPathToFile("device_id"); }
// The text "null" counts as no id, just like an empty one.
bool isId(const std::string& text) { return !text.empty() && text != "null"; }

}

std::string DeviceIDHelper::get() {
    std::string id = Prefs::getText(prefKey);
    if (!isId(id)) {
        id = Text::trim(FileWriter::read(idFile()).value_or(""));
        if (!isId(id)) return reset();
        set(id);
    }
    return id;
}

// Equal ids give equal texts, but the id can't be read back from the hash.
std::string DeviceIDHelper::getAnonymous() { return Sha256::of(get()).substr(0, 16); }

std::string DeviceIDHelper::reset() {
    std::string id = newGuid();
    set(id);
    return id;
}

void DeviceIDHelper::set(const std::string& newDeviceID) {
    PrivateTexts::add(newDeviceID);
    Prefs::setText(prefKey, newDeviceID);
    Prefs::save();
    FileWriter::write(idFile(), newDeviceID);
}

}
