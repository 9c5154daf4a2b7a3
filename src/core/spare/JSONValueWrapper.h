// One value inside a JSON tree as a typed property that tells when it changes.
//
//   JSONValueWrapper<int> gold(json, "gold", &JSONNode::asInt, &JSONNode::setInt);
//   gold.setValueEvent.add(save);
//   gold.setValue(gold.value() + 5);
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Event.h"

namespace game {

template<class T> class JSONValueWrapper {
public:
    using Getter = std::function<T(const JSONNode&)>;
    using Chooser = std::function<JSONNode(const JSONNode&)>;
    using Setter = std::function<void(const JSONNode&, const T&)>;
    using Comparator = std::function<bool(const T&, const T&)>;

    // The container itself is a scalar; a write replaces its text.
    JSONValueWrapper(JSONNode container, Getter getter)
        : container_(std::move(container)), getter_(std::move(getter)),
          chooser_([](const JSONNode& node) { return node; }),
          setter_([](const JSONNode& node, const T& value) { node.setValue(Text::toText(value)); }) {}

    // A member of the container, which may be missing yet.
    JSONValueWrapper(JSONNode container, std::string key, Getter getter, Setter setter)
        : container_(std::move(container)), getter_(std::move(getter)),
          chooser_([key = std::move(key)](const JSONNode& node) { return node[key]; }),
          setter_(std::move(setter)) {}

    T value() const { return getter_(chooser_(container_)); }
    operator T() const { return value(); }

    // Nothing happens when the value is the same.
    void setValue(const T& value) {
        if (comparator_(this->value(), value)) return;
        setter_(chooser_(container_), value);
        setValueEvent.raise();
    }

    JSONValueWrapper& setComparator(Comparator comparator) {
        comparator_ = std::move(comparator);
        return *this;
    }

    Event<> setValueEvent; // after each change

private:
    JSONNode container_;
    Getter getter_;
    Chooser chooser_;
    Setter setter_;
    Comparator comparator_ = std::equal_to<T>();
};

}
