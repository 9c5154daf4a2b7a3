// Decides once in a run in which quality this device shows the pictures that exist in several.
#pragma once

#include "core/registry/Singleton.h"

namespace game {

class AssetBundleChooser : public Singleton<AssetBundleChooser> {
public:
    std::string forcedVariant; // for every device; empty: by its memory

    std::string choose() const; // "hd" or "md"
    const std::string& chosenVariant();
    void setChosenVariant(std::string variant) { chosenVariant_ = std::move(variant); }

    static void describe(Describe<AssetBundleChooser>&);

private:
    std::string chosenVariant_;
};

}
