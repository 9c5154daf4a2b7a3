#include "data/gem/GEModule.h"

#include "core/registry/Subclasses.h"

namespace game {

const std::vector<std::shared_ptr<GEModule>>& GEModule::all() {
    static const auto modules = Subclasses<GEModule>::make();
    return modules;
}

bool GEModule::brings(const Type& modelType) {
    return std::ranges::any_of(all(),
                               [&](auto& module) { return module->modelTypes().contains(&modelType); });
}

}
