/*
 * Loads a video from its bundle, writes it to the sandbox unless a copy is there, and hands the
 * path to the callback. The bundle's asset is loaded even then, since its size is what the copy is
 * compared with.
 */
#include "app/video/VideoLoader.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/log/DebugConsole.h"
#include "engine/assets/FileAsset.h"
#include "ui/bundles/AssetReference.h"

namespace game {

Steplet VideoLoader::loadAsset(PathAndBundleNamePair video, Action<std::string> assetLoaded) {
    AssetReference reference(video);
    co_yield reference.loadAssetAsyncSteplet();
    auto asset = reference.asset<FileAsset>();
    if (!asset) {
        assetLoaded({});
        co_return;
    }
    std::string name = std::filesystem::path(video.fullPath).filename();
    // Cut at the first dot: "intro.bytes" becomes "additionalVideos/intro.mp4".
    std::filesystem::path file =
        FileUtils::getSandBoxPathToFile("additionalVideos/" + name.substr(0, name.find('.')) + ".mp4");
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    if (std::filesystem::file_size(file, error) != asset->bytes().size() || error) {
        // Replaces the error that a missing file left in the size check, so a successful first
        // copy counts as success.
        error = FileWriter::writeNow(file, asset->text());
        if (error) DebugConsole::log("WriteFile error: " + error.message(), LogType::Error);
    }
    assetLoaded(error ? std::string() : file.string());
}

}
