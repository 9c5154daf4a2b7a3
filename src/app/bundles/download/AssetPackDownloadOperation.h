// Has the store deliver the pack that holds a bundle, and takes the bundle out of it.
#pragma once

#include "app/bundles/download/IDownloadOperation.h"

namespace game {

class AssetPackDownloadOperation : public IDownloadOperation {
public:
    AssetPackDownloadOperation(BundleDescr descr, std::string pack)
        : IDownloadOperation(std::move(descr)), pack_(std::move(pack)) {}

    double progress() const override;
    Steplet execute() override;
    void tryCancel() override;

private:
    const std::string pack_;
};

}
