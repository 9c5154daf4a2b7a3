// All game code is in namespace game, which sees the engine's names.
#pragma once

namespace engine {}
namespace game {
using namespace engine;
}
