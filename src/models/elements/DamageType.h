// What damages a block, as a set of flags.
#pragma once

namespace game {

enum class DamageType {
    None = 0,
    Match3 = 1,
    Boost = 2,
    Elements = 4,
    Another = 8,
    Combo = 16,
    AutoComplete = 32,
    BlockOnly = 64
};

constexpr DamageType operator|(DamageType a, DamageType b) { return DamageType(int(a) | int(b)); }
constexpr bool operator&(DamageType a, DamageType b) { return int(a) & int(b); }

}
