// As its base, and then renewed from a server, which tells the newest version: {"fileVersion": 5, "fileUrl": "https://…"}
#pragma once

#include "data/spare/BundleToSandboxFileProvider.h"
#include "net/IUpdateFileApi.h"

namespace game {

class WebFileProvider : public BundleToSandboxFileProvider {
public:
    WebFileProvider(const std::string& srcFileName, const std::string& dstFileName, int bundleFileVersion,
                    std::shared_ptr<IUpdateFileApi> server)
        : BundleToSandboxFileProvider(srcFileName, dstFileName, bundleFileVersion),
          server_(std::move(server)) {}

protected:
    void onBundleChecked() override;

private:
    void onMetafile(const JSONNode& json);
    void onDownloaded(const std::string& text, int version);
    void fail(const std::string& reason);

    const std::shared_ptr<IUpdateFileApi> server_;
};

}
