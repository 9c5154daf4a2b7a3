// The contents of a file, a transfer or a database cell.
#pragma once

namespace engine {

using Bytes = std::vector<uint8_t>;

}
