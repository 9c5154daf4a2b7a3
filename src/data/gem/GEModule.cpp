#include "data/gem/GEModule.h"

#include "core/registry/Subclasses.h"

namespace game {

const std::vector<std::shared_ptr<GEModule>>& GEModule::all() {
    static const auto modules = Subclasses<GEModule>::make();
    return modules;
}

}
