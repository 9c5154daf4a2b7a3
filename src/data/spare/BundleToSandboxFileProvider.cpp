/*
 * Keeps a sandbox copy of a bundled file current by comparing a version number in the preferences
 * with the one given at construction. init() ends in onBundleChecked() on each path: at once when
 * nothing is to be copied, otherwise when the copying has ended. By default that leads to
 * finish(), which sets the status by whether a copy exists.
 */
#include "data/spare/BundleToSandboxFileProvider.h"

#include "core/log/DebugConsole.h"
#include "engine/device/Prefs.h"

namespace game {

using enum FileUtils::StorageType;

namespace {

std::string versionKey(const std::string& fileName) { return fileName + "_current_version"; }

}

// A copy from an earlier run makes the file Available even before init().
BundleToSandboxFileProvider::BundleToSandboxFileProvider(const std::string& srcFileName,
                                                         const std::string& dstFileName,
                                                         int bundleFileVersion)
    : IFileProvider({sandbox, srcFileName, dstFileName},
                    FileUtils::exist(dstFileName, sandbox) ? FileStatus::Available : FileStatus::Loading),
      bundleFileVersion_(bundleFileVersion) {}

int BundleToSandboxFileProvider::sandboxFileVersion() const {
    return Prefs::getInt(versionKey(fileName()), -1);
}
void BundleToSandboxFileProvider::setSandboxFileVersion(int version) {
    Prefs::setInt(versionKey(fileName()), version);
    Prefs::save();
}

void BundleToSandboxFileProvider::init() {
    if (!FileUtils::exist(fileOpArgs().fileName, bundle)) {
        DebugConsole::log(FileUtils::getBundlePathToFile(fileOpArgs().fileName).string() + " doesn't exist",
                          LogType::Warning);
        return onBundleChecked();
    }
    // With version 3 stored and 4 shipped the file is copied; a missing copy is renewed whatever
    // version is stored.
    if (isThere() && sandboxFileVersion() >= bundleFileVersion_) return onBundleChecked();
    FileUtils::copyFileToSandbox(fileOpArgs(),
                                 {this,
                                  [this](const std::optional<std::string>& copied) {
                                      // The version is stored only after a successful copy, so a
                                      // failed one is tried again at the next init().
                                      if (copied) setSandboxFileVersion(bundleFileVersion_);
                                      onBundleChecked();
                                  }},
                                 true);
}

void BundleToSandboxFileProvider::finish() {
    setStatus(isThere() ? FileStatus::Available : FileStatus::NotAvailable);
}

}
