// The authored files. Names start in the content folder: "resources/ui/coin.svg".
#pragma once

#include "engine/base/Bytes.h"

namespace packer {

class Files {
public:
    explicit Files(std::string root);

    std::set<std::string> portions; // folders of resources/ that become bundles of their own

    bool has(const std::string& name) const { return stamps_.contains(name); }
    // Changes with the file, or with the names in a folder (which ends with /); 0 when there is none.
    uint64_t stamp(const std::string& name) const;
    const std::map<std::string, uint64_t>& all() const { return stamps_; }
    std::vector<std::string> list(const std::string& folder) const; // without those in folders below

    engine::Bytes read(const std::string& name) const; // throws an Error
    std::string readText(const std::string& name) const;
    std::string pathOf(const std::string& name) const { return root_ + "/" + name; }

private:
    std::string root_;
    std::map<std::string, uint64_t> stamps_;
};

}
