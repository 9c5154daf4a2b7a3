// How assets come from packed data whose class isn't derived from Asset: blueprints. One static object for each
// kind makes itself known.
#pragma once

#include "engine/assets/Data.h"

namespace engine {

class Bundle;
class Object;
class Type;

class AssetKind {
public:
    explicit AssetKind(std::string type);
    virtual ~AssetKind() = default;
    static const AssetKind* of(std::string_view type); // null: there is none

    // Makes and fills it. `made` is called between the two: others that it refers to may refer back to it.
    using Made = std::function<void(Object&)>;
    virtual Object* read(const Data& fields, Bundle& home, const Made& made) const = 0;

    // What to give when another class is asked for under the same path; null: nothing.
    virtual Object* as(Object& asset, const Type& wanted) const = 0;
    virtual bool isUsed(const Object& asset) const = 0; // does a Ref from outside point to it?
    virtual void end(Object& asset) const = 0;
};

}
