// The picture of each episode's island. Whoever asks for one gives it back; with the last it leaves the memory.
#pragma once

#include "engine/assets/Texture.h"
#include "engine/scene/Scriptlet.h"
#include "models/catalogue/EpisodeModel.h"

namespace game {

class EpisodeResourceProvider : public Scriptlet {
public:
    // One for all, where an episode has none of its own.
    Ref<Texture> getIsland(const std::shared_ptr<EpisodeModel>& episode);
    void unloadIsland(const Ref<Texture>& islandTexture);
    static void describe(Describe<EpisodeResourceProvider>&);

private:
    Ref<Texture> load(const std::string& name);

    struct Loaded {
        Ref<Texture> texture;
        int count = 0;
    };
    std::map<std::string, Loaded> loaded_;
};

}
