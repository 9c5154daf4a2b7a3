#include "app/bundles/download/NetworkRequestDownloadOperation.h"

#include "app/bundles/AssetBundleLocalStorage.h"
#include "app/bundles/AssetBundlePackagePacker.h"
#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/scene/Time.h"

namespace game {

namespace {

constexpr int downloadBufferSize = 64 << 10;

std::filesystem::path growingPath(const BundleDescr& descr) {
    return AssetBundleLocalStorage::persistentBundleFolder() / (descr.fullName() + "_tmp");
}

// Beside the main thread. Gives the disk's error; throws for a package that isn't what it should be.
std::error_code putInPlace(const BundleDescr& descr, const std::vector<BundleDescr>& packed,
                           const std::filesystem::path& path) {
    auto folder = path.parent_path();
    if (!descr.isBundlePackage()) return Files::move(path, folder / descr.fullName());
    try {
        AssetBundlePackagePacker::unpackBundles(path, folder, packed);
    } catch (const std::system_error& error) {
        return error.code();
    }
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
    return {};
}

}

NetworkRequestDownloadOperation::NetworkRequestDownloadOperation(BundleDescr descr, std::string url,
                                                                 std::shared_ptr<DownloadHandlerFile> file)
    : descr_(std::move(descr)), url_(std::move(url)), path_(growingPath(descr_)), file_(std::move(file)) {
    if (!file_) file_ = std::make_shared<DownloadHandlerFile>(path_, descr_.length);
}

void NetworkRequestDownloadOperation::tryCancel() {
    if (request_) request_->abort();
}

void NetworkRequestDownloadOperation::fail(Failure failure, const std::string& text) {
    failure_ = failure;
    DebugConsole::log("Error downloading " + descr_.bundleName + ": " + text, LogType::Warning);
}
void NetworkRequestDownloadOperation::fail(std::error_code error) {
    fail(error == std::errc::no_space_on_device ? Failure::DiskFull : Failure::Disk, Text::error(error));
}

Steplet NetworkRequestDownloadOperation::execute() {
    DebugConsole::log("Downloading bundle: " + descr_.bundleName + " from url " + url_);
    while (!file_->goOn()) co_yield nullptr;
    if (!file_->error() && file_->length() < descr_.length) co_yield transfer();
    while (!file_->goOn()) co_yield nullptr;
    if (file_->error()) fail(file_->error());
    if (failure_ == Failure::None && file_->length() < descr_.length)
        fail(Failure::Connection, "it has ended early");
    if (failure_ == Failure::None &&
        (file_->file().crc() != descr_.crc || file_->file().sha256() != descr_.sha256))
        fail(Failure::WrongFile, "its sums are wrong");
    if (failure_ == Failure::WrongFile) {
        std::error_code ignored;
        std::filesystem::remove(path_, ignored);
    }
    if (failure_ == Failure::None) {
        std::vector<BundleDescr> packed;
        for (auto& name : descr_.packedBundles) packed.push_back(BundlesSources::instance()->descr(name));
        Job job =
            Workers::run([descr = descr_, packed, path = path_] { return putInPlace(descr, packed, path); },
                         {[self = shared_from_this()](const JobResult<std::error_code>& result) {
                             if (result.error())
                                 self->fail(Failure::WrongFile, result.error()->what());
                             else if (*result)
                                 self->fail(*result);
                         }});
        co_yield job;
    }
    co_yield failure_ == Failure::None;
}

Steplet NetworkRequestDownloadOperation::transfer() {
    request_ = Web::get(url_);
    if (file_->length() > 0) request_->header("Range", "bytes=" + std::to_string(file_->length()) + "-");
    // Bytes may still come when this is gone.
    request_->onChunk(
        [weak = weak_from_this()](auto data) {
            auto self = weak.lock();
            return self && self->receive(data);
        },
        downloadBufferSize);
    request_->send();
    int64_t bytes = 0;
    for (double since = Time::real(); request_->keepWaiting(); co_yield nullptr) {
        file_->goOn();
        if (request_->bytesDown() != bytes) {
            bytes = request_->bytesDown();
            since = Time::real();
        } else if (Time::real() - since > hangRequestTimeout) {
            request_->abort();
        }
    }
    if (failure_ != Failure::None || file_->error()) co_return;
    if (request_->status() == 416) // the part that is here belongs to another file
        fail(Failure::WrongFile, "it has no such part");
    else if (request_->isHttpError() || request_->isConnectionError())
        fail(Failure::Connection, request_->errorText());
}

bool NetworkRequestDownloadOperation::receive(std::span<const uint8_t> data) {
    if (!std::exchange(isHeadTaken_, true) && !takeHead()) return false;
    if (file_->length() + int64_t(data.size()) > descr_.length) {
        fail(Failure::WrongFile, "it is too long");
        return false;
    }
    return file_->receiveData(data);
}

bool NetworkRequestDownloadOperation::takeHead() {
    int status = request_->status();
    std::string length = std::to_string(descr_.length), first = std::to_string(file_->length()),
                last = std::to_string(descr_.length - 1);
    bool isWhole = status == 200 && request_->header("Content-Length") == length;
    bool isRest =
        status == 206 && request_->header("Content-Range") == "bytes " + first + "-" + last + "/" + length;
    if (isWhole && file_->length() > 0) file_->startAnew();
    if (!isWhole && !isRest && !request_->isHttpError()) fail(Failure::WrongFile, "it has another length");
    return isWhole || isRest;
}

}
