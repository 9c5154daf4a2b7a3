// An Event that also has bindings from data: operations that are called by name on the objects that the data
// points at. raise() calls the bindings, then the listeners of code; remove() and clear() touch only the latter.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"

namespace engine {

template<class T> class Describe;

struct CallBinding {
    Ref<Object> target;
    std::string operation;
    Value argument;
    static void describe(Describe<CallBinding>&);
};

class UiEvent : public Event<> {
public:
    using value_type = CallBinding;

    void raise() const;

    std::vector<CallBinding> bindings;
    size_t size() const { return bindings.size(); }
    void resize(size_t count) { bindings.resize(count); }
    auto begin() { return bindings.begin(); }
};

}
