#include "core/util/Guid.h"

#include <random>

namespace game {

std::string newGuid() {
    std::random_device device; // no generator of ours: a forked process would go on with the same numbers
    auto random = [&] { return uint64_t(device()) << 32 | device(); };
    uint64_t high = (random() & ~0xF000ull) | 0x4000ull;      // version 4
    uint64_t low = (random() & ~(3ull << 62)) | (2ull << 62); // variant 1
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-%04x-%04x-%012llx", unsigned(high >> 32),
                  unsigned(high >> 16 & 0xFFFF), unsigned(high & 0xFFFF), unsigned(low >> 48),
                  static_cast<unsigned long long>(low & 0xFFFFFFFFFFFF));
    return text;
}

}
