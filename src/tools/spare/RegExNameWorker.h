// By a regular expression, as grep -E has them. What replaces it may name its groups: "$1".
#pragma once

#include "tools/spare/INameWorker.h"

namespace game {

class RegExNameWorker : public INameWorker {
public:
    RegExNameWorker(const std::string& condition, bool ignoreCase); // throws an Error when it is none
    ~RegExNameWorker() override;

    bool isWantedName(const std::string& name) const override;
    std::string replace(const std::string& name, const std::string& replacer, int count = -1) const override;

private:
    struct Regex;
    const std::unique_ptr<Regex> regex_;
};

}
