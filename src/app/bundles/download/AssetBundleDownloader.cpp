/*
 * Keeps one routine that walks the download order by index. For each bundle it lets the pausers
 * hold it back, checks whether the file is on the device, and otherwise runs one operation, from a
 * store pack or a server. Calls from outside don't touch the walk directly: they set flags, such
 * as shouldRestart_ and isTriedAgain_, which the routine reads at its next step, or they start it
 * when it isn't running. The forced index shortens the pauses for bundles that the player waits
 * for.
 */
#include "app/bundles/download/AssetBundleDownloader.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/download/AssetBundleDownloadPauser.h"
#include "app/bundles/download/AssetPackDownloadOperation.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/StepletWithData.h"
#include "engine/base/Workers.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AssetBundleDownloader) {
    d.base<Scriptlet>();
    d.field("downloadOrder", &AssetBundleDownloader::downloadOrder);
}

void AssetBundleDownloader::onCreate() {
    Singleton::onCreate();
    // The node outlives the scene, so a download goes on while scenes change.
    node()->root()->keepAcrossScenes();
    if (!downloadOrder) downloadOrder = AssetBundleDownloadOrder::instance();
}

void AssetBundleDownloader::onStart() {
    auto bundles = CommonAssetBundleManager::instance();
    // Another variant changes the names that nameOf() gives, and a lost bundle may lie before the
    // current index. Both need a walk from the first bundle.
    listen(bundles->activeVariantChanged, {this, &AssetBundleDownloader::restart});
    listen(bundles->bundleLost, {this, &AssetBundleDownloader::restart});
    auto build = CustomBuildSettings::instance();
    std::string variant = bundles->activeVariant();
    if ((build->forceHDBundlesDownload && variant == "hd") ||
        (build->forceMDBundlesDownload && variant == "md"))
        forceDownload("ui." + variant);
    // forceDownload() may have started the routine already through tryAgain(). Two of them would
    // share one index and one operation.
    if (!isDownloading_) startSteplet(loadAndCacheBundles());
}

void AssetBundleDownloader::forceDownload(const std::string& bundleName) {
    int index = downloadOrder->getIndexInOrder(bundleName);
    // The forced index only grows: after 4, a request for index 2 leaves it at 4. A bundle that
    // isn't in the order gives -1 and changes nothing.
    downloadForcedUpToIndex_ = std::max(downloadForcedUpToIndex_, index);
    DebugConsole::log("Forced bundle downloading: " + bundleName + " (index " + std::to_string(index) + ")");
    tryAgain();
}

void AssetBundleDownloader::restart() {
    if (!isDownloading_) {
        startSteplet(loadAndCacheBundles());
    } else {
        // The flag is set before the cancel, so that the loop takes the end of the operation for a
        // restart and neither counts a failure nor pauses.
        shouldRestart_ = true;
        if (operation_) operation_->tryCancel();
    }
}

void AssetBundleDownloader::tryAgain() {
    isTriedAgain_ = true;
    if (!isDownloading_) startSteplet(loadAndCacheBundles());
}

Steplet AssetBundleDownloader::loadAndCacheBundles() {
    isDownloading_ = true;
    currentOperationIndex_ = 0;
    co_yield pauseBeforeStart();
    do {
        shouldRestart_ = usesSecondServer_ = false;
        retries_ = 0;
        part_ = nullptr; // another bundle may come first now
        co_yield loadInOrder();
    } while (shouldRestart_);
    isDownloading_ = false;
    // The walk also ends early when there is no server. Files are removed only when the index has
    // passed the last bundle, that is, when each was found on the device.
    if (currentOperationIndex_ == int(downloadOrder->toDownload.size())) removeUnusedBundles();
}

Steplet AssetBundleDownloader::loadInOrder() {
    auto bundles = CommonAssetBundleManager::instance();
    currentOperationIndex_ = 0;
    while (currentOperationIndex_ < int(downloadOrder->toDownload.size()) && !shouldRestart_) {
        co_yield pauseDownloadIfNeeded(currentOperationIndex_);
        // Worked out anew in each round, because the active variant may have changed during a
        // pause.
        std::string name = nameOf(downloadOrder->toDownload[size_t(currentOperationIndex_)]);
        // The index moves on only here. After a successful download the loop comes round once
        // more, finds the file and then counts it, so a file that didn't arrive is simply fetched
        // again.
        if (bundles->existsDownloadedBundle(name)) {
            ++currentOperationIndex_;
            retries_ = failures_ = 0;
            part_ = nullptr;
            continue;
        }
        // Attempts 1 and 2 go to the first server. The third makes retries_ 3, which switches to
        // the other one and counts from 0 again, so attempts 3 to 5 go there and the sixth
        // switches back.
        if (++retries_ > retriesBeforeSecondary) {
            usesSecondServer_ = !usesSecondServer_;
            retries_ = 0;
        }
        operation_ = createOperation(name);
        if (!operation_) co_return;
        StepletWithData loading(*this, operation_->execute());
        co_yield loading.steplet();
        // Emptied before the result is handled, so that progress reads 0 during the pause and
        // restart() doesn't cancel an operation that is over.
        auto operation = std::exchange(operation_, nullptr);
        if (loading.result() == Value(true)) {
            onLoaded(name);
        } else if (!shouldRestart_) {
            onFailed(*operation);
            co_yield pauseAfterFailure(operation->failure());
        }
    }
}

// A bundle with an asset pack comes from the store, whatever servers there are. Only a server
// download is given part_, the file of the attempt before.
std::shared_ptr<IDownloadOperation> AssetBundleDownloader::createOperation(const std::string& name) {
    auto& descr = BundlesSources::instance()->descr(name);
    auto& pack = downloadOrder->toDownload[size_t(currentOperationIndex_)].assetPack;
    if (!pack.empty()) return std::make_shared<AssetPackDownloadOperation>(descr, pack);
    std::string url = getBundleUrl(name);
    return url.empty() ? nullptr : std::make_shared<NetworkRequestDownloadOperation>(descr, url, part_);
}

Steplet AssetBundleDownloader::pauseBeforeStart() {
    for (auto& pauser : node()->getAll<AssetBundleDownloadPauser>()) {
        // Each pauser gets its downloader before its routine runs. They run one after the other,
        // so their waits add up.
        pauser->init(this);
        co_yield pauser->pauseBeforeStart();
    }
}

// pause() takes effect here, between two bundles: a download that is under way runs to its end.
Steplet AssetBundleDownloader::pauseDownloadIfNeeded(int index) {
    for (auto& pauser : node()->getAll<AssetBundleDownloadPauser>())
        co_yield pauser->pauseInProcess(index, downloadOrder->toDownload[size_t(index)]);
    while (isPaused_) co_yield nullptr;
}

// The pauses grow, but not while the player waits for the connection.
Steplet AssetBundleDownloader::pauseAfterFailure(Failure failure) {
    double start = Time::real();
    // Only a tryAgain() during this pause may end it, not one from before.
    isTriedAgain_ = false;
    // Asked each frame, so that a forceDownload() in the middle of a long pause counts too.
    // failures_ is at least 1 here: the pauses are 1, 2, 4, 8, 16, 32 and then 60 seconds. With
    // the forced index at 5, a lost connection at index 3 waits 1 second each time.
    auto isOver = [&] {
        bool isAwaited = failure == Failure::Connection && currentOperationIndex_ <= downloadForcedUpToIndex_;
        double seconds = isAwaited ? 1 : std::min(std::exp2(failures_ - 1), longestPause);
        return isTriedAgain_ || shouldRestart_ || Time::real() - start >= seconds;
    };
    while (!isOver()) co_yield nullptr;
}

void AssetBundleDownloader::onLoaded(const std::string& name) {
    isRoomMissing_ = false;
    auto bundles = CommonAssetBundleManager::instance();
    auto& descr = BundlesSources::instance()->descr(name);
    // A package is only a wrapper and isn't swapped in itself; the bundles that travelled in it
    // are.
    if (!descr.isBundlePackage()) bundles->addSwapOperation(name);
    for (auto& packed : descr.packedBundles) bundles->addSwapOperation(packed);
}

// A partial file is kept only when a server download lost its connection. After other failures,
// and for store packs, where the cast gives null, the next attempt gets none. The message about
// the full disk appears once, until a bundle has loaded again.
void AssetBundleDownloader::onFailed(const IDownloadOperation& operation) {
    ++failures_;
    auto* request = dynamic_cast<const NetworkRequestDownloadOperation*>(&operation);
    part_ = request && request->failure() == Failure::Connection ? request->file() : nullptr;
    if (operation.failure() == Failure::DiskFull && !std::exchange(isRoomMissing_, true))
        Toast::logWithConsole(Localization::get("no_room_on_device"), Toast::LogLevel::Error, 10);
}

// Falls back to the name in the list when the best variant isn't a known bundle.
std::string AssetBundleDownloader::nameOf(const AssetBundleDownloadInfo& info) const {
    std::string best = CommonAssetBundleManager::instance()->getBestVariantName(info.bundleName);
    return AssetBundleLocalStorage::isKnownBundle(best) ? best : info.bundleName;
}

std::string AssetBundleDownloader::getBundleUrl(const std::string& name) const {
    auto servers = CustomBuildSettings::instance()->getAssetBundleServerUrls(AssetBundleServer::preferred);
    std::erase(servers, "");
    if (servers.empty()) return "";
    // With a single server, front and back are the same, and the switch changes nothing.
    auto& server = usesSecondServer_ ? servers.back() : servers.front();
    return server + "/" + BundlesSources::instance()->descr(name).serverUrlPath;
}

int AssetBundleDownloader::completedOperations() const {
    return isDownloading_ ? currentOperationIndex_ : int(downloadOrder->toDownload.size());
}

int AssetBundleDownloader::numOperationsUpTo(const std::string& bundleName) const {
    int index = downloadOrder->getIndexInOrder(bundleName);
    bool isThere = index < 0 || CommonAssetBundleManager::instance()->existsDownloadedBundle(
                                    nameOf(downloadOrder->toDownload[size_t(index)]));
    // The bundle at the current index counts as well: from index 3 to index 5 there are 3 to come.
    // One that is missing behind the current index, such as a lost one, still gives 1.
    return isThere ? 0 : std::max(index - currentOperationIndex_ + 1, 1);
}

void AssetBundleDownloader::removeUnusedBundles() {
    // Folder and names are copied here, so that the worker doesn't reach into the singletons. The
    // paths are gathered before the first is removed, because deleting while a directory is being
    // walked leaves open what the walk still shows.
    auto clean = [folder = AssetBundleLocalStorage::persistentBundleFolder(),
                  known = BundlesSources::instance()->bundlesSources.fullNamesSet()] {
        std::error_code ignored;
        std::vector<std::filesystem::path> unused;
        for (auto& file : std::filesystem::directory_iterator(folder, ignored))
            if (!known.contains(file.path().filename())) unused.push_back(file.path());
        for (auto& file : unused) std::filesystem::remove(file, ignored);
    };
    Workers::run(clean);
}

}
