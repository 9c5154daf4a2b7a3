/*
 * Passes requests for built-in assets to the open bundle named "resources", and requests to
 * destroy assets to AssetTable. start() has to open that bundle first, since the project asset
 * that lists the further bundles is loaded from it. unloadUnused() just sets a flag;
 * removeUnused() then works a pass at a time for as long as endUnused() returns true.
 */
#include "engine/assets/Assets.h"

#include "engine/assets/AssetTable.h"
#include "engine/assets/Project.h"
#include "engine/base/Workers.h"

namespace engine {

static bool isCleaning = false;

Ref<Bundle> Assets::builtIn() { return Bundle::named(builtInName); }

AssetLoad Assets::loadAsync(std::string path) {
    if (auto bundle = builtIn()) return bundle->loadAsync(std::move(path));
    // Without content the caller still gets a load with a job, an empty one, and can wait for it
    // as usual.
    return {{}, std::move(path), Workers::run([] {})};
}

void Assets::unload(const Ref<Object>& asset) {
    if (asset) AssetTable::end(*asset);
}

void Assets::unloadUnused() { isCleaning = true; }

// What only an ended asset pointed to is unused from the next pass on, when its memory has been freed.
void Assets::removeUnused() {
    if (isCleaning) isCleaning = AssetTable::endUnused();
}

void Assets::start(const std::string& folder) {
    if (folder.empty() || !Bundle::open(folder + "/resources.pack")) return;
    if (auto project = load<Project>("project"))
        for (auto& portion : project->portions) Bundle::open(folder + "/bundles/" + portion);
}

void Assets::stop() {
    isCleaning = false;
    Bundle::unloadAll();
    AssetTable::endAll();
}

}
