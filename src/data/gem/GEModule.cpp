#include "data/gem/GEModule.h"

namespace game {

DESCRIBE(GEModule) { (void)d; }

const std::vector<std::shared_ptr<const GEModule>>& GEModule::all() {
    static const auto modules = [] {
        std::vector<std::shared_ptr<const GEModule>> all;
        for (const Type* type : Type::of<GEModule>().subtypes())
            if (auto module = type->create<GEModule>()) all.push_back(module);
        return all;
    }();
    return modules;
}

}
