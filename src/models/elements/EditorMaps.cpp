/*
 * Finds a class by its type name in a table kept for each base class, and gives null for an
 * unknown name.
 */
#include "models/elements/EditorMaps.h"

namespace game {

const engine::Type* EditorMaps::find(const Type& base, const std::string& typeName) {
    using Names = std::map<std::string, const Type*>;
    static std::mutex mutex; // levels are read beside the main thread, too
    static std::map<const Type*, Names> known;
    std::lock_guard lock(mutex);
    auto [names, isNew] = known.try_emplace(&base);
    // Filled just once per base, so classes registered later are missed; if two share a name, the
    // later one wins.
    if (isNew)
        for (const Type* type : Type::all())
            if (type->isA(base) && !type->tag(elementType).empty())
                names->second[type->tag(elementType)] = type;
    auto found = names->second.find(typeName);
    return found == names->second.end() ? nullptr : found->second;
}

}
