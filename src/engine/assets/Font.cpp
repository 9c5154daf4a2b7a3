#include "engine/assets/Font.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Font) {
    d.base<Asset>();
    d.field("files", &Font::files);
    d.field("thicken", &Font::thicken);
}

}
