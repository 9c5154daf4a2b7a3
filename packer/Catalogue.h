// All assets of the content, to find what a link means.
#pragma once

#include "engine/assets/PackedAsset.h"
#include "packer/Problems.h"

namespace engine {
class Type;
}

namespace packer {

class Catalogue {
public:
    struct Item {
        std::string bundle, path, type;
        std::vector<std::string> parts; // of a blueprint: the component classes on its top node
        Place place;

        bool isA(const engine::Type& wanted) const;
        std::string popup() const; // the name by which the game opens it; empty: it is none
    };

    // Reports a second asset of the same name and kind.
    void add(Item item, Problems&);

    // An asset as an author names it in a file of the bundle `home`: its path there or among the built-in ones, with
    // another bundle's name in front if it isn't there. Null when there is none.
    const Item* find(std::string_view home, std::string_view path, const engine::Type& wanted) const;

    // ", did you mean ui/icon_clock?", of all that stands where find() looks.
    std::string didYouMean(std::string_view home, const std::string& path, const engine::Type& wanted) const;

    std::vector<std::string> popups() const; // names of those that the game can open

private:
    std::unordered_multimap<std::string, Item> items_; // by bundle and lower-case path without ending
};

}
