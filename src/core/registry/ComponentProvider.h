// The registry through which the game finds its services by type. D::i<T>() is the short form of the look-up.
//
//   ComponentProvider::registerComponent<ISoundManager>(std::make_shared<SoundManager>());
//   if (auto sounds = D::i<ISoundManager>()) sounds->play("win");
//
// For a component class the first one registered stays as long as it lives, and a Ref is given. Any other type
// takes the last one registered, null included, and a Service is given; a type that was never registered finds
// the first service that was registered for a type derived from it. Main thread only.
#pragma once

#include "core/registry/ServiceTable.h"
#include "core/registry/Singleton.h"

namespace game {

template<class T>
concept ComponentClass = std::derived_from<T, Scriptlet>;

template<class T> struct ServiceOf { using type = Service<T>; };
template<ComponentClass T> struct ServiceOf<T> { using type = Ref<T>; };

class ComponentProvider : public Singleton<ComponentProvider> {
public:
    // Gives the service that now counts.
    template<ComponentClass T> static Ref<T> registerComponent(std::type_identity_t<Ref<T>> component) {
        if (!component) return {};
        if (!cached<T>()) cached<T>() = component;
        return cached<T>();
    }
    template<class T>
    requires(!ComponentClass<T>) static Service<T> registerComponent(
        std::type_identity_t<Service<T>> service) {
        services().set(service);
        return service;
    }

    // The component of this class on the provider's own node, which is added if need be.
    template<ComponentClass T> static Ref<T> registerInSingleScope() {
        if (!cached<T>()) {
            cached<T>() = instance()->node()->template get<T>();
            if (!cached<T>()) cached<T>() = instance()->node()->template add<T>();
        }
        return cached<T>();
    }

    template<class T> static typename ServiceOf<T>::type getProviderComponent() {
        if constexpr (ComponentClass<T>) {
            if (cached<T>()) return cached<T>();
            auto provider = instance();
            return provider ? provider->node()->template get<T>() : nullptr;
        } else {
            return services().template get<T>();
        }
    }
    template<ComponentClass T> static Ref<T> getCachedComponent() { return cached<T>(); }

    // Also looks through the scenes, and remembers the component. Throws if there are several.
    template<ComponentClass T> static Ref<T> getOrFindComponent() {
        if (!cached<T>()) cached<T>() = only(Scenes::findAll<T>());
        return cached<T>();
    }

    // Lets go of all plain services, the latest first. For the end of the program and of a test.
    static void clear();

    static void describe(Describe<ComponentProvider>& d);

private:
    template<class T> static Ref<T>& cached() {
        static Ref<T> component;
        return component;
    }
    template<class T> static Ref<T> only(const std::vector<Ref<T>>& found) {
        if (found.size() > 1) refuse(Type::of<T>(), found.size());
        return found.empty() ? nullptr : found[0];
    }
    [[noreturn]] static void refuse(const Type& type, size_t count);
    static ServiceTable& services();
};

class D {
public:
    template<class T> static typename ServiceOf<T>::type i() {
        return ComponentProvider::getProviderComponent<T>();
    }
};

}
