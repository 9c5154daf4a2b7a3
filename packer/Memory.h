// The records of the last run, kept beside what it packed.
#pragma once

#include "packer/Catalogue.h"
#include "packer/Work.h"

namespace packer {

// What is known about an authored file once it was packed: enough to tell whether that must be done again.
struct Record {
    struct Link {
        std::string path, wanted, found;
    };

    std::string bundle;
    std::map<std::string, uint64_t> uses, types; // see Work
    std::vector<Catalogue::Item> items;          // its assets
    std::vector<Link> links;
    std::set<std::pair<std::string, std::string>> names; // see Work: a list and a name from it
    std::set<std::string> databases;                     // that it gives rows to

    bool isFresh(const Files& files) const;
};

class Memory {
public:
    static Memory read(const std::string& file); // empty when there is none, or one of another packer
    void write(const std::string& file) const;

    std::map<std::string, Record> records; // by file
};

}
