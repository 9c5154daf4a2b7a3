/*
 * Loads island pictures by an episode's place in the main season and counts how often each was
 * handed out. getIsland raises the count, unloadIsland finds the entry by its texture and lowers
 * it. So each picture received needs exactly one call to give it back.
 */
#include "lobby/spare/EpisodeResourceProvider.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(EpisodeResourceProvider) { d.base<Scriptlet>(); }

Ref<Texture> EpisodeResourceProvider::getIsland(const std::shared_ptr<EpisodeModel>& episode) {
    static const std::string common = "Islands/island";
    auto levels = RuxaLevelManager::instance();
    auto& episodes = levels->getSeasonEpisodes(levels->mainSeason());
    auto found = std::ranges::find(episodes, episode);
    // The first episode tries Islands/island1. One outside the main season goes straight to the
    // common picture.
    auto own =
        found == episodes.end() ? nullptr : load(common + std::to_string(found - episodes.begin() + 1));
    return own ? own : load(common);
}

Ref<Texture> EpisodeResourceProvider::load(const std::string& name) {
    auto texture = Assets::load<Texture>(name);
    // A failed load leaves no entry, so there is nothing to give back.
    if (!texture) return {};
    loaded_[name].texture = texture;
    loaded_[name].count++;
    return texture;
}

void EpisodeResourceProvider::unloadIsland(const Ref<Texture>& islandTexture) {
    auto found =
        std::ranges::find_if(loaded_, [&](auto& entry) { return entry.second.texture == islandTexture; });
    if (found == loaded_.end())
        return DebugConsole::log("a picture was given back that nobody had asked for", LogType::Warning);
    if (--found->second.count > 0) return;
    Assets::unload(islandTexture);
    loaded_.erase(found);
}

}
