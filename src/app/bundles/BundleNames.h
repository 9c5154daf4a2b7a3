// A bundle whose pictures exist in several qualities has a variant behind its name: "ui.hd", "ui.md". What comes before
// is its base name, which all variants share.
#pragma once

#include "core/game.h"

namespace game {

class BundleNames {
public:
    static std::string stripVariantName(std::string_view name) {
        return std::string(name.substr(0, name.rfind('.')));
    }
    static bool isBundleVarianted(std::string_view name) { return name.find('.') != name.npos; }
    static std::string getVariantName(std::string_view name) {
        return isBundleVarianted(name) ? std::string(name.substr(name.rfind('.') + 1)) : "";
    }
    static bool isSame(std::string_view a, std::string_view b) {
        return a.substr(0, a.rfind('.')) == b.substr(0, b.rfind('.'));
    }
};

}
