// Turns an object that was made in code into packed data, for FieldReader to read back. Fields that still have the
// value of a new object are left out, as are references, curves and calls; lists of owned objects are added by hand.
#pragma once

#include "engine/assets/Data.h"
#include "engine/base/Type.h"

namespace engine {

class FieldPacker {
public:
    static Data fields(const Described& object);
    template<class T> static Data owned(const std::vector<std::shared_ptr<T>>& objects, auto pack) {
        Data list = Data::List();
        for (auto& object : objects) list.add(Data::Map{{Type::of(*object).fullName(), pack(*object)}});
        return list;
    }
};

}
