// A shipped file of which the game uses its own copy. The copy is renewed when a newer version is shipped; while that
// is under way, and when it fails, the old one serves.
#pragma once

#include "data/spare/IFileProvider.h"

namespace game {

class BundleToSandboxFileProvider : public IFileProvider,
                                    public std::enable_shared_from_this<BundleToSandboxFileProvider> {
public:
    BundleToSandboxFileProvider(const std::string& srcFileName, const std::string& dstFileName,
                                int bundleFileVersion);
    void init(); // begins to bring the copy up to date

protected:
    // Once the shipped file was looked after.
    virtual void onBundleChecked() { finish(); }
    void finish(); // the copy serves as it is, if there is one

    bool isThere() const { return FileUtils::exist(fileName(), FileUtils::StorageType::sandbox); }
    int sandboxFileVersion() const; // -1: none
    void setSandboxFileVersion(int version);

private:
    const int bundleFileVersion_;
};

}
