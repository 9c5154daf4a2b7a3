// Fetches a bundle, or a package of bundles, from a server. It goes on where the last attempt stopped, and nothing is
// opened or unpacked before its length and sums are those that the build knows.
#pragma once

#include "app/bundles/BundlesSources.h"
#include "app/bundles/download/DownloadHandlerFile.h"
#include "app/bundles/download/IDownloadOperation.h"
#include "engine/libs/Web.h"

namespace game {

class NetworkRequestDownloadOperation : public IDownloadOperation,
                                        public std::enable_shared_from_this<NetworkRequestDownloadOperation> {
public:
    // What the attempt ended with, when it wasn't the bundle.
    enum class Failure { None, Connection, WrongFile, DiskFull, Disk };

    // `file`: of an attempt that the connection ended; it need not be read again.
    NetworkRequestDownloadOperation(BundleDescr descr, std::string url,
                                    std::shared_ptr<DownloadHandlerFile> file = nullptr);
    ~NetworkRequestDownloadOperation() override { tryCancel(); }

    double progress() const override { return double(file_->length()); }
    double total() const override { return double(descr_.length); }
    Steplet execute() override;
    void tryCancel() override;
    Failure failure() const { return failure_; }
    const std::shared_ptr<DownloadHandlerFile>& file() const { return file_; }

    static constexpr double hangRequestTimeout = 10; // seconds without a byte

private:
    Steplet transfer();
    bool receive(std::span<const uint8_t> data);
    bool takeHead(); // of the answer; false when it isn't the wanted file
    void fail(Failure failure, const std::string& text);
    void fail(std::error_code error);

    const BundleDescr descr_;
    const std::string url_;
    const std::filesystem::path path_; // where it grows
    std::shared_ptr<DownloadHandlerFile> file_;
    std::optional<WebRequest> request_;
    bool isHeadTaken_ = false;
    Failure failure_ = Failure::None;
};

}
