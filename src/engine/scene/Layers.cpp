/*
 * Translates between names and numbers for render layers, which carry their number in a map, and
 * sorting layers, whose number is their place in a list. Both tables hold just "default" until
 * set() replaces them whole.
 */
#include "engine/scene/Layers.h"

namespace engine {

namespace {
std::map<std::string, int, std::less<>> layers{{"default", 0}};
std::vector<std::string> sortingLayers{"default"};
}

int Layers::find(std::string_view name) {
    auto found = layers.find(name);
    return found == layers.end() ? -1 : found->second;
}

// Searches by value, so if two names share a number, the alphabetically first is returned.
std::string Layers::name(int layer) {
    auto found = std::ranges::find(layers, layer, [](auto& entry) { return entry.second; });
    return found == layers.end() ? "" : found->first;
}

int Layers::findSorting(std::string_view name) {
    auto found = std::find(sortingLayers.begin(), sortingLayers.end(), name);
    return found == sortingLayers.end() ? -1 : int(found - sortingLayers.begin());
}

std::string Layers::sortingName(int layer) {
    return layer >= 0 && layer < int(sortingLayers.size()) ? sortingLayers[layer] : "";
}

void Layers::set(std::map<std::string, int, std::less<>> named, std::vector<std::string> sorting) {
    layers = std::move(named);
    sortingLayers = std::move(sorting);
}

}
