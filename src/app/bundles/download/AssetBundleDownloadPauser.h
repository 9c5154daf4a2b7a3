// Holds the background download back. It lies beside the downloader on its node.
#pragma once

#include "app/bundles/download/AssetBundleDownloadOrder.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AssetBundleDownloader;

class AssetBundleDownloadPauser : public Scriptlet {
public:
    void init(Ref<AssetBundleDownloader> downloader) { downloader_ = std::move(downloader); }
    // Routines that last as long as the download has to wait: before the first bundle, and before each.
    virtual Steplet pauseBeforeStart() { co_return; }
    virtual Steplet pauseInProcess(int /*index*/, AssetBundleDownloadInfo) { co_return; }

    static void describe(Describe<AssetBundleDownloadPauser>&);

protected:
    Ref<AssetBundleDownloader> downloader_;
};

}
