#pragma once

namespace engine {

// The contents of a file, a transfer or a database cell.
using Bytes = std::vector<uint8_t>;

}
