/*
 * Names the described fields of Font and its files; the shared Letters aren't among them.
 */
#include "engine/assets/Font.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Font::File) {
    d.field("data", &File::data);
    d.field("letters", &File::letters);
    d.field("size", &File::size);
    d.field("thicken", &File::thicken);
}
DESCRIBE(Font) {
    d.base<Asset>();
    d.field("files", &Font::files);
}

}
