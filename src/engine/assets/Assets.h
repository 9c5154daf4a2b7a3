// The assets that are built into the game (content/resources). A missing one is absent, without a log entry.
//
//   auto sprite = Assets::load<Sprite>("ui/button_green");
#pragma once

#include "engine/assets/Bundle.h"

namespace engine {

class Assets {
public:
    template<class T = Object> static Ref<T> load(std::string_view path) {
        auto bundle = builtIn();
        return bundle ? bundle->load<T>(path) : Ref<T>();
    }
    static AssetLoad loadAsync(std::string path);

    // Destroys an asset of any bundle, or one made by code.
    static void unload(const Ref<Object>& asset);
    // Destroys the assets to which no Ref points, those made by code included, in the next removal passes.
    static void unloadUnused();

    // For the engine. An empty folder means no content.
    static void start(const std::string& folder);
    static void removeUnused(); // once a frame, before the ended objects are freed
    static void stop();
    static Ref<Bundle> builtIn();

    static constexpr std::string_view builtInName = "resources";
};

}
