#pragma once

namespace engine {

// How something drawn meets what is below it: covers it, or adds its light.
enum class Blend { Alpha, Add };

}
