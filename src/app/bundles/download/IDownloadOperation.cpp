/*
 * Records why an attempt failed and runs its last step, the placing of the fetched file, on a
 * worker. What that step throws is turned into a failure, so a derived attempt has to look at
 * failure() after it has waited for putInPlace().
 */
#include "app/bundles/download/IDownloadOperation.h"

#include "app/bundles/AssetBundleLocalStorage.h"
#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"

namespace game {

void IDownloadOperation::fail(Failure failure, const std::string& text) {
    failure_ = failure;
    DebugConsole::log("Error downloading " + descr_.bundleName + ": " + text, LogType::Warning);
}
void IDownloadOperation::fail(std::error_code error) {
    fail(error == std::errc::no_space_on_device ? Failure::DiskFull : Failure::Disk, Text::error(error));
}

Steplet IDownloadOperation::putInPlace(Placing placing) {
    std::vector<BundleDescr> packed;
    // Looked up before the job starts and copied into it, so the worker needs nothing from
    // BundlesSources.
    for (auto& name : descr_.packedBundles) packed.push_back(BundlesSources::instance()->descr(name));
    auto work = [placing = std::move(placing), packed,
                 folder = AssetBundleLocalStorage::persistentBundleFolder()] { placing(packed, folder); };
    // The shared pointer keeps this object alive until the result is in. A std::system_error
    // carries a code that tells a full disk from other disk trouble.
    Job job = Workers::run(work, {[self = shared_from_this()](const JobResult<std::monostate>& result) {
                               if (auto* disk = dynamic_cast<const std::system_error*>(result.error()))
                                   self->fail(disk->code());
                               else if (result.error())
                                   self->fail(Failure::WrongFile, result.error()->what());
                           }});
    co_yield job;
}

}
