// By a text in them. An empty one is in none.
#pragma once

#include "tools/spare/INameWorker.h"

namespace game {

class SimpleNameWorker : public INameWorker {
public:
    SimpleNameWorker(const std::string& condition, bool ignoreCase);

    bool isWantedName(const std::string& name) const override;
    std::string replace(const std::string& name, const std::string& replacer, int count = -1) const override;

private:
    std::string searched(const std::string& name) const;

    const bool ignoreCase_;
    const std::string condition_;
};

}
