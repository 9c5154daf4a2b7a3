// The plain services behind ComponentProvider, by the type that they were registered for.
#pragma once

#include "core/registry/Service.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace game {

class ServiceTable {
public:
    template<class T> void set(const Service<T>& service) {
        set(Type::of<T>(),
            {service.get(), service.life(), [](void* target) { throw static_cast<T*>(target); }});
    }

    // That of the exact type, even if it is null; else the first one whose registered type can be used as a T.
    template<class T> Service<T> get() {
        const Entry& found = find(Type::of<T>(), [](const Entry& entry) -> std::optional<void*> {
            // No place knows both types, but a thrown K* is caught as a T* just when a K can be used as one.
            try {
                entry.throwTarget(entry.life ? entry.target : nullptr);
            } catch (T* target) {
                return target;
            } catch (...) {
            }
            return {};
        });
        return {static_cast<T*>(found.target), found.life};
    }

    void clear();

private:
    struct Entry {
        void* target = nullptr; // as a pointer to its type
        ServiceLife life;
        void (*throwTarget)(void* target) = nullptr;
    };
    using Cast = std::optional<void*> (*)(const Entry&);

    void set(const Type& type, Entry entry);
    const Entry& find(const Type& type, Cast cast);

    OrderedMap<const Type*, Entry> entries_;
    std::unordered_map<const Type*, Entry> answers_; // for types that nobody registered; until the next set()
};

}
