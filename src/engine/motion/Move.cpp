/*
 * Describes a move: the fields of Clip, then its way.
 */
#include "engine/motion/Move.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Move) {
    d.base<Clip>();
    d.field("way", &Move::way);
}

}
