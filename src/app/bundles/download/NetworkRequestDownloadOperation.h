// Fetches a bundle, or a package of bundles, from a server. It goes on where the last attempt stopped, and nothing is
// opened or unpacked before its length and sums are those that the build knows.
#pragma once

#include "app/bundles/download/DownloadHandlerFile.h"
#include "app/bundles/download/IDownloadOperation.h"
#include "engine/libs/Web.h"

namespace game {

class NetworkRequestDownloadOperation : public IDownloadOperation {
public:
    // `file`: of an attempt that the connection ended; it need not be read again.
    NetworkRequestDownloadOperation(BundleDescr descr, std::string url,
                                    std::shared_ptr<DownloadHandlerFile> file = nullptr);
    ~NetworkRequestDownloadOperation() override { tryCancel(); }

    double progress() const override { return double(file_->length()); }
    Steplet execute() override;
    void tryCancel() override;
    const std::shared_ptr<DownloadHandlerFile>& file() const { return file_; }

    static constexpr double hangRequestTimeout = 10; // seconds without a byte

private:
    Steplet transfer();
    bool receive(std::span<const uint8_t> data);
    bool takeHead(); // of the answer; false when it isn't the wanted file

    const std::string url_;
    const std::filesystem::path path_; // where it grows
    std::shared_ptr<DownloadHandlerFile> file_;
    std::optional<WebRequest> request_;
    bool isHeadTaken_ = false;
};

}
