/*
 * Describes materials and looks up their named values. Each type of value has its own map, but the
 * names that isMainColour knows lead to the `colour` member, for reading and writing alike.
 */
#include "engine/assets/Material.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_ENUM(Blend, Alpha, Add);
DESCRIBE_ENUM(Effect, Copy, Blur, Grey, Tint);

DESCRIBE(Material) {
    d.base<Asset>();
    d.field("colour", &Material::colour);
    d.field("texture", &Material::texture);
    d.field("blend", &Material::blend);
    d.field("effect", &Material::effect);
    d.field("floats", &Material::floats_);
    d.field("colours", &Material::colours_);
    d.field("vectors", &Material::vectors_);
}

namespace {

bool isMainColour(const std::string& name) { return name == "_color" || name == "_TintColor"; }

// Uses find and not [], so that asking for an unset name adds no entry.
template<class T> T valueOr(const OrderedMap<std::string, T>& values, const std::string& name, T missing) {
    auto found = values.find(name);
    return found == values.end() ? missing : found->second;
}

}

float Material::getFloat(const std::string& name) const { return valueOr(floats_, name, 0.f); }

Colour Material::getColour(const std::string& name) const {
    return isMainColour(name) ? colour : valueOr(colours_, name, Colour());
}

Material::Vector Material::getVector(const std::string& name) const {
    return valueOr(vectors_, name, Vector());
}

// A main name makes no entry in colours_, where getColour wouldn't look for it.
void Material::setColour(const std::string& name, const Colour& value) {
    (isMainColour(name) ? colour : colours_[name]) = value;
}

}
