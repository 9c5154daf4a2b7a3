// Which packed assets are in memory, by bundle:path. It outlives the bundles that they came from.
#pragma once

#include "engine/assets/Asset.h"

namespace engine {

class AssetTable {
public:
    static Object* find(const std::string& place); // null: it isn't loaded
    static void add(const std::string& place, Object& asset);
    static std::unordered_map<std::string, Ref<Object>> all();
    static std::unordered_set<std::string> textures(); // their places

    static void end(Object& asset);
    static void endIfLoaded(const std::string& place);
    // Ends what no Ref points to, also what code made. What only those pointed to is unused once their memory is
    // freed. False when there was nothing.
    static bool endUnused();
    static void endAll();
};

}
