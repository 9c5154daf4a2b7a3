/*
 * Chunks go from the request to receive(), which has takeHead() judge the answer before the first
 * one is kept, and then on to the file handler. execute() sets the order: ready the file, transfer
 * what is missing, let the file finish, check length and then sums, and only then move or unpack.
 * Trouble is noted in failure() or in the file's own error, and once execute() has joined the two,
 * a noted failure shuts out the later steps.
 */
#include "app/bundles/download/NetworkRequestDownloadOperation.h"

#include "app/bundles/AssetBundleLocalStorage.h"
#include "app/bundles/AssetBundlePackagePacker.h"
#include "core/log/DebugConsole.h"
#include "engine/scene/Time.h"

namespace game {

namespace {

constexpr int downloadBufferSize = 64 << 10;

// Built from the full name alone, so a later attempt at the same bundle finds the part that is
// already here.
std::filesystem::path growingPath(const BundleDescr& descr) {
    return AssetBundleLocalStorage::persistentBundleFolder() / (descr.fullName() + "_tmp");
}

}

NetworkRequestDownloadOperation::NetworkRequestDownloadOperation(BundleDescr descr, std::string url,
                                                                 std::shared_ptr<DownloadHandlerFile> file)
    : IDownloadOperation(std::move(descr)), url_(std::move(url)), path_(growingPath(descr_)),
      file_(std::move(file)) {
    // The parameter has been moved into the base by now, so path and length come from descr_.
    if (!file_) file_ = std::make_shared<DownloadHandlerFile>(path_, descr_.length);
}

void NetworkRequestDownloadOperation::tryCancel() {
    if (request_) request_->abort();
}

Steplet NetworkRequestDownloadOperation::execute() {
    DebugConsole::log("Downloading bundle: " + descr_.bundleName + " from url " + url_);
    while (!file_->goOn()) co_yield nullptr;
    // When an earlier attempt has left all the bytes, no request is made and the checks follow
    // directly.
    if (!file_->error() && file_->length() < descr_.length) co_yield transfer();
    while (!file_->goOn()) co_yield nullptr;
    if (file_->error()) fail(file_->error());
    // Length comes before the sums: a part that was cut short would fail those too, and would then
    // be deleted as a wrong file instead of being continued.
    if (failure() == Failure::None && file_->length() < descr_.length)
        fail(Failure::Connection, "it has ended early");
    if (failure() == Failure::None &&
        (file_->file().crc() != descr_.crc || file_->file().sha256() != descr_.sha256))
        fail(Failure::WrongFile, "its sums are wrong");
    // Wrong bytes must go, or the next attempt would continue after them. After a lost connection
    // the part stays.
    if (failure() == Failure::WrongFile) {
        std::error_code ignored;
        std::filesystem::remove(path_, ignored);
    }
    if (failure() == Failure::None) {
        auto place = [descr = descr_, path = path_](auto& packed, auto& folder) {
            std::error_code error;
            if (descr.isBundlePackage()) {
                AssetBundlePackagePacker::unpackBundles(path, folder, packed);
                // An error here is ignored because the bundles are already unpacked; a failed move
                // below throws instead, and putInPlace() makes it a disk failure.
                std::filesystem::remove(path, error);
            } else if ((error = Files::move(path, folder / descr.fullName()))) {
                throw std::system_error(error);
            }
        };
        co_yield putInPlace(place);
    }
    co_yield failure() == Failure::None;
}

Steplet NetworkRequestDownloadOperation::transfer() {
    request_ = Web::get(url_);
    // With 1000 bytes here it asks for "bytes=1000-", which is the 1001st byte onwards.
    if (file_->length() > 0) request_->header("Range", "bytes=" + std::to_string(file_->length()) + "-");
    // Bytes may still come when this is gone.
    request_->onChunk(
        [this, weak = weak_from_this()](auto data) {
            auto kept = weak.lock();
            return kept && receive(data);
        },
        downloadBufferSize);
    request_->send();
    int64_t bytes = 0;
    for (double since = Time::real(); request_->keepWaiting(); co_yield nullptr) {
        file_->goOn();
        // Set anew in each round, so the hold ends once the file has caught up.
        request_->hold(file_->isBehind());
        // Each new byte restarts the clock: a slow transfer may take as long as it likes, a silent
        // one is aborted.
        if (request_->bytesDown() != bytes) {
            bytes = request_->bytesDown();
            since = Time::real();
        } else if (Time::real() - since > hangRequestTimeout) {
            request_->abort();
        }
    }
    // A reason that receive() has noted, or an error of the file, is the real cause; the state of
    // the request must not overwrite it.
    if (failure() != Failure::None || file_->error()) co_return;
    if (request_->status() == 416) // the part that is here belongs to another file
        fail(Failure::WrongFile, "it has no such part");
    else if (request_->isHttpError() || request_->isConnectionError())
        fail(Failure::Connection, request_->errorText());
}

bool NetworkRequestDownloadOperation::receive(std::span<const uint8_t> data) {
    // The exchange lets the head be judged once, ahead of the first chunk.
    if (!std::exchange(isHeadTaken_, true) && !takeHead()) return false;
    // Tested before writing, so the file never grows past the known length through this path.
    if (file_->length() + int64_t(data.size()) > descr_.length) {
        fail(Failure::WrongFile, "it is too long");
        return false;
    }
    return file_->receiveData(data);
}

bool NetworkRequestDownloadOperation::takeHead() {
    int status = request_->status();
    // With 2000 of 5000 bytes here, a 206 has to say "bytes 2000-4999/5000", and a 200 needs a
    // Content-Length of 5000.
    std::string length = std::to_string(descr_.length), first = std::to_string(file_->length()),
                last = std::to_string(descr_.length - 1);
    bool isWhole = status == 200 && request_->header("Content-Length") == length;
    bool isRest =
        status == 206 && request_->header("Content-Range") == "bytes " + first + "-" + last + "/" + length;
    // The server has sent everything despite the asked range, so the old part is dropped;
    // otherwise the whole file would be appended to it.
    if (isWhole && file_->length() > 0) file_->startAnew();
    if (status == 200 && !isWhole) // the log-in page of a hotel's network, for one
        fail(Failure::Connection, "it has another length");
    else if (!isWhole && !isRest && !request_->isHttpError())
        fail(Failure::WrongFile, "it is another part");
    // For an HTTP error no reason is noted here; transfer() does that when the request has ended.
    return isWhole || isRest;
}

}
