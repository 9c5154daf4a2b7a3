// What the game has to know of each bundle before it can fetch and open it: the fields of its BundlesSources.
#pragma once

#include "app/bundles/BundlesSources.h"
#include "engine/assets/Data.h"

#include <filesystem>

namespace packer {

class BundleDescriptions {
public:
    void add(const std::string& bundle, const std::filesystem::path& file, bool isOnline);
    // Writes a file into the folder that holds bundles which were added before.
    void addPackage(const std::string& name, const std::vector<std::string>& packed,
                    const std::filesystem::path& folder);

    engine::Data data() const;

private:
    std::vector<game::BundleDescr> bundles_;
};

}
