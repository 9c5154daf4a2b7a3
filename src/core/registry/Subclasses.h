// Finds whatever there are several kinds of: all described classes below a base, in any folder. So a new kind is a new class
// that nobody has to list, and where something chooses among them, its key is a tag:
//
//   DESCRIBE(TNTBlock) { d.base<Block>().tag(elementType, "tntBlock"); }
//
//   auto kinds = Subclasses<Block>::by(elementType); // "tntBlock": Type::of<TNTBlock>() …
#pragma once

#include "core/game.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"

namespace game {

template<class Base> class Subclasses {
public:
    // Those that have the tag, by each entry of its list: "hlineBlock, vlineBlock". No two may claim the same.
    static std::map<std::string, const Type*> by(std::string_view tag) {
        std::map<std::string, const Type*> found;
        for (const Type* type : Type::of<Base>().subtypes()) {
            if (type->tag(tag).empty()) continue;
            for (const std::string& key : Text::split(type->tag(tag), ", "))
                if (auto [other, isNew] = found.emplace(key, type); !isNew)
                    throw Error(type->name() + " and " + other->second->name() + " both claim " + key);
        }
        return found;
    }

    // One of each that creates<Base>(), in the order of their names.
    static std::vector<std::shared_ptr<Base>> make() {
        auto types = Type::of<Base>().subtypes();
        std::ranges::sort(types, {}, &Type::name);
        std::vector<std::shared_ptr<Base>> made;
        for (const Type* type : types)
            if (auto one = type->template create<Base>()) made.push_back(std::move(one));
        return made;
    }
};

}
