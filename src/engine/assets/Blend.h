// How something drawn meets what is below it: covers it, or adds its light.
#pragma once

namespace engine {

enum class Blend { Alpha, Add };

}
