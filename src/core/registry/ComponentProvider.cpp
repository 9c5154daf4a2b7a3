/*
 * Holds the one table behind all plain services, and the error for an ambiguous component look-up.
 */
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ComponentProvider) { d.base<Scriptlet>().space("Olvex.Core.Singleton"); }

void ComponentProvider::clear() { services().clear(); }

void ComponentProvider::refuse(const Type& type, size_t count) {
    throw Error("ComponentProvider unable to provide " + type.fullName() + ": we have " +
                std::to_string(count) + " objects");
}

ServiceTable& ComponentProvider::services() {
    // Made at the first call, so it exists however early a service is registered.
    static ServiceTable services;
    return services;
}

}
