// A map with a fixed set of entries. Reports all others, and what is of a wrong kind; that reads as its default.
#pragma once

#include "packer/Work.h"

namespace packer {

class Form {
public:
    Form(Work& work, const Source& map, const std::set<std::string>& known);

    const Source* find(std::string_view key) const { return map_.find(key); }
    const std::vector<Source>& list(std::string_view key) const;
    std::string text(std::string_view key) const;
    bool flag(std::string_view key) const;
    double number(std::string_view key, double otherwise) const;
    std::vector<double> numbers(std::string_view key,
                                std::vector<double> otherwise) const; // as many as that has
    // One of the words, by its place.
    size_t choice(std::string_view key, const std::vector<std::string>& words) const;

private:
    void refuse(const Source& source, std::string_view key, const std::string& wanted) const;

    Work& work_;
    const Source& map_;
};

}
