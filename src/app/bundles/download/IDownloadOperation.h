// One attempt to get a bundle, or a package of bundles, onto the device. It ends with the object.
#pragma once

#include "app/bundles/BundlesSources.h"
#include "core/util/IAwaitable.h"

#include <filesystem>

namespace game {

class IDownloadOperation : public IAwaitable, public std::enable_shared_from_this<IDownloadOperation> {
public:
    // What the attempt ended with, when it wasn't the bundle.
    enum class Failure { None, Connection, WrongFile, DiskFull, Disk };

    explicit IDownloadOperation(BundleDescr descr) : descr_(std::move(descr)) {}

    virtual double progress() const = 0; // bytes
    double total() const { return double(descr_.length); }
    // Its last value is true when the bundle is there, and whole.
    Steplet execute() override = 0;
    virtual void tryCancel() = 0;
    Failure failure() const { return failure_; }

protected:
    void fail(Failure failure, const std::string& text);
    void fail(std::error_code error);

    // Runs beside the main thread, with the bundles of a package and the folder for all of them. What it throws means a
    // wrong file.
    using Placing =
        std::function<void(const std::vector<BundleDescr>& packed, const std::filesystem::path& folder)>;
    Steplet putInPlace(Placing placing);

    const BundleDescr descr_;

private:
    Failure failure_ = Failure::None;
};

}
