/*
 * Describes a tag by one field, its text, as "value".
 */
#include "core/util/Tag.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(Tag) { d.field("value", &Tag::value); }

}
