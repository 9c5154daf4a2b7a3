// The names of the render layers (0 to 31), and of the sorting layers in their order, as the project names them.
#pragma once

namespace engine {

class Layers {
public:
    static int find(std::string_view name);        // -1: no such layer
    static std::string name(int layer);            // empty: it has none
    static int findSorting(std::string_view name); // -1: no such layer
    static std::string sortingName(int layer);     // empty: no such layer
    static void set(std::map<std::string, int, std::less<>> layers, std::vector<std::string> sorting);
};

}
