// As its base, and then renewed from a server, where "<name>.meta" tells the newest version:
// {"fileVersion": 5, "fileUrl": "https://…"}
#pragma once

#include "data/filemanager/BundleToSandboxFileProvider.h"
#include "engine/base/Steplet.h"

namespace game {

class WebFileProvider : public BundleToSandboxFileProvider {
public:
    WebFileProvider(const std::string& srcFileName, const std::string& dstFileName, int bundleFileVersion,
                    std::string serverAddress)
        : BundleToSandboxFileProvider(srcFileName, dstFileName, bundleFileVersion),
          serverAddress_(std::move(serverAddress)) {}

protected:
    void onBundleChecked() override;

private:
    static Steplet update(std::shared_ptr<WebFileProvider> self);

    const std::string serverAddress_;
};

}
