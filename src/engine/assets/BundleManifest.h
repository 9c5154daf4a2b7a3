// All bundles that were packed together, the only asset of the bundle "manifest". For an unknown bundle every answer
// is empty.
#pragma once

#include "engine/assets/Assetlet.h"

namespace engine {

class BundleManifest : public Assetlet {
public:
    struct Entry {
        std::string name;
        int64_t size = 0;
        std::string hash;
        std::vector<std::string> dependencies;
        static void describe(Describe<Entry>&);
    };

    std::vector<std::string> names() const;
    int64_t size(std::string_view name) const { return entry(name).size; }            // in bytes
    const std::string& hash(std::string_view name) const { return entry(name).hash; } // 32 hexadecimal digits
    // All bundles that it needs, also those that these need, in the order in which they are to be loaded.
    const std::vector<std::string>& dependencies(std::string_view name) const {
        return entry(name).dependencies;
    }

    static void describe(Describe<BundleManifest>&);

private:
    const Entry& entry(std::string_view name) const;

    std::vector<Entry> bundles_;
};

}
