// A text by which data marks things.
#pragma once

#include "core/game.h"

namespace engine {
template<class T> class Describe;
}

namespace game {

struct Tag {
    std::string value;
    operator const std::string&() const { return value; }
    friend bool operator==(const Tag&, const Tag&) = default;
    static void describe(engine::Describe<Tag>&);
};

}
