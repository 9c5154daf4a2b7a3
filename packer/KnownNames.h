// All that authors can name, by list: what fields with the tag "names" are checked against once the whole content is
// known. Sounds and the lists of the project are known before, see FieldWriter.
#pragma once

#include "packer/Catalogue.h"

namespace packer {

class KnownNames {
public:
    explicit KnownNames(const Catalogue& assets);

    // A row of a database table; only those of resources and products have names that count.
    void addRow(const std::string& database, const std::string& table, const std::string& name);

    void add(const std::string& list, const std::string& name) { names_[list].push_back(name); }

    // Empty when it is there.
    std::string complaint(const std::string& list, const std::string& name) const;
    void check(const std::string& list, const std::string& name, const Place& place,
               Problems& problems) const;

private:
    bool has(const std::string& list, const std::string& name) const;

    const Catalogue& assets_;
    std::map<std::string, std::vector<std::string>> names_; // by list
};

}
