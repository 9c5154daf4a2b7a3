// Which class a record of a level file becomes, by its "type".
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class EditorMaps {
public:
    // Of all classes derived from Base, and Base itself.
    template<class Base> static const Type* classOf(const std::string& typeName) {
        return find(Type::of<Base>(), typeName);
    }
    // Empty for a class without a name.
    static const std::string& nameOf(const BaseModel& model) {
        return engine::Type::of(model).tag(elementType);
    }

private:
    using Type = engine::Type;
    static const Type* find(const Type& base, const std::string& typeName);
};

}
